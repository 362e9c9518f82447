using ServerStatics;
using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Two gates of two by two cells exchange everything on them, each turn or every few turns.</summary>
public sealed class TeleporterHandler : BoardHandler
{
    const string Sounds = "ingame";

    int _activityTurn,
        _activityTurnCount;

    public override bool IsExist() => boards.Count == 2;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    public override void SetData(Board tile)
    {
        base.SetData(tile);
        _activityTurnCount = _activityTurn = Math.Max(_activityTurn, ((TeleporterBoardData)tile.Data!).activity_turn);
    }

    protected override void RunFlow()
    {
        var isTurn = _activityTurnCount >= _activityTurn;
        _activityTurnCount = isTurn ? 1 : _activityTurnCount + 1;
        if (isTurn && !boards.Exists(tile => GameEngine.obstacleLayer.IsUnderSteam(tile.Index)))
            StartCoroutineFlow();
        else
            CheckFlowComplete(false);
    }

    /// <summary>The cells of a gate; those of both gates correspond.</summary>
    static int[] GetIndexes(int cell) =>
        [cell, cell + 1, cell + EConfig.Screen.HORIZONTAL, cell + EConfig.Screen.HORIZONTAL + 1];

    protected override IEnumerator Co_Running(object[] args)
    {
        SoundManager.Instance.Play("teleporter_gate", Sounds);
        var seconds = 1 / Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.teleporter_teleport);
        var move = new BoardMove(GameEngine);
        foreach (var (gate, other) in new[] { (boards[0], boards[1]), (boards[1], boards[0]) })
        {
            gate.Animation!.Play($"gate_open_{Colour(gate)}");
            var (cells, targets) = (GetIndexes(gate.Index), GetIndexes(other.Index));
            for (var i = 0; i < cells.Length; i++)
            {
                var (target, turn) = (targets[i], i % 2 == 0 ? 15 : -15);
                if (!BoardMove.CanEnter(GameEngine, cells[i]) || !BoardMove.CanEnter(GameEngine, target))
                    continue;
                move.Send(cells[i], target, item => Teleport(item, gate.Index, target, turn, seconds));
            }
        }
        yield return move.Run();
        SoundManager.Instance.Play("teleporter_gate", Sounds);
        foreach (var gate in boards)
            gate.Animation!.Play($"gate_close_{Colour(gate)}");
    }

    static char Colour(Board gate) => gate.Type == EBoardType.TELEPORTER_BLUE ? 'B' : 'P';

    /// <summary>The thing swells, sinks into its gate and comes up out of the other.</summary>
    static Tween Teleport(SceneObject item, int gate, int target, float turn, double seconds)
    {
        var middle =
            Coordinate.ToPosition(gate) + new Vector2(EConfig.TileObject.HALF_WIDTH, -EConfig.TileObject.HALF_HEIGHT);
        return Tween
            .Sequence(item)
            .Append(item.ScaleTo(1.1f, 0.7 * seconds))
            .Join(item.RotateTo(turn, 0.7 * seconds))
            .Append(item.MoveTo(middle, 0.2 * seconds))
            .Join(item.ScaleTo(0, 0.2 * seconds))
            .Call(() =>
            {
                item.Rotation = 0;
                item.Position2 = Coordinate.ToPosition(target);
                SoundManager.Instance.Play("teleporter_move", Sounds);
            })
            .Append(item.ScaleTo(1.2f, 0.3 * seconds))
            .Append(item.ScaleTo(1, 0.1 * seconds));
    }
}
