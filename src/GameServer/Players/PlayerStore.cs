using System.Text.Json;

namespace GameServer;

/// <summary>Finds and keeps players. A player is one document, so a new property needs no new column.</summary>
sealed class PlayerStore(Database database)
{
    /// <summary>In characters of their documents.</summary>
    const int MostLookedAt = 1 << 26;

    readonly Dictionary<long, (Player Player, string State)> _loaded = [];

    /// <summary>They stay when the request ends, for a thousand friends take long to read.</summary>
    readonly Dictionary<long, Player> _lookedAt = [];
    int _lookedAtLength;

    /// <summary>Who was looked for under a platform id, found or not. They stay too, unless this request links somebody anew.</summary>
    readonly Dictionary<string, long?> _idsOnPlatform = [];
    bool _hasNewLinks;

    /// <summary>What belongs to no single player. It is saved and forgotten with the players.</summary>
    public SharedStore Shared { get; } = new(database, "shared");
    public SharedStore ContestGroups { get; } = new(database, "contest_group");

    /// <summary>Something has happened since the last commit that calls for a copy of the database.</summary>
    public bool HasMilestone { get; set; }

    /// <summary>The same object for the same player until the request ends.</summary>
    public Player? Find(long id)
    {
        if (_loaded.TryGetValue(id, out var found))
            return found.Player;
        if (Read(id) is not { } read)
            return null;
        _loaded[id] = read;
        return read.Player;
    }

    /// <summary>To be read only: what is done to this player is not saved.</summary>
    public Player? LookAt(long id)
    {
        if (_loaded.TryGetValue(id, out var found))
            return found.Player;
        if (_lookedAt.TryGetValue(id, out var known))
            return known;
        if (Read(id) is not { } read)
            return null;
        _lookedAtLength += read.State.Length;
        if (_lookedAtLength > MostLookedAt)
            ForgetLooks();
        return _lookedAt[id] = read.Player;
    }

    (Player Player, string State)? Read(long id)
    {
        if (database.Value("SELECT state FROM player WHERE id = $1", id) is not string { Length: > 0 } state)
            return null;
        var player = JsonSerializer.Deserialize(state, Documents.Default.Player)!;
        player.Id = id;
        return (player, state);
    }

    public Player? FindByPlatform(string platformId) => IdOnPlatform(platformId) is { } id ? Find(id) : null;

    /// <summary>As <see cref="LookAt(long)"/>.</summary>
    public Player? LookAt(string platformId) => IdOnPlatform(platformId) is { } id ? LookAt(id) : null;

    long? IdOnPlatform(string platformId)
    {
        if (_idsOnPlatform.TryGetValue(platformId, out var known))
            return known;
        var id = database.Value("SELECT player_id FROM platform WHERE platform_id = $1", platformId) as long?;
        if (!_hasNewLinks)
            _idsOnPlatform[platformId] = id;
        return id;
    }

    public Player? FindLastOfDevice(string deviceId) =>
        database.Value("SELECT id FROM player WHERE device_id = $1 ORDER BY seen DESC, id DESC LIMIT 1", deviceId)
            is long id
            ? Find(id)
            : null;

    /// <summary>The devices of players whom the server plays don't count.</summary>
    public static string? FindLastDevice(Database database) =>
        database.Value(
            $"SELECT device_id FROM player WHERE device_id != '' AND device_id NOT LIKE '{LivingFriends.DevicePrefix}%' ORDER BY seen DESC, id DESC LIMIT 1"
        ) as string;

    public Player Add()
    {
        var id = (long)database.Value("INSERT INTO player (device_id, seen, state) VALUES ('', 0, '{}') RETURNING id")!;
        return Find(id)!;
    }

    public void LinkPlatform(string platformId, Player player)
    {
        database.Execute(
            "INSERT INTO platform VALUES ($1, $2) ON CONFLICT DO UPDATE SET player_id = $2",
            platformId,
            player.Id
        );
        _idsOnPlatform.Clear();
        _hasNewLinks = true;
    }

    /// <summary>Nothing is left but an empty row: a client would take another player with the same id for this one.</summary>
    public void Delete(Player player)
    {
        database.Execute("DELETE FROM platform WHERE player_id = $1", player.Id);
        database.Execute("DELETE FROM answered WHERE device_id = $1", player.DeviceId);
        database.Execute(
            "UPDATE player SET device_id = '', seen = 0, state = '', checksum = NULL WHERE id = $1",
            player.Id
        );
        _loaded.Remove(player.Id);
        ForgetLooks();
        _hasNewLinks = true;
        HasMilestone = true; // the copy must not keep them
    }

    /// <summary>Writes the players that the request changed. True when there were any.</summary>
    public bool Save()
    {
        var any = Shared.Save();
        any |= ContestGroups.Save();
        foreach (var (id, (player, state)) in _loaded)
        {
            var now = JsonSerializer.Serialize(player, Documents.Default.Player);
            if (now == state)
                continue;
            Limits.Check(now.Length, Math.Max(state.Length, Limits.PlayerLength), $"the length of player {id}");
            database.Execute(
                "UPDATE player SET device_id = $2, seen = $3, state = $4, checksum = checksum_of($4) WHERE id = $1",
                id,
                player.DeviceId,
                player.Settings.LastSeen,
                now
            );
            _lookedAt.Remove(id);
            any = true;
        }
        return any;
    }

    /// <summary>After something that was written is undone.</summary>
    public void ForgetLooks()
    {
        _lookedAt.Clear();
        _lookedAtLength = 0;
        _idsOnPlatform.Clear();
    }

    /// <summary>Whatever has changed since the last <see cref="Save"/> is undone.</summary>
    public void Forget()
    {
        _loaded.Clear();
        _hasNewLinks = false;
        Shared.Forget();
        ContestGroups.Forget();
    }
}
