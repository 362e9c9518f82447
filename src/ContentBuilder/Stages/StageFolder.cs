using System.Security.Cryptography;
using System.Text;
using ICSharpCode.SharpZipLib.BZip2;
using Zemvora2;

namespace ContentBuilder;

/// <summary>content/stages: a folder for each world, a file for each stage. They become packed map files and the rows of the stage tables.</summary>
public sealed class StageFolder(ContentBuild build)
{
    const int StagesInFile = 20;

    /// <summary>The numbers above belong to tips, those below to boosters.</summary>
    const int FirstTip = 10000;

    /// <summary>Without one of these on the board or falling onto it, the goal can't be reached.</summary>
    static readonly Dictionary<EMainGoalType, string[]> Wanted = new()
    {
        [EMainGoalType.GOAL_ICE] = ["ice_tile"],
        [EMainGoalType.GOAL_ENERGY] = ["energy"],
        [EMainGoalType.GOAL_WOOD] = ["wood", "carpenter_minion", "carpenter_wood"],
        [EMainGoalType.GOAL_WATER] = ["water", "cloud"],
        [EMainGoalType.GOAL_KING] = ["king_minion"],
        [EMainGoalType.GOAL_QEP_MANDU] = ["wood"],
        [EMainGoalType.GOAL_RAINBOW_TILE] =
        [
            "rainbow_tirpo",
            "rainbow_vanu",
            "rainbow_solpa",
            "rainbow_ketrab",
            "rainbow_uve",
            "rainbow_wixa",
        ],
        [EMainGoalType.GOAL_SPIDER_WEB] = ["spider_web"],
        [EMainGoalType.GOAL_PADDY_FIELD] = ["ground_tile"],
        [EMainGoalType.GOAL_METEO] = ["meteolite"],
        [EMainGoalType.GOAL_CARROT] = ["carrot_1x2", "carrot_2x1", "carrot_2x3", "carrot_3x2"],
        [EMainGoalType.GOAL_SPACE_CAPSULE] = ["space_capsule"],
        [EMainGoalType.GOAL_SNOW_BALL] = ["snow_ball", "snow_man"],
        [EMainGoalType.GOAL_BORTEKI] = ["borteki", "germ"],
        [EMainGoalType.GOAL_BALLOON] = ["balloon_box"],
        [EMainGoalType.GOAL_TURTLE] = ["turtle"],
        [EMainGoalType.GOAL_BILLIARD_BALL] = ["billiard_ball"],
        [EMainGoalType.GOAL_CARPET] = ["carpet_roller"],
        [EMainGoalType.GOAL_BONFIRE] = ["bonfire"],
    };

    readonly Lazy<string> _texts = new(() =>
        string.Concat(Files.Below(Path.Combine(build.Sources, "locale"), ".json").Select(File.ReadAllText))
    );

    public void Build()
    {
        foreach (var (world, name, table) in new[] { (1, "island", "stage_s1"), (2, "space", "stage_s2") })
        {
            var files = Files.Below(Path.Combine(build.Sources, "stages", name), ".txt");
            var stages = build.Mistakes.TryAll(files, file => new StageSource(file));
            var texts = build.Mistakes.TryAll(
                stages,
                stage =>
                {
                    Check(stage);
                    return new StageRecord(stage).Write();
                }
            );
            for (var i = 0; i < stages.Count && stages.Count == files.Count; i++)
                if (stages[i].Number != i + 1)
                {
                    build.Mistakes.Add(
                        stages[i].File,
                        1,
                        $"stage {i + 1} of this world is missing; numbers run without gaps"
                    );
                    break;
                }
            if (build.Mistakes.Any || stages.Count == 0)
                continue;
            Pack(name, texts);
            build.AddTable(table, stages.Select(Row));
        }
    }

    void Check(StageSource stage)
    {
        var place = FormattableString.Invariant($"{stage.Head.Word(1)}/{stage.Number:000}.txt");
        if (Path.Combine(Path.GetFileName(Path.GetDirectoryName(stage.File))!, Path.GetFileName(stage.File)) != place)
            throw stage.Head.Mistake($"this stage belongs into {place}");
        if (
            stage.Rules["tip"].FirstOrDefault() is { } tip
            && $"STAGE_TOOLTIP_{FirstTip + tip.Whole(1)}" is var text
            && !_texts.Value.Contains($"\"{text}\"")
        )
            throw tip.Mistake($"content/locale has no text {text}");
        var line = stage.Rules["goal"].First();
        foreach (var (kind, count) in stage.SubGoals)
        {
            var colour = (int)kind;
            if (colour <= stage.Colours || colour >= StageKinds.Toys.Length)
                continue;
            var toy = StageKinds.Toys[colour];
            if (
                stage.Cells.Count(cell => cell.Block?.Code == colour) < count
                && !stage.Rules["spawn"].Any(rule => rule.Words.Contains(toy))
            )
                throw line.Mistake(
                    $"the goal asks for {toy}, which is not among the {stage.Colours} colours of the stage"
                );
        }
        if (!Wanted.TryGetValue(stage.Goal, out var wanted))
            return;
        var there = stage
            .Cells.SelectMany(cell => new[] { cell.Block, cell.Floor, cell.Obstacle, cell.Held, cell.Hidden })
            .OfType<StageThing>()
            .Count(thing => wanted.Contains(thing.Kind.Name));
        var comes = new[] { "spawn", "again", "turn", "blackhole" }
            .SelectMany(rule => stage.Rules[rule])
            .Any(rule => rule.Words.Any(word => wanted.Contains(word.TrimEnd('1', '2', '3', '4', '5'))));
        if (there == 0 && !comes)
            throw line.Mistake($"the goal asks for {wanted[0]}, but the stage has none");
        if (
            stage.Goal is EMainGoalType.GOAL_ICE or EMainGoalType.GOAL_RAINBOW_TILE
            && stage.GoalCount > there
            && !stage.Rules["ice_creator"].Any()
        )
            throw line.Mistake($"the goal asks for {stage.GoalCount}, but there are only {there}");
        if (
            stage.Goal is EMainGoalType.GOAL_ENERGY or EMainGoalType.GOAL_WATER or EMainGoalType.GOAL_SNOW_BALL
            && !stage.Rules["exit"].Any()
        )
            throw line.Mistake("this goal needs a line \"exit\" with the cells where its blocks leave the board");
    }

    /// <summary>Stage texts one behind the other, encrypted and compressed, and an index that says where each one is.</summary>
    void Pack(string world, List<byte[]> texts)
    {
        var index = new List<string>();
        foreach (var (file, chunk) in texts.Chunk(StagesInFile).Index())
        {
            var at = 0;
            foreach (var (i, text) in chunk.Index())
            {
                index.Add(FormattableString.Invariant($"{file}/{file * StagesInFile + i + 1}/{at}/{text.Length}"));
                at += text.Length;
            }
            build.AddDownload($"{world}_map_data_{file}", Seal([.. chunk.SelectMany(text => text)]));
        }
        build.AddDownload($"{world}_map_index", Seal(Encoding.UTF8.GetBytes(string.Join(',', index))));
    }

    byte[] Seal(byte[] plain)
    {
        var settings = Path.Combine(build.Sources, "settings", "keys.json");
        var password = JsonNode.Parse(File.ReadAllBytes(settings))["map_data_password"].Value;
        if (password.Length != 1)
            throw new MistakeException(settings, 1, "map_data_password is one character");
        using var aes = Aes.Create();
        aes.Key = Encoding.ASCII.GetBytes(new string(password[0], 32));
        using var packed = new MemoryStream();
        BZip2.Compress(
            new MemoryStream(aes.EncryptEcb(plain, PaddingMode.PKCS7)),
            packed,
            isStreamOwner: false,
            level: 9
        );
        return packed.ToArray();
    }

    static JsonNode Row(StageSource stage)
    {
        string Said(string word) => stage.Rules[word].FirstOrDefault()?.Text[word.Length..].Trim() ?? "";
        var row = JsonNode.Object();
        row["id"] = stage.Number;
        row["stage_id"] = stage.Number;
        row["mission_id"] = (int)stage.Goal;
        row["mission_count"] = stage.GoalCount;
        row["sub_mission_ids"] = string.Join(',', stage.SubGoals.Select(sub => (int)sub.Kind));
        row["sub_mission_counts"] = string.Join(',', stage.SubGoals.Select(sub => sub.Count));
        row["detail_message"] = stage.Rules["tip"].FirstOrDefault() is { } tip
            ? FirstTip + tip.Whole(1)
            : stage.Rules["recommend"].FirstOrDefault()?.Whole(1) ?? -1;
        row["turn"] = stage.Moves;
        row["star_score"] = string.Join(',', stage.Stars);
        if (Said("qep") is { Length: > 0 } replaced)
            row["replace_block"] = $"{StageThing.Read(stage.Rules["qep"].First(), [replaced]).Code}:13";
        if (Said("disable") is { Length: > 0 } disabled)
            row["disable_items"] = disabled.Replace(" ", ",");
        if (Said("star3") is { Length: > 0 } reward)
            row["star3_reward"] = reward;
        if (Said("lightning") is { Length: > 0 } priority)
        {
            var etc = JsonNode.Object();
            etc["lightning_priority"] = priority.Replace(" ", ",");
            row["etc"] = etc.ToString();
        }
        return row;
    }
}
