namespace ContentBuilder;

/// <summary>Checks the plan from which the server makes its calendar of events, and turns its times into seconds.</summary>
public sealed class EventPlan(IReadOnlyDictionary<string, List<TableRow>> tables, Mistakes mistakes)
{
    public const string Table = "server_event_plan";

    /// <summary>More banners than these would leave no free place for the player's marker at that side of the map.</summary>
    const int MostBannersAtLeft = 5,
        MostBannersAtRight = 4;

    /// <summary>Lower orders stand at the left, higher ones at the right; the banner bar misplaces this one.</summary>
    const int ReservedBannerOrder = 100;

    const int AllWorlds = 9;

    readonly List<PlanLine> _lines = mistakes.TryAll(tables.GetValueOrDefault(Table, []), row => new PlanLine(row));

    /// <summary>The lines that are on, as the server reads them. Lines that are off still hold their time.</summary>
    public IEnumerable<JsonNode> Build()
    {
        foreach (var line in _lines)
        {
            var problems = TimeProblems(line).Concat(line.IsOff ? [] : ContentProblems(line));
            foreach (var problem in problems)
                mistakes.Add(line.Row.Mistake($"{line.Name} {problem}"));
        }
        foreach (var row in tables.GetValueOrDefault("game_event", []))
            mistakes.Add(row.Mistake($"the server makes this table itself: add a line to {Table}.json"));
        return _lines.Where(line => !line.IsOff).Select(ForServer);
    }

    IEnumerable<string> TimeProblems(PlanLine line)
    {
        // A client notices the next run of a kind only when the last one has ended before it starts.
        if (_lines.Find(other => other.Kind == line.Kind && other.Reaches(line)) is { } earlier)
            yield return $"touches the run with the id {earlier.Id}; leave at least a minute between them";

        // The start popup of a hot time only ever follows that of its contest.
        if (line.Owner is { } owner && !_lines.Any(contest => Holds(contest, line, owner)))
            yield return $"is a hot time: it starts with its contest (event_id {owner}), is met no earlier, and ends within its play";

        if (_lines.Find(other => IsOnWith(line, other)) is { } rival)
            yield return $"would be introduced together with {rival.Name}: give it another from_stage";

        var (side, room) = IsAtLeft(line) ? ("left", MostBannersAtLeft) : ("right", MostBannersAtRight);
        var banners = _lines.Count(other =>
            other.HasBanner && IsAtLeft(other) == IsAtLeft(line) && other.IsOnAt(line.Start)
        );
        if (line.HasBanner && banners > room)
            yield return $"makes {banners} banners at the {side} of the map, which has room for {room}";
    }

    /// <summary>A new player meets one event at a time; a hot time belongs to its contest.</summary>
    static bool IsOnWith(PlanLine line, PlanLine other) =>
        line.FromStage > 0
        && line.FromStage == other.FromStage
        && line.Kind != other.Kind
        && line.Owner is null
        && other.Owner is null
        && other.TimeUntil(line.Start) < other.Play
        && (line.Start != other.Start || line.Id > other.Id);

    static bool IsAtLeft(PlanLine line) => line.Row.Number("banner_order") < ReservedBannerOrder;

    static bool Holds(PlanLine contest, PlanLine hotTime, string owner) =>
        contest.Row.Text("event_id") == owner
        && contest.Start == hotTime.Start
        && contest.Play >= hotTime.Play
        && contest.FromStage <= hotTime.FromStage;

    IEnumerable<string> ContentProblems(PlanLine line)
    {
        if (line.Row.Number("banner_order") == ReservedBannerOrder)
            yield return $"can't have the banner_order {ReservedBannerOrder}";
        if (line.Owner is { } owner && !_lines.Any(contest => !contest.IsOff && Holds(contest, line, owner)))
            yield return "is on while its contest is not";

        var isContest = IsContest(line);
        if (isContest && line.Reward == TimeSpan.Zero)
            yield return "is a contest and needs a \"reward\" time";
        if (!isContest && line.Reward > TimeSpan.Zero)
            yield return $"has a reward time, but the table contest has no row with the id {line.Kind}";

        if (line.Row.Text("settings") is not { Length: > 0 } settings)
            yield break;
        // "table", or "table.column" where the rows are found by another column than their id.
        var (table, column) = settings.Split('.') is [var name, var key] ? (name, key) : (settings, "id");
        foreach (var id in line.SettingsIds.DefaultIfEmpty("0"))
        {
            var row = Find(table, column, id);
            if (row is null)
                yield return $"needs a row of {table} with the {column} {id}";
            else if (isContest && Find("event_reward", "group_id", row.Text("result_reward_group_id")) is null)
                yield return $"pays nothing: event_reward has no rows for the result_reward_group_id of {table} {id}";
        }
    }

    bool IsContest(PlanLine line) => Find("contest", "id", line.Row.Text("event_id")) is not null;

    TableRow? Find(string table, string column, string value) =>
        tables.GetValueOrDefault(table, []).Find(row => row.Text(column) == value);

    JsonNode ForServer(PlanLine line)
    {
        var row = JsonNode.Object();
        row["id"] = line.Id;
        row["event_id"] = line.Kind;
        row["name"] = line.Name;
        row["contest_id"] = IsContest(line) ? line.Kind : 0;
        row["round_days"] = PlanLine.RoundDays;
        row["start"] = (int)line.Start.TotalSeconds;
        row["play"] = (int)line.Play.TotalSeconds;
        row["reward"] = (int)line.Reward.TotalSeconds;
        row["banner_order"] = line.Row.Number("banner_order");
        row["from_stage"] = line.FromStage;
        row["event_world"] = line.Row.Number("event_world", AllWorlds);
        row["settings"] = line.Row.Text("settings");
        row["conn_data_ids"] = string.Join(',', line.SettingsIds);
        row["etc"] = line.Etc?.GetRawText() ?? "{}";
        return row;
    }
}
