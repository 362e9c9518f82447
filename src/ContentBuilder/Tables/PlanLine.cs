using System.Text.Json;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>A line of the event plan: one run of an event in every round. Times count from the start of the round.</summary>
public sealed partial class PlanLine
{
    public const int RoundDays = 14;

    /// <summary>A run's id is its round followed by three digits for its line.</summary>
    const int LargestId = 999;

    /// <summary>By then a new player has met everything.</summary>
    const int LastFromStage = 20;

    static readonly TimeSpan Round = TimeSpan.FromDays(RoundDays);

    static readonly string[] Columns =
    [
        "id",
        "event_id",
        "name",
        "off",
        "day",
        "at",
        "play",
        "reward",
        "banner_order",
        "from_stage",
        "event_world",
        "settings",
        "conn_data_id",
        "etc",
    ];

    public PlanLine(TableRow row)
    {
        Row = row;
        if (row.Columns.EnumerateObject().Select(column => column.Name).Except(Columns).FirstOrDefault() is { } unknown)
            throw row.Mistake($"the plan has no column {unknown}{Spelling.Hint(unknown, Columns)}");
        Id = Whole("id", 1, LargestId);
        Kind = Whole("event_id", 1, int.MaxValue);
        Start = TimeSpan.FromDays(Whole("day", 1, RoundDays) - 1) + Duration("at");
        Play = Duration("play");
        Reward = Duration("reward");
        FromStage = row.Column("from_stage") is null ? 0 : Whole("from_stage", 1, LastFromStage);
        if (Play == TimeSpan.Zero)
            throw row.Mistake("\"play\" says how long the event lasts, such as \"3d\"");
        if (Etc is { ValueKind: not JsonValueKind.Object })
            throw row.Mistake("\"etc\" is an object, such as {\"multiple\": 2}");
    }

    public TableRow Row { get; }
    public int Id { get; }
    public int Kind { get; }
    public TimeSpan Start { get; }
    public TimeSpan Play { get; }
    public TimeSpan Reward { get; }

    /// <summary>New players meet the event from this stage on; 0 for one that everybody has from the start.</summary>
    public int FromStage { get; }

    public string Name => Row.Text("name");
    public bool IsOff => Row.Column("off") is { ValueKind: JsonValueKind.True };
    public bool HasBanner => Row.Number("banner_order") > 0;
    public JsonElement? Etc => Row.Column("etc");

    /// <summary>The contest that a hot time belongs to; null for other events.</summary>
    public string? Owner => Etc is { } etc && etc.TryGetProperty("owner", out var owner) ? owner.ToString() : null;

    /// <summary>The ids of its settings rows, which take turns from round to round.</summary>
    public IReadOnlyList<string> SettingsIds =>
        Row.Column("conn_data_id") switch
        {
            null => [],
            { ValueKind: JsonValueKind.Array } list => [.. list.EnumerateArray().Select(id => id.ToString())],
            { } single => [single.ToString()],
        };

    /// <summary>How long after this line's start a moment of the round comes, going on into the next round.</summary>
    public TimeSpan TimeUntil(TimeSpan moment) =>
        TimeSpan.FromTicks((moment - Start + Round + Round).Ticks % Round.Ticks);

    /// <summary>Whether it is played or pays at that moment of the round.</summary>
    public bool IsOnAt(TimeSpan moment) => TimeUntil(moment) < Play + Reward;

    /// <summary>Whether the other line starts before this one has ended, or just as it ends. A line meets itself a round later.</summary>
    public bool Reaches(PlanLine other) => (other == this ? Round : TimeUntil(other.Start)) <= Play + Reward;

    int Whole(string column, int least, int most) =>
        Row.Number(column) is var number && number >= least && number <= most
            ? number
            : throw Row.Mistake($"\"{column}\" is a whole number from {least} to {most}");

    TimeSpan Duration(string column)
    {
        var match = DurationPattern().Match(Row.Text(column));
        if (!match.Success)
            throw Row.Mistake($"\"{column}\" is a time such as \"3d\", \"19h\" or \"6d23h59m\"");

        int Amount(string unit) => int.TryParse(match.Groups[unit].Value, out var amount) ? amount : 0;

        return new TimeSpan(Amount("days"), Amount("hours"), Amount("minutes"), seconds: 0);
    }

    [GeneratedRegex("^((?<days>[0-9]{1,2})d)?((?<hours>[0-9]{1,2})h)?((?<minutes>[0-9]{1,2})m)?$")]
    private static partial Regex DurationPattern();
}
