using System.Text.Json;

namespace GameServer;

/// <summary>Finds and keeps players. A player is one document, so a new property needs no new column.</summary>
sealed class PlayerStore(Database database)
{
    readonly Dictionary<long, (Player Player, string State)> _loaded = [];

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
        if (database.Value("SELECT state FROM player WHERE id = $1", id) is not string state)
            return null;
        var player = JsonSerializer.Deserialize(state, Documents.Default.Player)!;
        player.Id = id;
        _loaded[id] = (player, state);
        return player;
    }

    public Player? FindByPlatform(string platformId) =>
        database.Value("SELECT player_id FROM platform WHERE platform_id = $1", platformId) is long id
            ? Find(id)
            : null;

    public Player? FindLastOfDevice(string deviceId) =>
        database.Value("SELECT id FROM player WHERE device_id = $1 ORDER BY seen DESC, id DESC LIMIT 1", deviceId)
            is long id
            ? Find(id)
            : null;

    /// <summary>The devices of players whom the server plays don't count.</summary>
    public static string? FindLastDevice(Database database) =>
        database.Value(
            $"SELECT device_id FROM player WHERE device_id NOT LIKE '{LivingFriends.DevicePrefix}%' ORDER BY seen DESC, id DESC LIMIT 1"
        ) as string;

    public Player Add()
    {
        long id = (long)
            database.Value("INSERT INTO player (device_id, seen, state) VALUES ('', 0, '{}') RETURNING id")!;
        return Find(id)!;
    }

    public void LinkPlatform(string platformId, Player player) =>
        database.Execute(
            "INSERT INTO platform VALUES ($1, $2) ON CONFLICT DO UPDATE SET player_id = $2",
            platformId,
            player.Id
        );

    /// <summary>Writes the players that the request changed. True when there were any.</summary>
    public bool Save()
    {
        bool any = Shared.Save();
        any |= ContestGroups.Save();
        foreach (var (id, (player, state)) in _loaded)
        {
            string now = JsonSerializer.Serialize(player, Documents.Default.Player);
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
            any = true;
        }
        return any;
    }

    /// <summary>Whatever has changed since the last <see cref="Save"/> is undone.</summary>
    public void Forget()
    {
        _loaded.Clear();
        Shared.Forget();
        ContestGroups.Forget();
    }
}
