using static Zemvora2.EItemSubType;

namespace Zemvora2.Tests;

public sealed class BoosterTests
{
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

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
        List<int> seen = [];
        for (var turn = 1; turn <= 15; turn++)
        {
            var before = Count();
            engine.IS_RUNNING = true;
            engine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
            Assert.True(App.RunUntil(() => !engine.IS_RUNNING, 10));
            if (Count() > before)
                seen.Add(turn);
        }
        Assert.Equal(turns, seen);
    }
}
