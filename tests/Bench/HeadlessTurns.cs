/*
 * Measures how many turns the game's rules get through in a second, with nothing drawn. The
 * constructor describes a stage as JSON, has the catalogue parse and select it, and only then
 * starts the engine on it. TurnsPerSecond swaps a random hint and steps the app until the engine
 * rests, again and again. All runs continue on the same board, and the stage data and Rand.Game
 * are static, so they are shared with whatever else runs in the process.
 */
using System.Diagnostics;
using Engine;
using Zemvora2;

namespace Bench;

/// <summary>A plain board of eight by eight cells, played by random moves without a window.</summary>
sealed class HeadlessTurns
{
    const int Cells = 64,
        Runs = 10,
        TurnsPerRun = 1000;

    readonly GameEngine _engine = new SceneObject("GameEngine").Add<GameEngine>();

    HeadlessTurns()
    {
        // The limit is the largest int, far above the 10,000 turns of all runs together.
        var record = JsonNode.Object();
        foreach (
            var (key, value) in new (string, int)[]
            {
                ("worldType", 1),
                ("index", 1),
                ("boardSize", 8),
                ("blockKind", 5),
                ("limit", int.MaxValue),
            }
        )
            record[key] = value;
        // Each layer is one code repeated for 64 cells and joined by commas, as in "1,1,1". Cells
        // has to remain the square of boardSize.
        foreach (
            var (layer, code) in new[]
            {
                ("layer_block", 0),
                ("layer_block_special", 0),
                ("layer_block_item", 0),
                ("layer_board", 1),
            }
        )
            record[layer] = string.Join(',', Enumerable.Repeat(code, Cells));
        record["goal"] = JsonNode.Object();
        record["goal"]["type"] = (int)EMainGoalType.GOAL_SCORE;
        // Wraps the record as {"stages": {"stage": …}}, the shape in which it goes to the parser
        // as text.
        var (text, stages) = (JsonNode.Object(), JsonNode.Object());
        (text["stages"], stages["stage"]) = (stages, record);
        GeneralDataManager.it.currentWorldMapType = (int)EWorldType.ISLAND;
        var catalogue = StageDataManager.it;
        catalogue.SelectStage(
            catalogue.ParseZemvora2LegacyData(text.ToString(), isCompressed: false, EWorldType.ISLAND)
        );
        // Seeding comes before SetGame, so that random draws from there on start at the same point
        // each time the bench runs.
        Rand.Game.Seed(1);
        _engine.SetGame(new() { PreSceneType = ESceneType.WorldMapScene, WorldType = EWorldType.ISLAND });
        _engine.IS_TOUCHABLE = true;
    }

    /// <summary>The fastest of several runs: the first ones warm the compiler up, and other programs only slow a run down.</summary>
    public static void Measure()
    {
        var board = new HeadlessTurns();
        var best = Enumerable.Range(0, Runs).Max(_ => board.TurnsPerSecond());
        Console.WriteLine("Turns without a window");
        Report.Line("on one core", Math.Round(best), "a second");
    }

    double TurnsPerSecond()
    {
        var start = Stopwatch.GetTimestamp();
        for (var turn = 0; turn < TurnsPerRun; turn++)
        {
            // Only hinted moves are picked, so each try is a swap that the board itself proposed.
            var move = Rand.Game.Pick(_engine.blockBoard!.Hints);
            // A refused swap or a turn that outlasts the limit throws, as counting it would
            // falsify the speed.
            if (!_engine.TrySwap(move.dstIndex, move.targetIndex) || !App.RunUntil(() => !_engine.IS_RUNNING, 30))
                throw new InvalidOperationException($"Turn {turn} does not end");
        }
        // With 1000 turns, half a second gives 2000 a second.
        return TurnsPerRun / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }
}
