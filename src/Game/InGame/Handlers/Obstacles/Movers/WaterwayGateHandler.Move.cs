using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

// The move of a turn, way by way, and what a creating gate takes and brings.
partial class WaterwayGateHandler
{
    const float MOVE_DURATION = 0.4f;

    /// <summary>Lists of things to make may name steel blocks as the four kinds that follow the special ones.</summary>
    const EBlockType FirstListedSteel = (EBlockType)1005,
        LastListedSteel = (EBlockType)1008;

    protected virtual void PlayMoveSound() => Play(RandomHelper.Half() ? "water_way_move1" : "water_way_move2");

    public void PlayMoveMotion()
    {
        foreach (var warp in GetObstacleList().OfType<ObstacleWarpConveyorGate>())
            warp.PlayWarpMotion();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        InGameDataManager.it.ClearBlockMovingDuration();
        PlayMoveSound();
        PlayMoveMotion();
        foreach (var gate in gateDataList.OrderBy(static gate => gate.priority))
        {
            if (!Layer.IsUnderSteam(gate.path))
                yield return Co_Move(gate);
        }
        DestroyDirectionObjects(directionObjects.Keys);
        GameEngine.UpdateMissionCount();
    }

    IEnumerator Co_Move(GateData gate)
    {
        var group = new GroupChainActivity();
        foreach (var (place, cell) in gate.path.Index())
        {
            if (gate.IsExit(cell))
                continue;
            if (gate.IsEnterance(cell))
                AddCopies(group, cell);
            else
                AddCell(group, gate, cell, GetNextIndex(gate, place));
        }
        group.OnCompleteAllAction = () => GameEngine.ShiftBlocks(gate.path.FindAll(cell => !gate.IsGate(cell)));
        yield return group.Co_Play();
        DestroyDirectionObjects(gate.path.Where(gate.IsEnterance));
    }

    /// <summary>Where the things of a place on the way go: to the next cell without a gate, from the last to the first.</summary>
    public static int GetNextIndex(GateData gate, int place) =>
        gate.path.Skip(place + 1).FirstOrDefault(cell => !gate.IsGate(cell), gate.path[1]);

    void AddCopies(GroupChainActivity group, int entrance)
    {
        foreach (var copy in CopiesAt(entrance))
        {
            copy.Object.SetActive(true);
            group.AddActor(copy, new FromIndexMoveActivity(entrance, MOVE_DURATION));
        }
    }

    void AddCell(GroupChainActivity group, GateData gate, int cell, int next)
    {
        if (gate.CheckDirectionBlockIndex(cell))
        {
            CreateNewObj(gate, cell);
            var exit = Coordinate.ToPosition(gate.GetExitIndexByDirectionIndex(cell));
            foreach (var thing in GameEngine.MovingOn(cell))
                thing.Object.Position2 = exit;
        }
        if (GameEngine.GetBlock(cell) is not null)
            group.AddBelt(GameEngine, cell, MOVE_DURATION);
        group.AddCell(GameEngine, cell, next, () => [new FromIndexMoveActivity(next, MOVE_DURATION)]);
        Layer
            .GetObstacleData(cell)
            .OfType<LockableObstacleData>()
            .LastOrDefault()
            ?.SetLockedObj(LayerBlock!.blocksData, Layer);
    }

    // --- creating gates ----------------------------------------------------------

    /// <summary>Puts the gate's next thing in the place of what is about to leave from the cell.</summary>
    public void CreateNewObj(GateData gate, int index)
    {
        var maker = GetObstacleData(gate.GetExitIndexByDirectionIndex(index)) as WaterwayGateData;
        var onlyPassesOn = maker is null or WarpConveyorGateData or { activity_type: WaterwayGateData.WARP_ACTIVITY };
        if (gate.type != Type.Create || onlyPassesOn)
            return;
        var thing = GateData.GetBlockCreateInfo(maker!) ?? new(BlockData.CreateNormalRandomData(index));
        DecreaseMissionCount(index);
        // The obstacles go first: a box shows its block again as it goes.
        Layer.RemoveObstacleInIndex(index, isDestroyView: true, isCheckMission: false);
        LayerBlock!.RemoveBlock(index, isCheckMission: false);

        if (thing.block_data is { Kind: >= FirstListedSteel and <= LastListedSteel } steel)
            steel.Kind = EBlockType.STEEL_BLOCK_NORMAL + (steel.Kind - FirstListedSteel);
        if (thing.block_data?.Kind != EBlockType.CREATION_NONE)
            GameEngine.objectCreationHelper!.CreateObject(thing, index, addToList: true);
    }

    /// <summary>A block that leaves for good counts for the goals, and with it what is on its cell, except wood.</summary>
    public void DecreaseMissionCount(int index)
    {
        if (GameEngine.GetBlock(index) is not { } block)
            return;
        GameEngine.ResetMissionMustBeCounted(block);
        foreach (var obstacle in Layer.GetObstacle(index))
            if (obstacle.Type != EObstacleType.WOOD)
                GameEngine.DecreaseMissionCount(obstacle.Type);
    }
}
