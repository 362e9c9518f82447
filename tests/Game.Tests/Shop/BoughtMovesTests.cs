/*
 * Loses a stage, buys more moves, runs out again and then declines. Two tables written before the
 * game starts fix the prices, so the balances can be worked out by hand. PlayedStage supplies a
 * fixed board, and the popups are clicked as a player would click them. The stage must stay
 * undecided after the purchase and count as a defeat once the second offer is closed.
 */
using Zemvora2.ClientDatas;
using static Zemvora2.Tests.GameTest;
using static Zemvora2.Tests.StartedGame;

namespace Zemvora2.Tests;

/// <summary>Buying more moves as the player does, with the real server. A new player has 100 rubies and 5,000 coins.</summary>
public sealed class BoughtMovesTests : IDisposable
{
    /// <summary>
    /// Each game_continue row points to a package by item_package_id, and the cash of that package
    /// is the price in rubies. Change the two tables together: the 92 rubies and the price of 9 in
    /// the test follow from them.
    /// </summary>
    readonly StartedGame _game = new(static online =>
    {
        online.WriteTable(
            "item_package",
            """
            [{"id":1,"category":1,"item_ids":"5:0:5","cash":12}, {"id":2,"category":2,"item_ids":"2:0:2000","cash":10}, {"id":3,"category":2,"item_ids":"2:0:99000","cash":500},
             {"id":4,"category":10,"item_ids":"3:1:3","coin":2430}, {"id":5,"category":23,"item_ids":"3:96:1","cash":9}, {"id":6,"category":24,"item_ids":"3:96:1","cash":8}, {"id":7,"category":24,"item_ids":"3:96:1","cash":9}]
            """
        );
        online.WriteTable(
            "game_continue",
            """[{"id":1,"item_package_id":5,"extra_turn":5,"item_ids":""}, {"id":2,"item_package_id":6,"extra_turn":5,"item_ids":"3:11:2,3:2:1|3:2:1"}, {"id":3,"item_package_id":7,"extra_turn":5,"item_ids":""}]"""
        );
    });

    public void Dispose() => _game.Dispose();

    static string Balance =>
        $"{Me.Instance.GetMoney(EItemType.RUBY)} rubies, {Me.Instance.GetMoney(EItemType.COIN)} coins";

    [Fact]
    public void A_lost_stage_goes_on_for_rubies_as_long_as_the_player_wants()
    {
        // The goal asks for 99 pieces, far more than one move brings, so the stage can only run
        // out of turns.
        var goal = TestStage.Goal((int)EMainGoalType.GOAL_BLOCK, 0, (ESubGoalType.SUB_GOAL_TIRPO, 99));
        using var stage = new PlayedStage(
            "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3 / 5 6 5 6 5",
            "6253 5314 1426 3561 2645",
            ("limit", 1),
            ("goal", goal)
        );
        Assert.True(stage.Engine.TrySwap(1, 9));
        var firstOffer = Online.Opened<PopupPlusTurnSpecial>();
        Assert.False(firstOffer.TXT_discount.IsActiveAndEnabled);
        firstOffer.BTN_buy.Click();
        Online.Opened<PopupBuyItemConfirm>().BTN_yes.Click();
        Online.Until(() => !stage.Engine.IS_RUNNING);
        // The only turn is used up and the purchase adds 5. Package 6 costs 8, so 100 rubies
        // become 92, and no result is set yet because the stage goes on.
        Assert.Equal((5, null, "92 rubies, 5000 coins"), (GameInfo.INDEX_REMAIN_TURN, stage.Result, Balance));
        var board = stage.Engine.blockBoard!;
        Assert.Equal(
            (2, 1),
            (board.GetBlockCount(EBlockType.SPECIAL_BLIV_CIRCLE), board.GetBlockCount(EBlockType.SPECIAL_BLIV_RANDOM))
        );

        // Cutting the turns to one makes the next move bring up the second offer. The hint must
        // have a destination cell, as both ends of the move are needed for the swap.
        GameInfo.INDEX_REMAIN_TURN = 1;
        var move = board.Hints.First(static move => move.dstIndex >= 0);
        Assert.True(stage.Engine.TrySwap(move.dstIndex, move.targetIndex));
        var offer = Online.Opened<PopupPlusTurnSpecial>();
        Assert.Equal(("9", "10"), (offer.TXT_price.Text, offer.TXT_discount.Text)); // the second one
        Assert.True(offer.TXT_discount.IsActiveAndEnabled);
        // Closing the offer without buying is what ends the stage. The fallback of -1 makes a
        // missing clear type fail the comparison.
        offer.BTN_close.Click();
        Online.Until(() => stage.Result is not null);
        Assert.Equal((int)EStageClearType.Defeat, stage.Result!.Get(GameResult.EKey.ClearType, -1));
    }
}
