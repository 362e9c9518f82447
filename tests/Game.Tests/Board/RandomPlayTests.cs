using Engine;
using Zemvora2.InGame;

namespace Zemvora2.Tests;

/// <summary>Many random turns on many shapes; after each the board is whole.</summary>
public sealed class RandomPlayTests
{
    const int Side = 8;

    [Theory] // seed, how many of a hundred cells are missing
    [InlineData(1, 0)]
    [InlineData(2, 5)]
    [InlineData(3, 15)]
    [InlineData(4, 25)]
    public void The_board_stays_whole(int seed, int missing)
    {
        var shapes = new Rand(seed);
        for (var shape = 0; shape < 25; shape++)
        {
            var text = string.Join(" / ", Enumerable.Range(0, Side).Select(_ => string.Join(' ', Enumerable.Range(0, Side).Select(_ => shapes.Range(0, 100) < missing ? "-" : "."))));
            using var test = new TestBoard(text, keepsFill: true);
            for (var turn = 0; turn < 20 && test.Board.Hints.Count > 0; turn++)
            {
                var hint = Rand.Game.Pick(test.Board.Hints);
                Assert.True(test.Engine.TrySwap(hint.dstIndex, hint.targetIndex), $"turn {turn}: {hint.dstIndex}>{hint.targetIndex}");
                Assert.True(App.RunUntil(() => !test.Engine.IS_RUNNING || GameEngine.IS_CLEARED, 30), $"turn {turn} does not end: {test}");
                CheckWhole(test, $"turn {turn}: {test}");
            }
        }
    }

    static void CheckWhole(TestBoard test, string where)
    {
        var reachable = new bool[Side * Side];
        for (var cell = 0; cell < reachable.Length; cell++)
        {
            var block = test.Board.blocksData[cell];
            if (!StageDataManager.it.IsStageExist(cell, false)) { Assert.Null(block); continue; }
            reachable[cell] = cell < Side || new[] { EDirection.TOP, EDirection.TL, EDirection.TR }.Any(way => IndexChecker.CalcDirection(cell, way) is >= 0 and var above && reachable[above]);
            Assert.True(block is not null || !reachable[cell], $"{cell} is empty. {where}");
            if (block is null) continue;
            Assert.Equal((cell, Coordinate.ToPosition(cell), true), (block.Index, block.Object.Position2, block.Fall is null));
        }
        Assert.False(test.Board.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL), $"A match is left. {where}");
    }
}
