/*
 * Checks how far vines, water and octopus arms spread over a board of 8 by 8 cells, what their
 * loss costs the minion, and that a minion called by a king rests at first. Each test builds its
 * board with Play or directly as a TestBoard, lets a kind act or reports hits, and then compares
 * what stands on which cell. Hits that a minion survives are gathered first, so
 * CheckActionInExplodeDoneStep has to come between hitting and reading its strength.
 */
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

// What minions make: how far it grows, what becomes of it when it is cut, and when those begin that a king calls.
partial class MinionTests
{
    /// <summary>
    /// Adds minions to the one that Play puts on 43. They get the same strength of 30, so that
    /// losses can be compared directly.
    /// </summary>
    static void PutMinion<T>(TestBoard test, EObstacleType kind, params ReadOnlySpan<int> cells)
        where T : MinionData, new()
    {
        foreach (var cell in cells)
            test.Engine.obstacleLayer.CreateObstacleHasData(
                ObstacleData.CreateObstacleData<T>(kind, cell, hp: 30),
                true
            );
    }

    static string CellsOf(TestBoard test, EObstacleType kind) =>
        string.Join(' ', test.Engine.obstacleLayer.GetObstacleListByType(kind).Select(static one => one.Index).Order());

    /// <summary>
    /// Cells are counted by rows of eight, so 45 is two to the right of 43 and 27 two above it. Ice
    /// on 45 also keeps 46 and 47 bare, while a hole is only left out and the row goes on behind
    /// it.
    /// </summary>
    [Theory] // what is on the second cell to the right or above, and where it grows; the minion stands on 43
    [InlineData(VINE_MINION, "", "", "40 41 42 44 45 46 47")]
    [InlineData(VINE_MINION, "", "hole", "40 41 42 44 46 47")]
    [InlineData(VINE_MINION, "", "gap", "40 41 42 44 46 47")]
    [InlineData(VINE_MINION, "", "same", "40 41 42 44 45 46 47")]
    [InlineData(VINE_MINION, "", "ice", "40 41 42 44")]
    [InlineData(WATER_MINION, "attackDirection=1", "hole", "40 41 42 44 46 47")]
    [InlineData(WATER_MINION, "attackDirection=1", "gap", "44")] // to the other side it would come later
    [InlineData(WATER_MINION, "attackDirection=1", "same", "40 41 42 44 45 46 47")]
    [InlineData(WATER_MINION, "attackDirection=1", "ice", "40 41 42 44")]
    [InlineData(WATER_MINION, "", "", "3 11 19 27 35 51 59")]
    [InlineData(WATER_MINION, "", "gap", "35")]
    public void Vines_and_water_pass_some_things(EObstacleType kind, string fields, string obstacle, string grown)
    {
        var cell = fields == "" && kind == WATER_MINION ? 27 : 45;
        using var test = Play(
            kind,
            fields,
            Board,
            ("layer_board", TestStage.Layer(1, (cell, obstacle == "hole" ? 0 : 1)))
        );
        var made = kind == VINE_MINION ? VINE : WATER;
        // A hole has lost its floor and its block, a gap only its block.
        if (obstacle is "hole" or "gap")
            test.Board.RemoveBlock(cell, isCheckMission: false);
        else if (obstacle != "")
            Put(test, obstacle == "ice" ? ICE_1 : made, cell);
        test.Act(kind);
        Assert.Equal(grown, CellsOf(test, made));
    }

    /// <summary>
    /// The row is 40 to 47. Cells 39 and 48 follow on its ends by number but lie in other rows, so
    /// minions there keep their 30, while two broken vines cost each of the three inside 8.
    /// </summary>
    [Fact]
    public void Broken_vines_hurt_every_minion_of_their_row_and_no_other()
    {
        using var test = Play(VINE_MINION, "");
        PutMinion<VineMinionData>(test, VINE_MINION, 39, 40, 47, 48);
        Put(test, VINE, 41, 46);
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 41, 46);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal(
            [(39, 30), (40, 22), (Place, 22), (47, 22), (48, 30)],
            test.Engine.obstacleLayer.Obstacles.OrderBy(static one => one.Index)
                .Select(static one => (one.Index, one.HpValue))
        );
    }

    [Theory] // the path that the stage gives it
    [InlineData("attackType=1", new int[0])]
    [InlineData("attackType=2 attackListRange=44,45", new[] { 44, 45 })]
    public void An_octopus_grows_on_where_there_is_room_when_its_path_is_at_an_end(string fields, int[] path)
    {
        using var test = Play(OCTOPUS_MINION, fields);
        for (var turn = 0; turn < 5; turn++)
            test.Act(OCTOPUS_MINION);
        // The octopus heads the chain, so that its first arm is also checked for touching it. Zip
        // then pairs each arm with the piece before it, such as 44 with 43 and 45 with 44; this
        // relies on the list keeping the order of growth.
        int[] chain =
        [
            Place,
            .. test.Engine.obstacleLayer.GetObstacleListByType(OCTOPUS_ARM).Select(static arm => arm.Index),
        ];
        Assert.Equal(6, chain.Length);
        Assert.Equal(path, chain[1..(path.Length + 1)]);
        Assert.All(
            chain.Skip(1).Zip(chain),
            static pair => Assert.Contains(pair.First, IndexChecker.GetEightDirectionIndices(pair.Second, isCW: true))
        );
    }

    [Fact]
    public void Arms_that_are_cut_after_the_next_fall_hurt_the_octopus_again()
    {
        using var test = Play(OCTOPUS_MINION, "attackType=2 attackListRange=44,45,46");
        for (var turn = 0; turn < 3; turn++)
            test.Act(OCTOPUS_MINION);
        // Cutting 46 and 45 counts as one cut and costs 3. ResetHandlerAfterSliding closes it, so
        // that cutting 44 costs 3 more and 24 are left.
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 46, 45);
        test.Engine.obstacleLayer.ResetHandlerAfterSliding();
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 44);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        Assert.Equal(30 - 2 * 3, The(test, OCTOPUS_MINION).HpValue);
    }

    [Fact]
    public void Each_arm_hangs_on_a_bridge_that_goes_with_it()
    {
        using var test = Play(OCTOPUS_MINION, "attackType=2 attackListRange=44,53,61,60,51,58,50");
        // Tells each visible bridge by the cell of the piece it hangs on and its direction: from
        // 44 to 53 is "44 right_bottom". The last arm, on 50, leads nowhere and has none. The
        // effects are looked up anew at each call.
        string[] Bridges() =>
            [
                .. test
                    .Engine.Object.AllInChildren<DragonBonesAnimation>()
                    .Where(static effect =>
                        effect.Object is { IsActive: true, Name: EInGameEffect.DB_OCTOPUS_ARM_BRIDGE }
                    )
                    .Select(static bridge =>
                        $"{bridge.Object.Parent!.Get<Obstacle>()?.Index} {bridge.GetPlayingLabel()}"
                    ),
            ];
        for (var turn = 0; turn < 7; turn++)
            test.Act(OCTOPUS_MINION);
        Assert.Equal(
            ["43 right", "44 right_bottom", "51 left_bottom", "53 bottom", "58 top", "60 left_top", "61 left"],
            Bridges().Order()
        );

        // The arms behind 53 go with it, and so does the bridge on 44 that led there.
        Hit(test, ERemoveBlockInfo.MATCH_SINGLE_THREE, 53);
        Assert.Equal(["43 right"], Bridges());

        Hit(test, ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE, Place, Place);
        Assert.Empty(Bridges());
    }

    [Fact]
    public void Those_whom_a_king_calls_rest_in_that_turn_even_if_he_was_hurt_in_the_one_before()
    {
        using var test = new TestBoard(
            Board,
            changes:
            [
                (
                    "layer_obstacle",
                    TestStage.Layer(0, [.. ((int[])[34, 35, 42, 43]).Select(static cell => (cell, (int)KING_MINION))])
                ),
                (
                    "kingBlivInfo",
                    TestStage.Object(
                        ("king_hp", 30),
                        ("step1_pos", "38"),
                        ("step1_hp", "12"),
                        ("step1_type", (int)STONE_MINION)
                    )
                ),
            ]
        );
        PutMinion<StoneMinionData>(test, STONE_MINION, 63);
        // The blast takes 10 of 30, which brings the king to two thirds, where he calls.
        // ResetHandler closes that turn before the next move. In the end 63 is empty, and no STONE
        // shows that the new minion has acted.
        Hit(test, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, 34);
        test.Engine.obstacleLayer.CheckActionInExplodeDoneStep();
        test.Engine.obstacleLayer.ResetHandler();

        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal("34:KING_MINION 38:STONE_MINION", Obstacles(test));
    }
}
