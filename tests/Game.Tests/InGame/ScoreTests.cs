/*
 * Checks how removed blocks turn into points, by way of InGameScoreController and the bonus after
 * a victory. Some tests ask GetScore or the place of the score effect directly, others play a swap
 * or the bonus and read the total. Score, chain length and moves left are static in GameInfo, so a
 * test sets those it depends on itself, after building its board.
 */
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.Tests;

public sealed class ScoreTests
{
    const string Board = "1 2 1 4 4 / 3 1 5 5 6 / 2 3 4 2 3";

    [Theory] // kind of removal, cells, length of the chain
    [InlineData(COMBINE_STRIPE_RANDOM, 10, 1, 21000)]
    [InlineData(EXPLODE_LAZER, 10, 1, 1000)]
    [InlineData(EXPLODE_SINGLE_STRIPE, 8, 3, 2000)]
    [InlineData(NONE, 1, 9, 2200)]
    public void A_blast_scores_by_its_kind_its_cells_and_the_chain(
        ERemoveBlockInfo kind,
        int cells,
        int chain,
        int score
    )
    {
        using var stage = new PlayedStage(Board, "6 5 1");
        GameInfo.COMBO_COUNT = chain;
        Assert.Equal(score, stage.Engine.inGameScoreController!.GetScore(kind, cells));
    }

    [Fact]
    public void A_longer_chain_gains_more_up_to_six_matches()
    {
        using var test = new TestBoard("1 1 1 . / . . . .");
        var match = new RemoveBlocksInfo { specialMatchType = MATCH_SINGLE_THREE, indexs = [0, 1, 2] };
        List<int> points = [];
        // The chain length that GetScore reads is itself the counter of the loop. Over the 300 of
        // a first match it adds 100, 200, 500, 1000 and then 2000, which the seventh and eighth
        // keep.
        for (GameInfo.COMBO_COUNT = 1; GameInfo.COMBO_COUNT <= 8; GameInfo.COMBO_COUNT++)
            points.Add(test.Engine.inGameScoreController!.GetScore(match));
        Assert.Equal([300, 400, 500, 800, 1300, 2300, 2300, 2300], points);
    }

    [Theory] // what one swap scores before new blocks come; a special that is made takes one cell's points
    [InlineData("1 1 2 1 . / . . . . . / . . . . .", "3,0>2,0", 300)]
    [InlineData("1 1 2 1 . / . . 1 . . / . . . . .", "2,1>2,0", 300)]
    [InlineData("1 1 2 1 . / . . 1 . . / . . 1 . .", "3,0>2,0", 400)]
    [InlineData("1 1 2 1 1 / . . 1 . . / . . . . .", "2,1>2,0", 0)]
    [InlineData("1 1h 2 1 . / . . . . . / . . . . .", "3,0>2,0", 1200)] // a blast is not paid as a match, too
    public void A_match_scores_by_its_cells(string board, string move, int score)
    {
        // Each cell pays 100: in the third row five cells match and one becomes a special, which
        // leaves 400. Five in one line pay nothing at this point.
        using var test = new TestBoard(board);
        GameInfo.INDEX_SCORE = 0;
        test.Swap(move);
        Assert.Equal(score, GameInfo.INDEX_SCORE);
    }

    [Theory] // the cells of a match, that of the special which it makes, and where its points are shown
    [InlineData(MATCH_SINGLE_THREE, new[] { 4, 2, 3 }, -1, 3)] // over the middle
    [InlineData(MATCH_SINGLE_STRIPE, new[] { 4, 2, 3 }, 5, 5)]
    [InlineData(MATCH_SINGLE_CIRCLE, new[] { 4, 2, 3, 12 }, 20, 20)]
    [InlineData(MATCH_SINGLE_RANDOM, new[] { 1, 2, 3, 4 }, 5, -1)] // it has none of its own
    public void Points_are_shown_where_the_match_was(ERemoveBlockInfo kind, int[] cells, int special, int place)
    {
        // In the list 4, 2, 3 the second entry is 2, yet 3 is wanted: the middle is that of the
        // cells on the board, not of the list.
        var match = new RemoveBlocksInfo { specialMatchType = kind, indexs = [.. cells] };
        if (special >= 0)
            match.changeSpIndex.Add(special);
        Assert.Equal(place, InGameScoreController.GetSocreEffectIndex(match));
    }

    [Fact]
    public void The_points_of_steel_wait_for_the_next_blast_unless_a_match_without_steel_specials_comes_first()
    {
        using var test = new TestBoard("# 1 1 . / . . . .");
        var (score, match) = (
            test.Engine.inGameScoreController!,
            new RemoveBlocksInfo { specialMatchType = MATCH_SINGLE_THREE, indexs = [0, 1, 2] }
        );
        GameInfo.INDEX_SCORE = GameInfo.COMBO_COUNT = 0;

        // With the striped steel in it the match pays only later: its 100 joins the 50 of the next
        // blast. The second time that 100 waits again, but the match with normal steel pays 300
        // and drops it, so the last blast adds a bare 50.
        test.Board.ChangeBlockType(0, EBlockType.STEEL_BLOCK_STRIPE_H);
        score.ApplyScoreUsingRBI(match);
        Assert.Equal(0, GameInfo.INDEX_SCORE);
        score.ApplyScore(3, ECharacterType.VANU, 50);
        Assert.Equal(150, GameInfo.INDEX_SCORE);

        score.ApplyScoreUsingRBI(match);
        test.Board.ChangeBlockType(0, EBlockType.STEEL_BLOCK_NORMAL);
        score.ApplyScoreUsingRBI(match);
        score.ApplyScore(3, ECharacterType.VANU, 50);
        Assert.Equal(150 + 300 + 50, GameInfo.INDEX_SCORE);
    }

    [Theory] // of 15 blocks, how many are left when so many moves have been paid for
    [InlineData(3, 12)]
    [InlineData(17, 0)]
    public void The_bonus_pays_three_thousand_for_each_move_left_and_pops_a_block_for_it(int moves, int blocks)
    {
        // Three moves lift 1000 to 10000 and leave 12 of the 15 blocks. With 17 moves the board
        // runs out after 15, and the last two are paid all the same, up to 52000.
        using var stage = new PlayedStage(Board, "6 5 1");
        var bonus = stage.Engine.gameManager!.inGameLastBliv!;
        (GameInfo.INDEX_REMAIN_TURN, GameInfo.INDEX_SCORE) = (moves, 200);
        stage.Engine.gameFlowController!.isMissionComplete = true;
        bonus.StartLastBlivStep1();
        Assert.Equal(1000, GameInfo.INDEX_SCORE); // who wins has the first star
        Assert.True(App.RunUntil(() => bonus.IsLastBliv2End, 30));
        Assert.Equal((1000 + 3000 * moves, 0), (GameInfo.INDEX_SCORE, GameInfo.INDEX_REMAIN_TURN));
        Assert.Equal(blocks, stage.Engine.blockBoard!.blocksData.Count(static block => block is not null));
    }
}
