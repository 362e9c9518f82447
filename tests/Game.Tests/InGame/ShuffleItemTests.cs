/*
 * Drives the shuffle item through a running stage: its button opens a popup, a swap is refused
 * while that is open, and the answer decides whether an item is spent and the colours change. The
 * second test calls the engine's shuffle directly, where neither an item nor a move may be lost.
 * Both compare colour lists taken before and after, so they rely on the blocks being listed in the
 * same order.
 */
namespace Zemvora2.Tests;

public sealed class ShuffleItemTests : WatchedStageTest
{
    [Theory]
    [InlineData("BTN_shuffle", 1)]
    [InlineData("BTN_btnCancel", 0)]
    public void Either_answer_gives_the_board_back_and_only_yes_costs_the_item(string answer, int cost)
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var (had, moves) = (Model.GetItemCount(EItemSubType.ACTIVE_SHUFFLE), GameInfo.INDEX_REMAIN_TURN);

        var before = Colours();
        Press("BTN_item5");
        Opened<PopupUseShuffleItem>();
        var move = Stage.blockBoard!.Hints[0];
        Assert.False(Stage.TrySwap(move.dstIndex, move.targetIndex)); // the board waits for the answer
        // IsItemUsed() is false again by the time the wait below ends, so it is sampled whenever a
        // step starts, and one true is kept.
        var isItemsTurn = false;
        Stage.gameFlowController!.StepStarting += _ => isItemsTurn |= Stage.IsItemUsed();
        Press(answer);
        Until(static () => Stage.AcceptsBarButtons && !Stage.IsItemUsed() && TopPopup is null);

        Assert.Equal(had - cost, Model.GetItemCount(EItemSubType.ACTIVE_SHUFFLE));
        Assert.Equal(moves, GameInfo.INDEX_REMAIN_TURN);
        Assert.Equal(cost == 0, before.SequenceEqual(Colours()));
        Assert.Equal(cost == 1, isItemsTurn); // in which obstacles and boosters rest
        Pass(0.1);
        Assert.All(Blocks(), static block => Assert.Equal(1, block.Object.Scale.X)); // they shrank for it
    }

    [Fact]
    public void Without_a_move_the_board_mixes_itself_before_the_players_eyes_and_for_free()
    {
        StartOnMap();
        Open(EWorldType.ISLAND, 3);
        var (had, moves, before) = (
            Model.GetItemCount(EItemSubType.ACTIVE_SHUFFLE),
            GameInfo.INDEX_REMAIN_TURN,
            Colours()
        );
        Stage.ShuffleBlock(byItem: false);
        // The popup has to be seen first; without this wait the next one could end at once, before
        // the board is mixed.
        Until(static () => TopPopup is PopupUseShuffleItem);
        Assert.Equal("", TextOf(TopPopup!)); // it asks nothing
        Until(static () => Stage.AcceptsBarButtons && TopPopup is null);
        Assert.Equal((had, moves), (Model.GetItemCount(EItemSubType.ACTIVE_SHUFFLE), GameInfo.INDEX_REMAIN_TURN));
        Assert.NotEqual(before, Colours());
    }

    static IEnumerable<Block> Blocks() => Stage.blockBoard!.blocksData.OfType<Block>();

    static List<ECharacterType> Colours() => [.. Blocks().Select(static block => block.CharacterType)];
}
