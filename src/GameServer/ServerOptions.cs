using GameServer.Wire;

namespace GameServer;

/// <summary>What a server needs to start.</summary>
public sealed record ServerOptions
{
    /// <summary>The built content: tables/, locale/ and cdn/.</summary>
    public required string ContentFolder { get; init; }

    /// <summary>Where the players' database lies. Null keeps the players in memory, for games that nobody continues.</summary>
    public string? DataFolder { get; init; }

    /// <summary>0 takes a free port. Null opens none: only <see cref="LocalServer.Answer"/> and <see cref="LocalServer.ReadFile"/> serve.</summary>
    public int? Port { get; init; } = 0;

    /// <summary>The keys that scramble the requests; the client reads the same file.</summary>
    public string KeysFile { get; init; } = Path.Combine(AppContext.BaseDirectory, "settings", "keys.json");

    /// <summary>The platform's made-up people; the server plays those who have a "life".</summary>
    public string PeopleFile { get; init; } = Path.Combine(AppContext.BaseDirectory, "settings", "TestUser.json");

    /// <summary>The language in which those people greet, and in which the rivals of contests have their names.</summary>
    public Func<string> PeopleLanguage { get; init; } = () => "ko";

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>What all prizes and ids are drawn with. One with a seed makes a run repeat.</summary>
    public Random Luck { get; init; } = Random.Shared;

    /// <summary>Which events of the plan take place: tests want few or none.</summary>
    public Func<EventKind, bool> ServesEvent { get; init; } = _ => true;

    /// <summary>For the gallery: every kind of event is on all the time.</summary>
    public bool HoldsAllEvents { get; init; }

    /// <summary>New and returning players meet the events one after the other, instead of having the whole calendar at once.</summary>
    public bool IntroducesEvents { get; init; } = true;

    /// <summary>For developers: a forced call may put a player before a stage that they have not reached.</summary>
    public bool AllowsSkipping { get; init; }

    /// <summary>For development builds, which buy without a store: their made-up receipt counts as a payment.</summary>
    public bool AcceptsStorelessReceipts { get; init; }

    /// <summary>Gets a line for each refused request.</summary>
    public Action<string> Log { get; init; } = _ => { };

    /// <summary>Gets a line for what a developer must mend: an unknown call, or a fault of the server.</summary>
    public Action<string> LogError { get; init; } = Console.Error.WriteLine;

    /// <summary>Gets each call before it is carried out, those of a batch one by one.</summary>
    internal Action<Entry>? Heard { get; init; }
}
