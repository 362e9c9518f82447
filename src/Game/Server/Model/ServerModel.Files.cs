using KZMFramework;
using KzmGameService;

namespace Zemvora2;

// The snapshot of the whole model, and the note of when the friends were last cached.
public sealed partial class ServerModel
{
    const string CACHED_TIME_KEY = "CACHED_TIME";

    FileMap _cachedFriendSet = new();
    bool _dirtyFriendSet,
        _needUpdateCachetime;

    public string FilePath => ModelFile.Named(user_id + "ServerModel").Path;

    ModelFile SaveFile => ModelFile.Named("server_model_" + user_id);

    public override int SaveAsFile() =>
        (int)(
            SingletonController.Has<ServerModel>()
                ? SaveFile.Save(TakeSnapshot().ToString())
                : FileIOExtension.EReturn.NO_OBJECT
        );

    /// <summary>Without a readable snapshot the model starts empty.</summary>
    public override int LoadFromFile()
    {
        var snapshot = SaveFile.LoadJson();
        if (snapshot is null)
            Clear();
        else
        {
            RestoreSnapshot(snapshot);
            InitStmAtLocal();
        }
        Initialze();
        return snapshot is null ? 0 : 1;
    }

    public override void DeleteSaveFile() => SaveFile.Delete();

    public string GetFriendSetPath(string? userId) => $"{Device.CacheFolder}/{("FriendSet_" + userId).MD5()}.dat";

    /// <summary>The next <see cref="CacheFriendSet"/> takes a fresh time.</summary>
    public void AllowUpdateTime() => _needUpdateCachetime = true;

    public void SetDirtyFriendSet(bool isDirty) => _dirtyFriendSet = isDirty;

    public void CacheFriendSet()
    {
        if (!_dirtyFriendSet)
            return;
        var stamp = _needUpdateCachetime
            ? TimeManager.GetUnixTimeStamp(localServerTime)
            : _cachedFriendSet.Get<double>(CACHED_TIME_KEY);
        _needUpdateCachetime = false;
        _cachedFriendSet.Clear();
        _cachedFriendSet.Set(CACHED_TIME_KEY, stamp);
        FileIOExtension.AsyncSaveAsFile(_cachedFriendSet, GetFriendSetPath(user_id), Keys.FriendSet);
    }

    /// <summary>True when the cache is young enough; the model's friends are emptied then. Without a period no cache is.</summary>
    public bool LoadFriendSetFromFile()
    {
        var cache = FileIOExtension.LoadFromFile<FileMap>(GetFriendSetPath(user_id), Keys.FriendSet);
        _cachedFriendSet = cache ?? new();
        var stamp = _cachedFriendSet.Get<double>(CACHED_TIME_KEY);
        var age = TimeManager.GetUnixTimeStamp(localServerTime) - stamp;
        var periodMinutes = Statics.Instance.systems.Get("friend_set_cache_period", 0.0);
        if (stamp == 0 || age > periodMinutes * TimeSpan.MillisecondsPerMinute)
        {
            _cachedFriendSet.Clear();
            return false;
        }
        friend_set.Clear();
        _dirtyFriendSet = false;
        return true;
    }
}
