using KzmGameService;
using KzmGameService.Server;
using static KzmGameService.KzmServerModel.EServerModelUpdateEventKey;

namespace Zemvora2.Managers;

/// <summary>Remembers the friends that the server last told, so that a start has to ask only for the changes.</summary>
public sealed class ServerModelCacheManager
{
    const string NODE_LAST_UPDATE = "_lclu";
    const bool UseEncode = true;

    bool _isSaveLocked;

    public static ServerModelCacheManager Instance => SingletonController.Get<ServerModelCacheManager>();

    public string GetWriteKey(KzmServerModel.EServerModelUpdateEventKey key) => $"smcm_{key}";

    /// <summary>Puts the remembered friends into the model, as an answer would. False when there are none, or they are too old.</summary>
    public bool Load(KzmServerModel.EServerModelUpdateEventKey key)
    {
        if (
            LocalCacheHelper.Load(GetWriteKey(key), UseEncode) is not { } answer
            || !DateTime.TryParse(answer[NODE_LAST_UPDATE].Value, out var saved)
            || IsExpired(key, saved)
        )
            return false;
        _isSaveLocked = true;
        try
        {
            return ServerModel.Instance.ParseServerResponse((int)EServerMethod.MAX, answer.ToString());
        }
        finally
        {
            _isSaveLocked = false;
        }
    }

    public bool IsExpired(KzmServerModel.EServerModelUpdateEventKey key, DateTime saved) =>
        key == friend_set
        && saved.Date.AddDays(Math.Max(0, Statics.Instance.systems.Get("localcache_retention_period_friend", 0)))
            <= TimeManager.GetNow();

    /// <summary>In the form of an answer.</summary>
    public void Save(KzmServerModel.EServerModelUpdateEventKey key)
    {
        if (_isSaveLocked)
            return;
        if (key != friend_set)
        {
            Log.Warning($"<color=#ff0000>[ServerModelCacheManager.Save] Not supported Model-Key. {key}");
            return;
        }
        var (answer, data, friends) = (JsonNode.Object(), JsonNode.Object(), JsonNode.Object());
        foreach (var (platformId, friend) in ServerModel.Instance.friend_set)
            friends[platformId] = friend.EncodeAsJson();
        data[nameof(friend_set)] = friends;
        answer[NODE_LAST_UPDATE] = TimeManager.GetYYYYMMDDNow();
        answer["data"] = data;
        LocalCacheHelper.Save(GetWriteKey(key), answer, UseEncode);
    }
}
