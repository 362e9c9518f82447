/*
 * Checks how stage goals are counted down and when a stage counts as playing, won or failed. The
 * tests build a stage from a board string plus optional goal and layer overrides, act on it
 * through the engine or its mission controller, then read the result from CheckMissionState and
 * the static GameInfo counters. Those counters are shared by whichever stage is current, so they
 * must be read while the test's own stage is alive and after it is built. Goals fall into three
 * groups here: a number of objects, tiles that must all go, and blocks by colour slot; a stage
 * given no goal is judged by score.
 */
using static Zemvora2.EMainGoalType;
using static Zemvora2.MissionController;

namespace Zemvora2.Tests;

public sealed class MissionTests
{
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

    /// <summary>
    /// Values are typed Enum because the counted objects come from three enums: board, block and
    /// obstacle types. Two goals may share an object, as GOAL_WOOD and GOAL_QEP_MANDU do.
    /// </summary>
    static readonly Dictionary<EMainGoalType, Enum> _counted = new()
    {
        [GOAL_ICE] = EBoardType.ICE_TILE,
        [GOAL_ENERGY] = EBlockType.TRIGGER_ENERGY,
        [GOAL_WOOD] = EObstacleType.WOOD,
        [GOAL_WATER] = EBlockType.TRIGGER_WATER,
        [GOAL_MINION] = EObstacleType.BULL_MINION,
        [GOAL_RAINBOW_TILE] = EBoardType.RAINBOW_SOLPA,
        [GOAL_QEP_MANDU] = EObstacleType.WOOD,
        [GOAL_KIDNAP] = EObstacleType.KIDNAP_CAPSULE,
        [GOAL_METEO] = EBlockType.METEOLITE,
        [GOAL_SPACE_CAPSULE] = EObstacleType.SPACE_CAPSULE,
        [GOAL_SNOW_BALL] = EBlockType.TRIGGER_SNOW_BALL,
        [GOAL_BORTEKI] = EBlockType.BORTEKI,
        [GOAL_BALLOON] = EObstacleType.BALLOON_BOX,
        [GOAL_BILLIARD_BALL] = EBlockType.BILLIARD_BALL,
    };

    /// <summary>
    /// Built from the keys, so a new entry in the table becomes a test case by itself.
    /// </summary>
    public static TheoryData<EMainGoalType> CountedGoals => [.. _counted.Keys];

    [Theory]
    [MemberData(nameof(CountedGoals))]
    public void A_number_of_objects_wins(EMainGoalType goal)
    {
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", TestStage.Goal((int)goal, 2)));
        var mission = stage.Engine.MissionController!;

        // A plain block is no target of these goals: the count of 2 must reach 1 through the next
        // call alone.
        mission.DecreaseMissionCount(EBlockType.NORMAL);
        mission.DecreaseMissionCount(_counted[goal]);
        mission.UpdateMissionCount();
        Assert.Equal((EMissionState.Playing, 1), (mission.CheckMissionState(), GameInfo.MAIN_MISSION_REMAIN_COUNT));

        mission.DecreaseMissionCount(_counted[goal]);
        Assert.Equal(EMissionState.Complete, mission.CheckMissionState());
    }

    /// <summary>
    /// The goal asks for 0, yet 2 remain at the start: the number comes from the matching tiles on
    /// the board.
    /// </summary>
    [Theory] // goal, code of the floor below the first two cells
    [InlineData(GOAL_ICE, 3)]
    [InlineData(GOAL_PADDY_FIELD, 43)]
    public void Nothing_may_be_left(EMainGoalType goal, int floor)
    {
        using var stage = new PlayedStage(
            Board,
            "6 5 1",
            ("goal", TestStage.Goal((int)goal, 0)),
            ("layer_board", TestStage.Layer(1, (0, floor), (1, floor)))
        );
        var mission = stage.Engine.MissionController!;
        Assert.Equal((EMissionState.Playing, 2), (mission.CheckMissionState(), GameInfo.MAIN_MISSION_REMAIN_COUNT));

        // ToList takes a snapshot, since removing tiles while enumerating the live collection
        // could break the loop. If the target were not a board type, the cast would give null, no
        // tile would match and the final assert would fail.
        foreach (
            var tile in stage
                .Engine.boardLayer.BoardTiles.Where(tile => tile.Type == mission.Targets.Single() as EBoardType?)
                .ToList()
        )
            stage.Engine.boardLayer.RemoveBoard(tile);

        Assert.Equal(EMissionState.Complete, mission.CheckMissionState());
    }

    [Fact]
    public void Ground_below_what_stands_for_good_is_not_asked_for()
    {
        const int ground = (int)EBoardType.GROUND_TILE;
        using var stage = new PlayedStage(
            Board,
            "6 5 1",
            ("goal", TestStage.Goal((int)GOAL_PADDY_FIELD, 0)),
            ("layer_board", TestStage.Layer(1, (0, ground), (1, ground), (2, ground))),
            ("layer_obstacle", TestStage.Layer(0, (0, (int)EObstacleType.STEEL_BOX), (1, (int)EObstacleType.WOOD)))
        );
        // Of three ground tiles, the one under the steel box is left out; the one under wood still
        // counts, so 3 - 1 = 2.
        Assert.Equal(2, GameInfo.MAIN_MISSION_REMAIN_COUNT);
    }

    [Fact]
    public void Blocks_count_in_the_slot_that_asks_for_them()
    {
        using var stage = new PlayedStage(
            Board,
            "6 5 1",
            (
                "goal",
                TestStage.Goal(
                    (int)GOAL_BLOCK,
                    0,
                    (ESubGoalType.SUB_GOAL_NONE, 0),
                    (ESubGoalType.SUB_GOAL_TIRPO, 3),
                    (ESubGoalType.SUB_GOAL_UVE, 1)
                )
            )
        );
        // The main count is the sum of the slots: 0 + 3 + 1 = 4. The empty first slot keeps its
        // place, so the others stay second and third.
        Assert.Equal(
            (0, 3, 1, 4),
            (
                GameInfo.SUB_MISSION_REMAIN_COUNT_1,
                GameInfo.SUB_MISSION_REMAIN_COUNT_2,
                GameInfo.SUB_MISSION_REMAIN_COUNT_3,
                GameInfo.MAIN_MISSION_REMAIN_COUNT
            )
        );

        stage.Swap(1, 9);

        // The swap clears three TIRPO blocks, taking that slot from 3 to 0 and the sum from 4 to
        // 1, while UVE keeps its 1.
        Assert.Equal(
            (0, 0, 1, 1),
            (
                GameInfo.SUB_MISSION_REMAIN_COUNT_1,
                GameInfo.SUB_MISSION_REMAIN_COUNT_2,
                GameInfo.SUB_MISSION_REMAIN_COUNT_3,
                GameInfo.MAIN_MISSION_REMAIN_COUNT
            )
        );
    }

    [Theory]
    [InlineData(GOAL_BLOCK, EBlockType.NORMAL, "")]
    [InlineData(GOAL_STEEL_BLOCK, EBlockType.STEEL_BLOCK_NORMAL, "STEEL_")]
    public void Every_colour_counts_for_the_goal_of_its_name(EMainGoalType goal, EBlockType kind, string material)
    {
        for (var colour = ECharacterType.TIRPO; colour <= ECharacterType.WIXA; colour++)
        {
            // The slot is found by name, such as SUB_GOAL_STEEL_TIRPO, so Parse throws if a colour
            // lacks a matching member.
            var own = Enum.Parse<ESubGoalType>($"SUB_GOAL_{material}{colour}");
            using var test = new TestBoard(
                "_ _ . . . / . . . . .",
                changes: ("goal", TestStage.Goal((int)goal, 0, (own, 9)))
            );
            // The second block has the next colour, wrapping round: 1 gives 2 and 6 gives 1. Only
            // the first may count, so 9 drops to 8 and not 7.
            foreach (
                var (cell, other) in (ReadOnlySpan<(int, ECharacterType)>)
                    [(0, colour), (1, (ECharacterType)((int)colour % 6 + 1))]
            )
                test.Engine.CheckMissionAndDelayCount(test.Board.CreateBlock(cell, kind, other));
            Assert.True(App.RunUntil(() => !test.Engine.IsMissionCounting, 5));
            // The slot's name is on both sides only so that a failure shows which colour went
            // wrong.
            Assert.Equal((own, 8), (own, GameInfo.SUB_MISSION_REMAIN_COUNT_1));
        }
    }

    [Fact]
    public void A_block_still_flies_to_a_slot_that_is_met()
    {
        var goal = TestStage.Goal((int)GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 1), (ESubGoalType.SUB_GOAL_UVE, 2));
        using var stage = new PlayedStage(Board, "6 5 1", ("goal", goal));
        var engine = stage.Engine;
        // Meets the first slot without using a block, leaving 0 there and 2 in all.
        engine.DecreaseMissionCountByOrder(ESubMissionOrder.First);

        engine.CheckMissionAndDelayCount(engine.GetBlock(0));

        // Counting must start although the slot is at 0, and once it ends neither number may have
        // dropped further.
        Assert.True(engine.IsMissionCounting);
        Assert.True(App.RunUntil(() => !engine.IsMissionCounting, 5));
        Assert.Equal((0, 2), (GameInfo.SUB_MISSION_REMAIN_COUNT_1, GameInfo.MAIN_MISSION_REMAIN_COUNT));
    }

    /// <summary>
    /// A high score does not end the stage while a move is left; with none left, 1000 is the lowest
    /// winning score here.
    /// </summary>
    [Theory] // moves left, score
    [InlineData(1, 5000, EMissionState.Playing)]
    [InlineData(0, 999, EMissionState.Fail)]
    [InlineData(0, 1000, EMissionState.Complete)]
    public void A_score_is_judged_after_the_last_move(int moves, int score, EMissionState state)
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        (GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_SCORE) = (moves, score);
        Assert.Equal(state, stage.Engine.MissionController!.CheckMissionState());
    }
}
