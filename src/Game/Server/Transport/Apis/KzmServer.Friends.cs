/*
 * Sends the calls for animal friend slots, the two kinds of friends, the mailbox and push
 * messages. Each method passes its constant and arguments to Call and returns the JsonNode, except
 * message_statByPlatformID, which uses CallAsNobody. The friend_ calls that single out one friend
 * use a text friend_platform_id, while the gamefriend_ calls use friend_id. No list is cached
 * here, so a caller that changes friends or messages has to update its own copy from the result or
 * ask again.
 */
using static KzmGameService.Server.EServerMethod;

namespace KzmGameService;

/// <summary>Friends and the mailbox.</summary>
public abstract partial class KzmServer
{
    public virtual JsonNode animalFriend_slots(Callback? callback, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOTS, callback, isBatch);

    /// <summary>
    /// Slot first, animal second; both are longs, so swapping them compiles.
    /// </summary>
    public virtual JsonNode animalFriend_slot_equip(
        Callback? callback,
        long slot_num,
        long animal_friends_id,
        bool isBatch = false
    ) => Call(ANIMALFRIEND_SLOT_EQUIP, callback, isBatch, new { slot_num, animal_friends_id });

    public virtual JsonNode animalFriend_slot_empty(Callback? callback, long slot_num, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOT_EMPTY, callback, isBatch, new { slot_num });

    /// <summary>
    /// Names the animal as well as the slot, whereas animalFriend_slot_empty names only the slot.
    /// </summary>
    public virtual JsonNode animalFriend_slot_extract(
        Callback? callback,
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

    public virtual JsonNode animalFriend_slot_reset(Callback? callback, bool isBatch = false) =>
        Call(ANIMALFRIEND_SLOT_RESET, callback, isBatch);

    public virtual JsonNode friend_list(Callback? callback, bool isBatch = false) =>
        Call(FRIEND_LIST, callback, isBatch);

    public virtual JsonNode friend_truncate(Callback? callback, bool isBatch = false) =>
        Call(FRIEND_TRUNCATE, callback, isBatch);

    /// <summary>
    /// The friend_list in the object is the parameter, which hides the method of the same name
    /// here. Renaming it would make the member name change too.
    /// </summary>
    public virtual JsonNode friend_list_set(
        Callback? callback,
        IEnumerable<string>? friend_list,
        bool isBatch = false
    ) => Call(FRIEND_LIST_SET, callback, isBatch, new { friend_list });

    /// <summary>
    /// Sends only the differences, while friend_list_set sends one whole list. An id given in both
    /// sequences is not sorted out here.
    /// </summary>
    public virtual JsonNode friend_list_update(
        Callback? callback,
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

    /// <summary>
    /// friend_set is a JsonNode, so the attributes and the friends they belong to are arranged by
    /// the caller. gamefriend_attr_update has the same shape but names its member gamefriend_set.
    /// </summary>
    public virtual JsonNode friend_attr_update(
        Callback? callback,
        JsonNode? friend_set,
        string? result_type,
        bool isBatch = false
    ) => Call(FRIEND_ATTR_UPDATE, callback, isBatch, new { friend_set, result_type });

    /// <summary>
    /// Carries the episode along with the friend; friend_wakeup sends the friend alone.
    /// </summary>
    public virtual JsonNode friend_invite(
        Callback? callback,
        string? friend_platform_id,
        long episode,
        bool isBatch = false
    ) => Call(FRIEND_INVITE, callback, isBatch, new { friend_platform_id, episode });

    public virtual JsonNode friend_wakeup(Callback? callback, string? friend_platform_id, bool isBatch = false) =>
        Call(FRIEND_WAKEUP, callback, isBatch, new { friend_platform_id });

    public virtual JsonNode gamefriend_list(Callback? callback, bool isBatch = false) =>
        Call(GAMEFRIEND_LIST, callback, isBatch);

    /// <summary>
    /// friend_id is a sequence of strings despite its singular name, so one friend is passed as a
    /// sequence of one. gamefriend_request takes a single long under the same name.
    /// </summary>
    public virtual JsonNode gamefriend_del(Callback? callback, IEnumerable<string>? friend_id, bool isBatch = false) =>
        Call(GAMEFRIEND_DEL, callback, isBatch, new { friend_id });

    public virtual JsonNode gamefriend_attr_update(
        Callback? callback,
        JsonNode? gamefriend_set,
        string? result_type,
        bool isBatch = false
    ) => Call(GAMEFRIEND_ATTR_UPDATE, callback, isBatch, new { gamefriend_set, result_type });

    public virtual JsonNode gamefriend_request(Callback? callback, long friend_id, bool isBatch = false) =>
        Call(GAMEFRIEND_REQUEST, callback, isBatch, new { friend_id });

    public virtual JsonNode message_stat(Callback? callback, bool isBatch = false) =>
        Call(MESSAGE_STAT, callback, isBatch);

    /// <summary>
    /// Takes the player from platform_id and so goes through CallAsNobody, while message_stat goes
    /// through Call and names nobody.
    /// </summary>
    public virtual JsonNode message_statByPlatformID(Callback? callback, string? platform_id, bool isBatch = false) =>
        CallAsNobody(MESSAGE_STATBYPLATFORMID, callback, isBatch, new { platform_id });

    /// <summary>
    /// reset_stat makes this more than a plain read: a caller that only wants the list passes
    /// false.
    /// </summary>
    public virtual JsonNode message_list(Callback? callback, bool reset_stat, long msg_tm, bool isBatch = false) =>
        Call(MESSAGE_LIST, callback, isBatch, new { reset_stat, msg_tm });

    /// <summary>
    /// One message can go to several receivers, since receiver_id is a sequence. The m_type and
    /// data_set are shared by all of them.
    /// </summary>
    public virtual JsonNode message_send(
        Callback? callback,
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

    /// <summary>
    /// Accepts several messages in one call, with one data node for the whole set. message_delete
    /// takes a single msg_id string instead.
    /// </summary>
    public virtual JsonNode message_accept(
        Callback? callback,
        IEnumerable<string>? msg_id,
        JsonNode? data,
        bool isBatch = false
    ) => Call(MESSAGE_ACCEPT, callback, isBatch, new { msg_id, data });

    public virtual JsonNode message_delete(Callback? callback, string? msg_id, bool isBatch = false) =>
        Call(MESSAGE_DELETE, callback, isBatch, new { msg_id });

    public virtual JsonNode message_truncate(Callback? callback, bool isBatch = false) =>
        Call(MESSAGE_TRUNCATE, callback, isBatch);

    public virtual JsonNode push_send(
        Callback? callback,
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

    /// <summary>
    /// receiver_ids is one string, not a sequence, so the caller joins the ids beforehand.
    /// push_send takes a single long, and the remaining arguments are the same in both.
    /// </summary>
    public virtual JsonNode push_sendMulti(
        Callback? callback,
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
