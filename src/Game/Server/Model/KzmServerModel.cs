using System.Runtime.CompilerServices;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

/// <summary>The player's state as the server last told it.</summary>
public abstract partial class KzmServerModel : IServerData
{
    /// <summary>When the last answer came, by this machine's date; none before the first.</summary>
    DateTimeOffset? _latestUpdatedUtc;

    /// <summary>What is being changed is not the game's doing, and isn't published.</summary>
    bool _isQuiet;

    /// <summary>The server's clock at its last answer, in unix milliseconds; 0 before the first.</summary>
    public double stm
    {
        get;
        private set
        {
            field = value;
            StmReceived = Time.Clock.GetTimestamp();
        }
    }

    /// <summary>When that time was told, on this machine's own clock, which nobody sets.</summary>
    internal long StmReceived { get; private set; }

    /// <summary>What went wrong with the last request; none when it went well.</summary>
    public Error? error { get; set; }

    /// <summary>None before the login.</summary>
    public abstract string? user_id { get; set; }

    public virtual void Initialze() => Clear();

    /// <summary>Forgets the player. The server's clock stays.</summary>
    public virtual void Clear()
    {
        _updatingModelKeysOnClient.Clear();
        foreach (var member in Member.All.Values)
            Quietly(() => member.Clear(this));
    }

    /// <summary>Takes over an answer, then publishes each of its keys. False when it has no data.</summary>
    public virtual bool ParseServerResponse(int api, string jsonText)
    {
        if (!JsonNode.TryParse(jsonText, out var answer) || !answer.TryGet("data", out var data))
            return false;
        if (answer["_stm"].AsDouble is not 0 and var now)
            stm = now;
        _latestUpdatedUtc = Time.Clock.GetUtcNow();
        if (!data.IsObject)
            return false;

        error = null;
        foreach (var key in ParseMembers(data))
            Broker.Publish(key);
        return true;
    }

    /// <summary>Moves the server's clock of a stored model on by the time that has passed here.</summary>
    public void InitStmAtLocal()
    {
        var now = Time.Clock.GetUtcNow();
        stm = _latestUpdatedUtc is { } then ? stm + (now - then).TotalMilliseconds : now.ToUnixTimeMilliseconds();
        _latestUpdatedUtc ??= now;
    }

    /// <summary>A <see cref="FileIOExtension.EReturn"/>.</summary>
    public abstract int SaveAsFile();

    /// <summary>1 when the model is the stored one now, else 0.</summary>
    public abstract int LoadFromFile();

    public abstract void DeleteSaveFile();

    /// <summary>This machine's time in unix seconds.</summary>
    public abstract double GetUnixTimeStamp();

    public abstract bool CheckExpireItem(int subId);

    public abstract double GetItemExpiringUnixTimeStamp(int subId);

    /// <summary>The whole model, in the form of an answer.</summary>
    protected JsonNode TakeSnapshot()
    {
        var snapshot = JsonNode.Object();
        snapshot["_stm"] = stm;
        if (_latestUpdatedUtc is { } updated)
            snapshot["_updated"] = updated.ToUnixTimeMilliseconds();
        snapshot["data"] = ObjectOf(Member.All, member => member.Store(this));
        return snapshot;
    }

    /// <summary>Publishes nothing.</summary>
    protected void RestoreSnapshot(JsonNode snapshot)
    {
        Clear();
        ParseMembers(snapshot["data"]);
        stm = snapshot["_stm"].AsDouble;
        _latestUpdatedUtc = snapshot.TryGet("_updated", out var updated)
            ? DateTimeOffset.UnixEpoch.AddMilliseconds(updated.AsDouble)
            : null;
    }

    /// <summary>Gives the keys that it knew, in their order.</summary>
    List<EServerModelUpdateEventKey> ParseMembers(JsonNode data)
    {
        var known = new List<EServerModelUpdateEventKey>();
        foreach (var (key, value) in data.Members)
        {
            if (key == nameof(error))
            {
                error = new();
                error.DecodeFromJson(value);
            }
            else if (key == nameof(EServerModelUpdateEventKey.statics))
            {
                ServerRequestManager.Instance.ParseStaticData(value);
                known.Add(EServerModelUpdateEventKey.statics);
            }
            else if (Member.All.TryGetValue(key, out var member))
            {
                Quietly(() => member.Parse(this, value));
                known.Add(Enum.Parse<EServerModelUpdateEventKey>(key));
            }
        }
        return known;
    }

    void Set<T>(ref T member, T value, [CallerMemberName] string key = "")
    {
        member = value;
        if (_isQuiet)
            return;
        KzmCollection.Marked(value, key);
        KzmCollection.Publish(key);
    }

    void Quietly(Action change)
    {
        _isQuiet = true;
        try
        {
            change();
        }
        finally
        {
            _isQuiet = false;
        }
    }
}
