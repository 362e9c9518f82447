using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Moves everything on water ways from gate to gate. Some gates bring new things in place of those that leave.</summary>
public class WaterwayGateHandler : UnhurtHandler
{
    const float MOVE_DURATION = 0.4f;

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
        foreach (var text in data.path ?? [])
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
            if (!Layer.IsUnderSteam(gate.path))
                yield return Co_Move(gate.Steps);
        }
        GameEngine.UpdateMissionCount();
    }

    IEnumerator Co_Move(List<GateData.Step> steps)
    {
        var group = new GroupChainActivity();
        List<(TileObject? Thing, int To)> arriving = [];
        List<TileObject> leaving = [];
        foreach (var step in steps)
        {
            group.AddBelt(GameEngine, step.From, MOVE_DURATION);
            if (step.Entrance < 0 || GetObstacleData(step.Exit) is not WaterwayGateData { IsCreating: true } creator)
            {
                group.AddCell(GameEngine, step.From, step.To, () => WayOf(step));
                arriving.Add((GameEngine.GetBlock(step.From), step.To));
                continue;
            }

            CountLeaving(step.From);
            leaving.AddRange(Layer.GetObstacle(step.From));
            if (GameEngine.GetBlock(step.From) is { } block)
                leaving.Add(block);
            foreach (var thing in GameEngine.MovingOn(step.From))
                group.AddActor(thing, new FromIndexMoveActivity(step.Entrance, MOVE_DURATION));
            arriving.Add((BringOut(group, creator, step), step.To));
        }
        yield return group.Co_Play();

        leaving.ForEach(Remove);
        foreach (var (thing, to) in arriving)
        {
            GameEngine.SetBlock(to, thing as Block);
            if (thing is Obstacle obstacle)
                Layer.MoveObstacle(obstacle, to);
        }
    }

    /// <summary>Straight to the next cell, or into one gate and out of the other.</summary>
    static BaseActivity[] WayOf(GateData.Step step) =>
        step.Entrance < 0
            ? [new FromIndexMoveActivity(step.To, MOVE_DURATION)]
            :
            [
                new FromIndexMoveActivity(step.Entrance, MOVE_DURATION / 2),
                new FromIndexMoveActivity(step.Exit, 0),
                new FromIndexMoveActivity(step.To, MOVE_DURATION / 2),
            ];

    /// <summary>The gate's next thing comes out of it; the board doesn't hold it yet.</summary>
    TileObject? BringOut(GroupChainActivity group, WaterwayGateData creator, GateData.Step step)
    {
        var made = GameEngine.objectCreationHelper!.CreateObject(
            creator.GetBlockCreateInfo(),
            step.Exit,
            addToList: false
        );
        if (made is not null)
            group.AddActor(made, new FromIndexMoveActivity(step.To, MOVE_DURATION));
        return made;
    }

    void Remove(TileObject thing)
    {
        if (thing is Block block)
            LayerBlock!.RemoveBlock(block, isCheckMission: false);
        else
            Layer.RemoveObstacle((Obstacle)thing, isDestroyView: true, isCheckMission: false);
    }

    /// <summary>What leaves for good counts for the goals, except crates.</summary>
    void CountLeaving(int cell)
    {
        if (GameEngine.GetBlock(cell) is { } block)
            GameEngine.ResetMissionMustBeCounted(block);
        foreach (var obstacle in Layer.GetObstacle(cell))
            if (obstacle.Type != EObstacleType.WOOD)
                GameEngine.DecreaseMissionCount(obstacle.Type);
    }
}
