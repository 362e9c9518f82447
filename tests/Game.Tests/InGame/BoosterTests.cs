/*
 * Checks what boosters do to a stage: the moves and blocks it opens with, the blocks that follow
 * after a number of turns, and the blocks that a single booster brings. The first two tests play a
 * PlayedStage and read its engine or the shared GameInfo counters, while the third calls the
 * passive item controller of a bare TestBoard directly. Stages and boards are disposed when their
 * run ends, before another is opened.
 */
using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

public sealed class BoosterTests
{
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

    /// <summary>
    /// The rows imply a base of 20 moves and an order of sums: additions come before the doubling,
    /// so the third gives (20 + 3) * 2 = 46 and not 43. The five blocks of the last row are 1 + 2 +
    /// 1 + 1.
    /// </summary>
    [Theory]
    [InlineData(new[] { ADD_3TURNS, RANDOMBOX_ADD_2TURNS }, 25, 0)]
    [InlineData(new[] { ADD_TURNS_X2 }, 40, 0)]
    [InlineData(new[] { ADD_3TURNS, ADD_TURNS_X2 }, 46, 0)]
    [InlineData(new[] { RANDOM_BLIV, RANDOMBOX_STRAIGHT_BLIV, RANDOMBOX_CIRCLE_BLIV, FIRECRACKER_BLIV }, 20, 5)]
    public void A_stage_opens_with_the_moves_and_blocks_of_its_boosters(EItemSubType[] boosters, int moves, int blocks)
    {
        using var stage = new PlayedStage(boosters, Board, "6 5 1");

        Assert.Equal((moves, moves), (GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_TOTAL_TURN));
        Assert.Equal(
            blocks,
            stage.Engine.blockBoard!.blocksData.Count(static block =>
                InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsFireCracker(block)
            )
        );
    }

    [Theory] // the turns after which more blocks come
    [InlineData(new[] { CALLING_STRAIGHT_BLIV }, new[] { 7, 14 })]
    [InlineData(new[] { CALLING_STRAIGHT_BLIV, RANDOMBOX_CALLING_STRAIGHT_BLIV }, new[] { 5, 10, 15 })]
    [InlineData(new[] { FIRECRACKER_BLIV }, new[] { 4, 8, 12 })]
    [InlineData(new[] { RANDOM_BLIV }, new int[0])]
    public void Some_boosters_bring_blocks_every_few_turns(EItemSubType[] boosters, int[] turns)
    {
        using var stage = new PlayedStage(boosters, Board, "6 5 1");
        var engine = stage.Engine;
        int Count() => engine.blockBoard!.blocksData.Count(static block => block?.Type > EBlockType.NORMAL);
        engine.ActiveItemController!.UseItem(engine.PickPlainCells(1)[0], ACTIVE_CLICK_BLIV); // which is no turn of theirs
        // Waits for the item to begin before waiting for it to end, since the next condition could
        // already hold while nothing has started.
        Assert.True(App.RunUntil(engine.IsItemUsed, 10));
        Assert.True(App.RunUntil(() => !engine.IS_RUNNING && !engine.IsItemUsed(), 30));

        List<int> seen = [];
        for (var turn = 1; turn <= 15; turn++)
        {
            // Counted anew each turn, so the block from the click item or from an earlier turn is
            // not taken for a new one.
            var before = Count();
            // Plays a turn without a swap: the engine is marked as running, and the queued flow
            // has to clear the mark again.
            engine.IS_RUNNING = true;
            engine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
            Assert.True(App.RunUntil(() => !engine.IS_RUNNING, 10));
            if (Count() > before)
                seen.Add(turn);
        }
        Assert.Equal(turns, seen);
    }

    [Theory] // the blocks that a booster brings, also when it is powered up
    [InlineData(RANDOM_BLIV, "RANDOM", 1, 3)]
    [InlineData(RANDOMBOX_RANDOM_BLIV, "RANDOM", 1, 3)]
    [InlineData(CALLING_STRAIGHT_BLIV, "STRIPE", 1, 3)]
    [InlineData(RANDOMBOX_CALLING_STRAIGHT_BLIV, "STRIPE", 1, 3)]
    [InlineData(RANDOMBOX_STRAIGHT_BLIV, "STRIPE", 2, 2)]
    [InlineData(RANDOMBOX_CIRCLE_BLIV, "CIRCLE", 1, 1)]
    [InlineData(FIRECRACKER_BLIV, "FIRE_CRACKER", 1, 2)]
    public void A_booster_brings_its_own_blocks(EItemSubType booster, string kind, int count, int poweredUp)
    {
        Assert.Equal((count, poweredUp), (Count(isPoweredUp: false), Count(isPoweredUp: true)));

        int Count(bool isPoweredUp)
        {
            using var test = new TestBoard(". . . . / . . . .");
            var boosters = test.Engine.PassiveItemController!;
            boosters.SetRunningPassiveItems([new() { ItemId = (int)booster, IsPowerUp = isPoweredUp }]);
            boosters.CheckEquipedItemAndMakeSpecialBlock();
            var brought = test
                .Board.blocksData.Where(static block => block is { Type: not EBlockType.NORMAL })
                .ToList();
            // This passes on an empty list too; the returned count is what catches a booster that
            // brings nothing.
            Assert.All(brought, block => Assert.Contains(kind, $"{block!.Type}"));
            return brought.Count;
        }
    }
}
