namespace Zemvora2.Tests;

public sealed class LightningTests
{
    /// <summary>First crates, then plain blocks.</summary>
    const string Priorities =
        """{"lightning_priority": {"version": 1, "data": [{"id": 1, "priority": 1, "type": 1, "subType": 1}, {"id": 2, "priority": 2, "type": 2, "subType": 1}]}}""";

    static PlayedStage Play(string board, params (string, JsonNode)[] changes)
    {
        Statics.Instance.Parse(JsonNode.Parse(Priorities));
        return new(
            [EItemSubType.LIGHTNING_BLIV],
            board,
            "123561 235612 356123 561235 612356 123561 235612 356123",
            changes
        );
    }

    [Fact]
    public void Blocks_of_one_colour_are_lightning_and_strike_what_is_in_the_way()
    {
        using var stage = Play(
            "1 2 3 5 6 1 2 3 / 2 3 4 6 1 2 3 5 / 4 4 6 1 2 3 5 6 / 5 6 1 2 3 5 6 1 / 6 1 2 3 5 6 1 2 / 1 2 3 5 6 1 2 3 / 2 3 5 6 1 2 3 5 / 3 5 6 1 2 3 5 6",
            ("layer_obstacle", TestStage.Layer(0, (61, 1), (62, 1), (63, 2))),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_WOOD, 0))
        );
        Assert.IsType<BlockLightning>(stage.Engine.GetBlock(16));

        Assert.Contains("LIGHTNING_ATTACK", stage.Swap(10, 18));

        // Three bolts reach three crates, of which the strongest holds.
        Assert.Equal(1, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Fact]
    public void They_count_for_their_colour()
    {
        using var stage = Play(
            "1 2 3 5 6 1 2 3 / 2 3 4 6 1 2 3 5 / 4 4 6 1 2 3 5 6 / 5 6 1 2 3 5 6 1",
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_KETRAB, 3)))
        );

        stage.Swap(10, 18);

        Assert.Equal(0, GameInfo.SUB_MISSION_REMAIN_COUNT_1);
    }

    [Fact]
    public void A_large_match_makes_more_of_them()
    {
        const int all = 1000;
        using var stage = Play(
            "1 2 4 5 6 1 2 3 / 2 3 6 4 1 2 3 5 / 4 4 1 4 2 3 5 6 / 5 6 4 2 3 5 6 1 / 6 1 2 3 5 6 1 2 / 1 2 3 5 6 1 2 3 / 2 3 5 6 1 2 3 5 / 3 5 6 1 2 3 5 6",
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_KETRAB, all)))
        );

        stage.Swap(18, 26);

        Assert.InRange(GameInfo.SUB_MISSION_REMAIN_COUNT_1, 0, all - 4 - 5); // four of the match, and most of a column
    }

    [Fact]
    public void Turns_end()
    {
        using var stage = Play(
            "0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0 / 0 0 0 0 0 0 0 0",
            ("blockKind", 4),
            ("limit", 1000),
            ("blockCreation", JsonNode.Object()),
            ("goal", TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 1000)))
        );
        for (var turn = 0; turn < 40 && stage.Result is null; turn++)
            if (Rand.Game.Pick(stage.Engine.blockBoard!.Hints) is { dstIndex: >= 0 } hint)
                stage.Swap(hint.dstIndex, hint.targetIndex);
    }
}
