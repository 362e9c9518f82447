using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Moves everything on water ways from gate to gate. Some gates bring new things in place of those that leave.</summary>
public class WaterwayGateHandler : UnhurtHandler
{
    const double MOVE_DURATION = 0.4;

    List<GateData>? _gateDataList;

    /// <summary>Each way is told by the gate where it begins.</summary>
    List<GateData> Gates =>
        _gateDataList ??= [.. GetObstacleList().SelectMany(Ways).OrderBy(static gate => gate.priority)];

    IEnumerable<GateData> Ways(Obstacle gate)
    {
        var warpIns = GetObstacleList()
            .Where(static other => other.Data is WarpConveyorGateData { position_type: WaterwayGateData.END_POSITION })
            .Select(static other => other.Index)
            .ToHashSet();
        var data = (WaterwayGateData)gate.Data!;
        foreach (var text in data.path)
        {
            var path = StageText.Cells(text);
            if (path.Count > 0 && !warpIns.Contains(path[^1]))
                yield return new(path, warpIns, data.priority);
            else
                KzmDebug.LogError($"The way {text} ends in a warp, or is none");
        }
    }

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    protected virtual void PlayMoveSound() =>
        SoundManager.Instance.Play(RandomHelper.Half() ? "water_way_move1" : "water_way_move2", "ingame");

    protected override IEnumerator Co_Running(object[] args)
    {
        PlayMoveSound();
        foreach (var gate in GetObstacleList())
            (gate as ObstacleWarpConveyorGate)?.PlayWarpMotion();
        foreach (var gate in Gates)
        {
            if (gate.path.Exists(Layer.IsUnderSteam))
                continue;
            var move = new BoardMove(GameEngine);
            foreach (var step in gate.Steps)
                Move(move, step);
            yield return move.Run();
        }
        GameEngine.UpdateMissionCount();
    }

    void Move(BoardMove move, GateData.Step step)
    {
        if (step.Entrance < 0)
            move.Send(step.From, step.To, BoardMove.Glide(step.To, MOVE_DURATION));
        else if (GetObstacle(step.Exit)?.Data is not WaterwayGateData { IsCreating: true } creator)
            move.Send(
                step.From,
                step.To,
                item =>
                    Tween
                        .Sequence(item)
                        .Append(GoTo(item, step.Entrance))
                        .Call(() => item.Position2 = Coordinate.ToPosition(step.Exit))
                        .Append(GoTo(item, step.To))
            );
        else
        {
            CountLeaving(step.From);
            move.Send(step.From, -1, item => GoTo(item, step.Entrance));
            if (
                GameEngine.objectCreationHelper!.CreateObject(creator.GetBlockCreateInfo(), step.To, addToList: false)
                is not { } made
            )
                return;
            made.Object.Position2 = Coordinate.ToPosition(step.Exit);
            move.Send(made, step.To, BoardMove.Glide(step.To, MOVE_DURATION));
        }
    }

    static Tween GoTo(SceneObject item, int cell) =>
        item.MoveTo(Coordinate.ToPosition(cell), MOVE_DURATION / 2).Ease(Eases.Linear);

    /// <summary>What leaves for good counts for the goals, except crates.</summary>
    void CountLeaving(int cell)
    {
        if (GameEngine.GetBlock(cell) is { } block)
            GameEngine.ResetMissionMustBeCounted(block);
        foreach (var obstacle in Layer.GetObstacle(cell) ?? [])
            if (obstacle.Type != EObstacleType.WOOD)
                GameEngine.DecreaseMissionCount(obstacle.Type);
    }
}
