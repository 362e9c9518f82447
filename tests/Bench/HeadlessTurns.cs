using System.Diagnostics;
using Engine;
using Zemvora2;

namespace Bench;

/// <summary>A plain board of eight by eight cells, played by random moves without a window.</summary>
sealed class HeadlessTurns
{
    const int Cells = 64;

    readonly GameEngine _engine = new SceneObject("GameEngine").Add<GameEngine>();

    public HeadlessTurns()
    {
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
        var (text, stages) = (JsonNode.Object(), JsonNode.Object());
        (text["stages"], stages["stage"]) = (stages, record);
        GeneralDataManager.it.currentWorldMapType = (int)EWorldType.ISLAND;
        var catalogue = StageDataManager.it;
        catalogue.SelectStage(
            catalogue.ParseZemvora2LegacyData(text.ToString(), isCompressed: false, EWorldType.ISLAND)
        );
        Rand.Game.Seed(1);
        _engine.SetGame(new() { PreSceneType = ESceneType.WorldMapScene, WorldType = EWorldType.ISLAND });
        _engine.IS_TOUCHABLE = true;
    }

    /// <summary>Turns that one core plays in a second, and what a frame of them costs and allocates.</summary>
    public (double TurnsPerSecond, double MicrosecondsPerFrame, long BytesPerFrame) Play(int turns)
    {
        var (start, frame, bytes) = (Stopwatch.GetTimestamp(), Time.Frame, GC.GetAllocatedBytesForCurrentThread());
        for (var turn = 0; turn < turns; turn++)
        {
            var move = Rand.Game.Pick(_engine.blockBoard!.Hints);
            if (!_engine.TrySwap(move.dstIndex, move.targetIndex) || !App.RunUntil(() => !_engine.IS_RUNNING, 30))
                throw new InvalidOperationException($"Turn {turn} does not end");
        }
        var (seconds, frames) = (Stopwatch.GetElapsedTime(start).TotalSeconds, Time.Frame - frame);
        return (turns / seconds, seconds * 1e6 / frames, (GC.GetAllocatedBytesForCurrentThread() - bytes) / frames);
    }

    /// <summary>Bytes that a frame allocates while the board waits for the player.</summary>
    public long BytesAtRest()
    {
        App.RunUntil(static () => false, 5); // the hint has come and gone
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
            App.Step();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / 1000;
    }
}
