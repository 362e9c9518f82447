namespace GameServer;

/// <summary>The stages' lessons as each player gets them: of what the other world has taught already, one line reminds.</summary>
sealed class Lessons(Tables tables)
{
    /// <summary>Each player's own, made anew whenever it is sent.</summary>
    public const string Table = "tutorial_pattern";

    /// <summary>Its column "known_from" names the stage of the other world that teaches the same.</summary>
    const string Reminders = "server_lesson_reminder";

    readonly List<Row> _steps = [.. tables[Table]];

    public void RenewTable(Player player)
    {
        var reminders = tables[Reminders].Where(reminder => IsKnown(player, reminder)).ToList();
        var known = reminders.Select(StageOf).ToHashSet();
        var rows = _steps.Where(step => !known.Contains(StageOf(step))).Concat(reminders);
        tables.Replace(Table, new JsonArray([.. rows.Select(row => row.ToJson())]));
    }

    [Hook]
    static void Remind(Call call, StagePlayed played)
    {
        var hasTaught = call.Tables[Reminders]
            .Any(reminder => OtherWorld(reminder) == played.Season && reminder.Number("known_from") == played.Stage);
        if (played.Type == ClearType.First && hasTaught)
            call.Answer.Tables.Add(Table);
    }

    static bool IsKnown(Player player, Row reminder) =>
        player.Seasons[OtherWorld(reminder)].IsOpen(reminder.Number("known_from") + 1);

    static int OtherWorld(Row reminder) =>
        reminder.Number("world_type") == Season.Island ? Season.Space : Season.Island;

    static (int World, int Stage) StageOf(Row row) => (row.Number("world_type"), row.Number("stage_num"));
}
