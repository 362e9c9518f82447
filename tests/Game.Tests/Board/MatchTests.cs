namespace Zemvora2.Tests;

public sealed class MatchTests
{
    [Theory] // board, move, what is left before new blocks come
    // lines: three go, four leave a stripe across them, five a random block
    [InlineData("1 1 2 1 .", "2,0>3,0", "_ _ _ 2 .")]
    [InlineData("1 1 2 1 . / . . 1 . .", "2,0>2,1", "_ _ 1v _ . / . . 2 . .")]
    [InlineData("2 1 1 1 / 1 . . .", "0,1>0,0", "_ _ _ 1 / 2 . . .")] // a line goes two cells each way from the moved block
    [InlineData("1 . / 2 1 / 1 . / 1 .", "0,1>1,1", "_ . / _ 2 / _ . / 1h .")]
    [InlineData("1 1 2 1 1 / . . 1 . .", "2,0>2,1", "_ _ * _ _ / . . 2 . .")]
    // bent matches leave a circle where the lines meet, seven cells a random block
    [InlineData(". . 1 / . . 1 / 1 1 2 / . . 1", "2,2>2,3", "_ _ _ / . . _ / . . 1o / . . 2")]
    [InlineData(". 1 . / . 1 . / 1 2 1 / . 1 .", "1,2>1,3", "_ _ _ / . _ . / . 1o . / . 2 .")]
    [InlineData(
        ". . 1 . . / . . 1 . . / 1 1 2 1 1 / . . 1 . .",
        "2,2>2,3",
        "_ _ _ _ _ / . . _ . . / . . * . . / . . 2 . ."
    )]
    // a line takes no single block at its side with it
    [InlineData(". 1 . . / 1 2 1 . / . 1 . . / . 1 . .", "1,1>0,1", ". _ . . / 2 _ 1 . / . _ . . / . 1h . .")]
    // gem stones match by their level, and one of them grows
    [InlineData("g1 g1 . g1 .", "2,0>3,0", "_ _ g2 . .")]
    [InlineData("g1 g1 . g1 . / . . . g2 .", "2,0>3,0", "_ _ g2 . . / . . . g2 .")]
    // a meteorite is hit by each match beside it
    [InlineData("1 1 2 1 . / . m3 . . .", "2,0>3,0", "_ _ _ 2 . / . m2 . . .")]
    [InlineData("1 1 2 1 . / . m1 . . .", "2,0>3,0", "_ _ _ 2 . / . _ . . .")]
    [InlineData("1o 2o . m3 .", "0,0>1,0", "_ _ _ m1 _")] // two circles hit it twice
    public void A_swap_removes_its_match(string board, string move, string left)
    {
        using var test = new TestBoard(board);
        Assert.Equal(left, test.Swap(move));
    }

    [Theory] // a match, what else it brings
    [InlineData("1 1 t1 2 . / . . . 1 .", "3,1>3,0", 3, "TIRPO:2")]
    [InlineData("1 1 2 1 . / . . t1 . .", "2,1>2,0", 3, "TIRPO:3")] // also where the special appears
    [InlineData(". . g2 . / . g2 . g2 / . . . .", "2,0>2,1", 0, "GEMSTONE:1")]
    [InlineData(". . s2 . / . s2 . s2 / . . . .", "2,0>2,1", 0, "SPACESHIP:1")]
    [InlineData(". . 1 . . / . #1v 2 1 . / . . . . .", "2,0>2,1", 0, "STEEL_STRIPE:1")]
    [InlineData(". . 1 . . / . #1o 2 1 . / . . . . .", "2,0>2,1", 0, "STEEL_CIRCLE:1")]
    public void Matched_blocks_bring_moves_and_count_for_their_goal(
        string board,
        string move,
        int moves,
        string counted
    )
    {
        const int asked = 9;
        var goal = counted.Split(':')[0];
        var type = goal.StartsWith("STEEL") ? EMainGoalType.GOAL_STEEL_BLOCK : EMainGoalType.GOAL_BLOCK;
        using var test = new TestBoard(
            board,
            changes: [("goal", TestStage.Goal((int)type, 0, (Enum.Parse<ESubGoalType>($"SUB_GOAL_{goal}"), asked)))]
        );
        var had = GameInfo.INDEX_REMAIN_TURN;

        test.Swap(move, EGameFlow.FLOW_CHECK_SHUFFLE);

        Assert.Equal(had - 1 + moves, GameInfo.INDEX_REMAIN_TURN);
        Assert.Equal(counted, $"{goal}:{asked - GameInfo.SUB_MISSION_REMAIN_COUNT_1}");
    }

    [Fact]
    public void Every_block_with_moves_brings_them()
    {
        using var test = new TestBoard("1 1 2 . . / . . 1 . .");
        for (var turn = 1; turn <= 2; turn++)
        {
            foreach (var (cell, colour) in (ReadOnlySpan<(int, int)>)[(0, 1), (1, 1), (2, 2), (3, 3), (10, 1)])
            {
                test.Board.RemoveBlock(cell, isCheckMission: false);
                test.Board.CreateBlock(
                    cell,
                    cell == 1 ? EBlockType.ADD_TURN : EBlockType.NORMAL,
                    (ECharacterType)colour,
                    4
                );
            }
            var had = GameInfo.INDEX_REMAIN_TURN;
            test.Swap("2,1>2,0", EGameFlow.FLOW_COMPLETE);
            Assert.Equal(had - 1 + 4, GameInfo.INDEX_REMAIN_TURN);
            Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING, 10));
        }
    }

    [Theory] // a match, and the stripes, circles, random blocks and space ships that the result then says were made
    [InlineData("1 1 2 1 . / . . 1 . .", "2,1>2,0", "1 0 0 0")]
    [InlineData("1 . / 2 1 / 1 . / 1 .", "0,1>1,1", "1 0 0 0")]
    [InlineData(". 1 . / . 1 . / 1 2 1 / . 1 .", "1,2>1,3", "0 1 0 0")]
    [InlineData("1 1 2 1 1 / . . 1 . .", "2,1>2,0", "0 0 1 0")]
    [InlineData("s1 s1 . s1 .", "2,0>3,0", "0 0 0 1")]
    [InlineData("1 1 2 1 . / . . . . .", "2,0>3,0", "0 0 0 0")]
    public void The_result_counts_the_specials_that_matches_have_made(string board, string move, string made)
    {
        using var test = new TestBoard(board);
        test.Swap(move);
        var result = test.Engine.MakeGameResult(forceSuccess: false);
        GameResult.EKey[] keys =
        [
            GameResult.EKey.StraightBlivCount,
            GameResult.EKey.CircleBlivCount,
            GameResult.EKey.RandomBlivCount,
            GameResult.EKey.SpaceShipCount,
        ];
        Assert.Equal(made, string.Join(' ', keys.Select(key => result.Get(key, -1))));
    }

    [Fact]
    public void A_space_ship_that_a_match_has_grown_counts_as_made()
    {
        using var test = new TestBoard("s1 s1 . s1 .");
        Assert.Equal("_ _ s2 . .", test.Swap("2,0>3,0"));
        Assert.Equal(1, test.Engine.GetSpecialBlockMadeCount(EBlockType.MATCHABLE_SPACESHIP));
    }
}
