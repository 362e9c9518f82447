/*
 * Reads the stage files of each world, checks them, and turns them into packed map files and table
 * rows. Build collects mistakes over all files instead of ending at the first one, and hands out a
 * world's results only while the build has none. Each stage passes through CheckAndWrite, whose
 * bytes go to MapFiles, while Row makes the table entry from the same stage.
 */
namespace ContentBuilder;

/// <summary>content/stages: a folder for each world, a file for each stage. They become packed map files and the rows of the stage tables.</summary>
public sealed class StageFolder(ContentBuild build)
{
    /// <summary>In the column "detail_message", the numbers above belong to tips, those below to boosters.</summary>
    const int FirstTip = 10000;

    static readonly (string Folder, string Table)[] Worlds = [("island", "stage_s1"), ("space", "stage_s2")];

    /// <summary>
    /// The locale files are read when the first tip is checked, then kept as one long string for
    /// all later tips.
    /// </summary>
    readonly Lazy<string> _texts = new(() =>
        string.Concat(Files.Below(Path.Combine(build.Sources, "locale"), ".json").Select(File.ReadAllText))
    );

    public void Build()
    {
        foreach (var (world, table) in Worlds)
        {
            var files = Files.Below(Path.Combine(build.Sources, "stages", world), ".txt");
            var stages = build.Mistakes.TryAll(files, file => new StageSource(file));
            var records = build.Mistakes.TryAll(stages, CheckAndWrite);
            if (stages.Count == files.Count) // a stage that can't be read is no gap
                CheckNumbers(stages);
            // The mistakes belong to the whole build: one in "island" also holds back the output
            // of "space", whose stages are still read and checked.
            if (build.Mistakes.Any || stages.Count == 0)
                continue;
            // MapFiles numbers the records by their place in the list, so they must come in stage
            // order without gaps, which CheckNumbers has made sure of.
            new MapFiles(build).Add(world, records);
            build.AddTable(table, stages.Select(Row));
        }
    }

    /// <summary>
    /// A failing check throws, so the later checks and the writing are skipped for that stage.
    /// </summary>
    byte[] CheckAndWrite(StageSource stage)
    {
        CheckPlace(stage);
        CheckTip(stage);
        new GoalCheck(stage).Run();
        new FeedCheck(stage).Run();
        BoosterCheck.Run(stage);
        return new StageRecord(stage).Write();
    }

    /// <summary>
    /// Expects the stages in the order of their files. With 1, 2, 4 it reports stage 3 as missing,
    /// at the file of stage 4, and stops, since every number after a gap would be off as well.
    /// </summary>
    void CheckNumbers(List<StageSource> stages)
    {
        foreach (var (i, stage) in stages.Index())
        {
            if (stage.Number == i + 1)
                continue;
            build.Mistakes.Add(stage.File, 1, $"stage {i + 1} of this world is missing; numbers run without gaps");
            return;
        }
    }

    static void CheckPlace(StageSource stage)
    {
        var file = new FileInfo(stage.File);
        // The number is padded to three digits, so stage 7 with "island" in its head has to be
        // island/007.txt.
        var place = FormattableString.Invariant($"{stage.Head.Word(1)}/{stage.Number:000}.txt");
        if ($"{file.Directory!.Name}/{file.Name}" != place)
            throw stage.Head.Mistake($"this stage belongs into {place}");
    }

    void CheckTip(StageSource stage)
    {
        if (stage.Rules["tip"].FirstOrDefault() is not { } tip)
            return;
        if (stage.Rules["recommend"].Any())
            throw tip.Mistake("the start popup has room for a tip or a recommended booster, not for both");
        // Tip 12 needs the text STAGE_TOOLTIP_10012. The quotes in the search below keep a longer
        // number with the same beginning from matching.
        var text = $"STAGE_TOOLTIP_{FirstTip + tip.Whole(1)}";
        if (!_texts.Value.Contains($"\"{text}\""))
            throw tip.Mistake($"content/locale has no text {text}");
    }

    /// <summary>
    /// Tip 12 gives 10012, a recommended booster 3 gives 3, and neither gives -1. CheckTip has
    /// already refused a stage with both.
    /// </summary>
    static int DetailMessage(StageSource stage)
    {
        if (stage.Rules["tip"].FirstOrDefault() is { } tip)
            return FirstTip + tip.Whole(1);
        return stage.Rules["recommend"].FirstOrDefault()?.Whole(1) ?? -1;
    }

    /// <summary>What follows the word in the stage's rule of that name; null when nothing does.</summary>
    static string? Said(StageSource stage, string word)
    {
        var text = stage.Rules[word].FirstOrDefault()?.Text[word.Length..].Trim();
        return text == "" ? null : text;
    }

    static JsonNode Row(StageSource stage)
    {
        var row = JsonNode.Object();
        row["id"] = stage.Number;
        row["stage_id"] = stage.Number;
        row["mission_id"] = (int)stage.Goal;
        row["mission_count"] = stage.GoalCount;
        row["sub_mission_ids"] = string.Join(',', stage.SubGoals.Select(sub => (int)sub.Kind));
        row["sub_mission_counts"] = string.Join(',', stage.SubGoals.Select(sub => sub.Count));
        row["detail_message"] = DetailMessage(stage);
        row["turn"] = stage.Moves;
        row["star_score"] = string.Join(',', stage.Stars);
        // The code of the replaced block stands before the colon, that of "qep" in StageKinds
        // behind it: "qep tirpo" gives "1:13".
        if (Said(stage, "qep") is { } replaced)
            row["replace_block"] = $"{StageThing.Read(stage.Rules["qep"].First(), [replaced]).Code}:13";
        if (Said(stage, "disable") is { } disabled)
            row["disable_items"] = disabled.Replace(" ", ",");
        row["star3_reward"] = Said(stage, "star3") ?? ThreeStarRewards.Usual(stage.Number);
        if (Said(stage, "lightning") is { } priority)
        {
            // This column holds a JSON object written out as text, and it is left out when the
            // stage has no such rule.
            var etc = JsonNode.Object();
            etc["lightning_priority"] = priority.Replace(" ", ",");
            row["etc"] = etc.ToString();
        }
        return row;
    }
}
