using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Friends and the mailbox.</summary>
public abstract partial class KzmServer
{
    public virtual JsonNode animalFriend_slots(Action<bool>? callback, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOTS, callback, isBatch);

    public virtual JsonNode animalFriend_slot_equip(
        Action<bool>? callback,
        long slot_num,
        long animal_friends_id,
        bool isBatch = false
    ) => Call(ANIMALFRIEND_SLOT_EQUIP, callback, isBatch, new { slot_num, animal_friends_id });

    public virtual JsonNode animalFriend_slot_empty(Action<bool>? callback, long slot_num, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOT_EMPTY, callback, isBatch, new { slot_num });

    public virtual JsonNode animalFriend_slot_extract(
        Action<bool>? callback,
        long slot_num,
        long animal_friends_id,
        bool is_destroyed,
        bool game_event,
        bool isBatch = false
    ) =>
        Call(
            ANIMALFRIEND_SLOT_EXTRACT,
            callback,
            isBatch,
            new
            {
                slot_num,
                animal_friends_id,
                is_destroyed,
                game_event,
            }
        );

    public virtual JsonNode animalFriend_slot_reset(Action<bool>? callback, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOT_RESET, callback, isBatch);

    public virtual JsonNode friend_list(Action<bool>? callback, bool isBatch = false) =>
        Call(FRIEND_LIST, callback, isBatch);

    public virtual JsonNode friend_truncate(Action<bool>? callback, bool isBatch = false) =>
        Call(FRIEND_TRUNCATE, callback, isBatch);

    public virtual JsonNode friend_list_set(
        Action<bool>? callback,
        IEnumerable<string>? friend_list,
        bool isBatch = false
    ) => Call(FRIEND_LIST_SET, callback, isBatch, new { friend_list });

    public virtual JsonNode friend_list_update(
        Action<bool>? callback,
        IEnumerable<string>? friend_added,
        IEnumerable<string>? friend_removed,
        string? result_type,
        bool isBatch = false
    ) =>
        Call(
            FRIEND_LIST_UPDATE,
            callback,
            isBatch,
            new
            {
                friend_added,
                friend_removed,
                result_type,
            }
        );

    public virtual JsonNode friend_attr_update(
        Action<bool>? callback,
        JsonNode? friend_set,
        string? result_type,
        bool isBatch = false
    ) => Call(FRIEND_ATTR_UPDATE, callback, isBatch, new { friend_set, result_type });

    public virtual JsonNode friend_invite(
        Action<bool>? callback,
        string? friend_platform_id,
        long episode,
        bool isBatch = false
    ) => Call(FRIEND_INVITE, callback, isBatch, new { friend_platform_id, episode });

    public virtual JsonNode friend_wakeup(Action<bool>? callback, string? friend_platform_id, bool isBatch = false) =>
        Call(FRIEND_WAKEUP, callback, isBatch, new { friend_platform_id });

    public virtual JsonNode gamefriend_list(Action<bool>? callback, bool isBatch = false) =>
        Call(GAMEFRIEND_LIST, callback, isBatch);

    public virtual JsonNode gamefriend_del(
        Action<bool>? callback,
        IEnumerable<string>? friend_id,
        bool isBatch = false
    ) => Call(GAMEFRIEND_DEL, callback, isBatch, new { friend_id });

    public virtual JsonNode gamefriend_attr_update(
        Action<bool>? callback,
        JsonNode? gamefriend_set,
        string? result_type,
        bool isBatch = false
    ) => Call(GAMEFRIEND_ATTR_UPDATE, callback, isBatch, new { gamefriend_set, result_type });

    public virtual JsonNode gamefriend_request(Action<bool>? callback, long friend_id, bool isBatch = false) =>
        Call(GAMEFRIEND_REQUEST, callback, isBatch, new { friend_id });

    public virtual JsonNode message_stat(Action<bool>? callback, bool isBatch = false) =>
        Call(MESSAGE_STAT, callback, isBatch);

    public virtual JsonNode message_statByPlatformID(
        Action<bool>? callback,
        string? platform_id,
        bool isBatch = false
    ) => CallAsNobody(MESSAGE_STATBYPLATFORMID, callback, isBatch, new { platform_id });

    public virtual JsonNode message_list(Action<bool>? callback, bool reset_stat, long msg_tm, bool isBatch = false) =>
        Call(MESSAGE_LIST, callback, isBatch, new { reset_stat, msg_tm });

    public virtual JsonNode message_send(
        Action<bool>? callback,
        IEnumerable<string>? receiver_id,
        long m_type,
        JsonNode? data_set,
        bool isBatch = false
    ) =>
        Call(
            MESSAGE_SEND,
            callback,
            isBatch,
            new
            {
                receiver_id,
                m_type,
                data_set,
            }
        );

    public virtual JsonNode message_accept(
        Action<bool>? callback,
        IEnumerable<string>? msg_id,
        JsonNode? data,
        bool isBatch = false
    ) => Call(MESSAGE_ACCEPT, callback, isBatch, new { msg_id, data });

    public virtual JsonNode message_delete(Action<bool>? callback, string? msg_id, bool isBatch = false) =>
        Call(MESSAGE_DELETE, callback, isBatch, new { msg_id });

    public virtual JsonNode message_truncate(Action<bool>? callback, bool isBatch = false) =>
        Call(MESSAGE_TRUNCATE, callback, isBatch);

    public virtual JsonNode push_send(
        Action<bool>? callback,
        long receiver_id,
        long push_id,
        JsonNode? texts,
        JsonNode? app_param,
        bool isBatch = false
    ) =>
        Call(
            PUSH_SEND,
            callback,
            isBatch,
            new
            {
                receiver_id,
                push_id,
                texts,
                app_param,
            }
        );

    public virtual JsonNode push_sendMulti(
        Action<bool>? callback,
        string? receiver_ids,
        long push_id,
        JsonNode? texts,
        JsonNode? app_param,
        bool isBatch = false
    ) =>
        Call(
            PUSH_SENDMULTI,
            callback,
            isBatch,
            new
            {
                receiver_ids,
                push_id,
                texts,
                app_param,
            }
        );
}
