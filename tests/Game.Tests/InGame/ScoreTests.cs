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
}
