using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EObstacleType;

namespace Zemvora2.Tests;

public sealed class MinionTests
{
    const int Place = 43; // the fourth cell of the sixth row
    const string Rows = " / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . . / . . . . . . . .";
    /// <summary>A match in the first row, far from the minion.</summary>
    const string Board = "1 1 2 1 . . . ." + Rows, FarMatch = "2,0>3,0";

    static TestBoard Play(EObstacleType kind, string fields, string board = Board, params (string, JsonNode)[] changes)
    {
        var entry = TestStage.Object(("index", Place), ("type", (int)kind), ("healthPoint", 30));
        foreach (var field in fields.Split(' ', StringSplitOptions.RemoveEmptyEntries)) entry[field.Split('=')[0]] = field.Split('=')[1];
        var test = new TestBoard(board, changes: [("layer_obstacle", TestStage.Layer(0, (Place, (int)kind))), ("obstacles", TestStage.Object(("obstacle", JsonNode.Array([entry])))), .. changes]);
        test.Board.RemoveBlock(Place, isCheckMission: false);
        test.Engine.obstacleLayer.ActionBeforeGameStart();
        return test;
    }

    static string Obstacles(TestBoard test) =>
        string.Join(' ', test.Engine.obstacleLayer.Obstacles.OrderBy(static obstacle => obstacle.Index).Select(static obstacle => $"{obstacle.Index}:{obstacle.Type}"));

    [Theory] // the board after a turn in which nothing was hit
    [InlineData(STONE_MINION, "", "35:STONE 43:STONE_MINION")]
    [InlineData(VINE_MINION, "", "40:VINE 41:VINE 42:VINE 43:VINE_MINION 44:VINE 45:VINE 46:VINE 47:VINE")]
    [InlineData(WATER_MINION, "attackDirection=1", "40:WATER 41:WATER 42:WATER 43:WATER_MINION 44:WATER 45:WATER 46:WATER 47:WATER")]
    [InlineData(ICE_MINION, "", "34:ICE_1 35:ICE_1 36:ICE_1 42:ICE_1 43:ICE_MINION 44:ICE_1 50:ICE_1 51:ICE_1 52:ICE_1")]
    [InlineData(GREEDY_MINION, "", "43:GREEDY_MINION")]
    [InlineData(BULL_MINION, "attackListRange=4,2", "47:BULL_MINION")]
    [InlineData(CARPENTER_MINION, "movingType=1 positions=1002", "43:WOOD 44:CARPENTER_MINION")]
    [InlineData(OCTOPUS_MINION, "attackType=2 attackListRange=44,45", "43:OCTOPUS_MINION 44:OCTOPUS_ARM")]
    [InlineData(ALIEN_MINION, "attackType=2 attackListRange=44", "43:ALIEN_MINION 44:ALIEN_JAIL")]
    public void Minions_attack_when_none_was_hit(EObstacleType kind, string fields, string after)
    {
        using var test = Play(kind, fields);
        test.Swap(FarMatch, until: EGameFlow.FLOW_CHECK_MISSION);
        Assert.Equal(after, Obstacles(test));
    }
}
