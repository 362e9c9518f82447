using ServerStatics;
using Zemvora2.InGame.Object.Boards;
using static Zemvora2.InGame.Object.Boards.BoardTeleporter;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Two gates of two by two cells exchange everything on them, each turn or every few turns.</summary>
public sealed class TeleporterHandler : BoardHandler
{
    const string Sounds = "ingame";
    const float Tilt = 15;

    int activityTurn,
        activityTurnCount;

    /// <summary>A gate alone has no partner, and three would not know theirs.</summary>
    public override bool IsExist() => boards.Count == 2;

    public override void SetData(Board tile)
    {
        base.SetData(tile);
        if (tile is not BoardTeleporter gate)
            return;
        gate.AnimationCompleteEvent = OnAnimationComplete;
        if (gate.Data?.activity_turn > activityTurn)
            activityTurnCount = activityTurn = gate.Data.activity_turn;
    }

    /// <summary>Counts a turn; true when the gates work in it.</summary>
    public bool IsActivityTurn()
    {
        var isDue = activityTurnCount >= activityTurn;
        activityTurnCount = isDue ? 1 : activityTurnCount + 1;
        return isDue;
    }

    protected override void RunFlow()
    {
        if (!GameEngine.IsItemUsed() && IsActivityTurn())
            StartCoroutineFlow();
        else
            CheckFlowComplete(false);
    }

    /// <summary>The cells of a gate; those of both gates correspond.</summary>
    public static int[] GetIndexes(int cell) => Coordinate.SquareFrom(cell, EConfig.Screen.HORIZONTAL);

    protected override IEnumerator Co_Running(object[] args)
    {
        if (boards.Exists(gate => LayerObstacle!.IsUnderSteam(gate.Index)))
            yield break;
        var group = new GroupChainActivity();
        // Swapping the blocks of one gate brings those of the other into their cells as well.
        Open(group, boards[0], boards[1], swapsBlocks: true);
        Open(group, boards[1], boards[0], swapsBlocks: false);
        yield return group.Co_Play();
    }

    void Open(GroupChainActivity group, Board gate, Board partner, bool swapsBlocks)
    {
        SoundManager.Instance.Play("teleporter_gate", Sounds);
        ((BoardTeleporter)gate).State = StateType.GateOpen;
        foreach (var (place, (cell, target)) in GetIndexes(gate.Index).Zip(GetIndexes(partner.Index)).Index())
        {
            if (!GameEngine.CanCarry(cell) || !GameEngine.CanCarry(target))
                continue;
            var block = GameEngine.GetBlock(cell);
            group.AddActor(block, GetDirectionActivity(block, cell, place, gate.Index, target, swapsBlocks));
            foreach (var obstacle in GameEngine.GetObstacle(cell))
                group.AddActor(
                    obstacle,
                    GetDirectionActivity(obstacle, cell, place, gate.Index, target, isSwap: false)
                );
        }
    }

    /// <summary>The thing swells, sinks into its gate and comes up out of the other. place: which of the gate's four cells it stands on.</summary>
    public BaseActivity?[] GetDirectionActivity(
        TileObject? item,
        int cell,
        int place,
        int gate,
        int target,
        bool isSwap
    )
    {
        BaseActivity? change = item switch
        {
            null => new ChangeDataActivity(LayerBlock!, cell, target),
            Obstacle => new ChangeDataActivity(LayerObstacle!, target),
            _ when isSwap => new ChangeDataActivity(LayerBlock!, target, ChangeDataActivity.EChangeDataType.Block_Swap),
            _ => null,
        };
        if (item is null || item is Obstacle held && held.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
            return [change];

        var seconds = 1 / Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.teleporter_teleport);
        var middle = Coordinate.ToPosition(gate) + Coordinate.ToMiddleOfSquare;
        return
        [
            new MultiTweenerActivity(
                new ScaleActivity(new(0.1f), 0.7f * seconds, isFromCurrent: true),
                new RotateActivity(int.IsOddInteger(place) ? -Tilt : Tilt, 0.7f * seconds, isFromCurrent: true)
            ),
            new MultiTweenerActivity(
                new PositionMoveActivity(middle, 0.2f * seconds),
                new ScaleActivity(Vector2.Zero, 0.2f * seconds, isFromCurrent: false)
            ),
            // A lazer or a turtle keeps its direction.
            new RotateActivity(item.Object.Rotation, 0, isFromCurrent: false),
            new FromIndexMoveActivity(target, 0),
            new ScaleActivity(new(1.2f), 0.3f * seconds, isFromCurrent: false),
            new ScaleActivity(Vector2.One, 0.1f * seconds, isFromCurrent: false),
            change,
        ];
    }

    /// <summary>A gate opens and closes by itself; the turn does not wait for it.</summary>
    public static void OnAnimationComplete(BoardTeleporter gate)
    {
        switch (gate.State)
        {
            case StateType.GateOpen:
                SoundManager.Instance.Play("teleporter_move", Sounds);
                gate.State = StateType.EnterHole;
                break;
            case StateType.EnterHole:
                SoundManager.Instance.Play("teleporter_gate", Sounds);
                gate.State = StateType.GateClose;
                break;
            case StateType.GateClose:
                gate.State = StateType.Idle;
                break;
        }
    }
}
