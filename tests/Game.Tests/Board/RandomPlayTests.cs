/*
 * Plays offered moves on boards with random holes, crates and cages and checks the board after
 * each turn. A case builds 25 shapes from a generator with a fixed seed and plays up to 20 turns
 * on each, while the moves are picked by the game's own generator. CheckWhole then compares the
 * data of each cell with its object and with the cells that new blocks can reach.
 */
using Engine;
using Zemvora2.InGame;

namespace Zemvora2.Tests;

/// <summary>Many random turns on many shapes; after each the board is whole.</summary>
public sealed class RandomPlayTests
{
    const int Wood = 2,
        Jail = 10;

    [Theory] // cells in a row, how many of a hundred are missing, and how many hold crates or cages
    [InlineData(8, 0, 0)]
    [InlineData(8, 5, 0)]
    [InlineData(8, 15, 0)]
    [InlineData(8, 25, 0)]
    [InlineData(10, 10, 0)]
    [InlineData(8, 0, 20)]
    [InlineData(8, 10, 20)]
    public void The_board_stays_whole(int side, int missing, int obstacles)
    {
        var shapes = new Rand(missing + obstacles);
        for (var shape = 0; shape < 25; shape++)
        {
            var text = string.Join(
                " / ",
                Enumerable
                    .Range(0, side)
                    .Select(_ =>
                        string.Join(
                            ' ',
                            Enumerable.Range(0, side).Select(_ => shapes.Range(0, 100) < missing ? "-" : ".")
                        )
                    )
            );
            // With obstacles at 0 the first test holds for every cell and no code is set;
            // otherwise a second draw chooses between crate and cage.
            var codes = Enumerable
                .Range(0, side * side)
                .Select(_ =>
                    shapes.Range(0, 100) >= obstacles ? 0
                    : shapes.Range(0, 2) == 0 ? Wood
                    : Jail
                )
                .ToList();
            // Both layers come from the same codes, so they agree: a crate's cell gets -1 in the
            // block layer, while a cage keeps 0 like a free cell.
            using var test = new TestBoard(
                text,
                keepsFill: true,
                ("layer_obstacle", string.Join(',', codes)),
                ("layer_block", string.Join(',', codes.Select(static code => code == Wood ? -1 : 0)))
            );
            // A board without a move ends its shape early, which is no failure.
            for (var turn = 0; turn < 20 && test.Board.Hints.Count > 0; turn++)
            {
                var hint = Rand.Game.Pick(test.Board.Hints);
                // Each offered move must be accepted, so this also tests the hints.
                Assert.True(
                    test.Engine.TrySwap(hint.dstIndex, hint.targetIndex),
                    $"turn {turn}: {hint.dstIndex}>{hint.targetIndex}"
                );
                // A cleared stage counts as an end too, even if the engine is still running.
                Assert.True(
                    App.RunUntil(() => !test.Engine.IS_RUNNING || GameEngine.IS_CLEARED, 30),
                    $"turn {turn} does not end: {test}"
                );
                CheckWhole(test, $"turn {turn}: {test}");
            }
        }
    }

    static void CheckWhole(TestBoard test, string where)
    {
        // Worked out anew after each turn, because crates and cages that are gone open the way to
        // more cells.
        var reachable = Play.FedCells.Of(test.Engine);
        for (var cell = 0; cell < test.Side * test.Side; cell++)
        {
            var block = test.Board.blocksData[cell];
            if (!StageDataManager.it.IsStageExist(cell, false))
            {
                Assert.Null(block);
                continue;
            }
            // A gap is allowed only where no new block can get to.
            Assert.True(block is not null || !reachable.Contains(cell), $"{cell} is empty. {where}");
            if (block is null)
                continue;
            // No Fall means that the slide is over, so the position must match the cell exactly.
            Assert.Equal(
                (cell, Coordinate.ToPosition(cell), true),
                (block.Index, block.Object.Position2, block.Fall is null)
            );
        }
        Assert.False(
            test.Board.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL),
            $"A match is left. {where}"
        );
    }
}
