/*
 * Moves what lies on water ways one place along, and what reaches the end comes out again at the
 * start. RunFlow reads the ways into gateDataList, puts hidden copies into directionObjects and
 * starts Co_Running, which takes the ways by priority. In Co_Move the thing before an entrance
 * jumps to the exit and slides out while its copy slides into the entrance, so it seems to pass
 * through. Creating gates put a new thing in its place first. The copies must therefore exist
 * before the move, and are cleared away after it.
 */
using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Moves everything on water ways from gate to gate. Some gates bring new things in place of those that leave.</summary>
public partial class WaterwayGateHandler : UnhurtHandler
{
    /// <summary>
    /// Filled by RunFlow as gates without a known way turn up, and kept for later turns.
    /// </summary>
    readonly List<GateData> gateDataList = [];

    /// <summary>By entrance: hidden copies of what is about to go in there. They slide in while the things themselves come out.</summary>
    readonly Dictionary<int, List<TileObject>> directionObjects = [];

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow()
    {
        foreach (var end in GetObstacleList())
        {
            var data = (WaterwayGateData)end.Data!;
            if (!gateDataList.Exists(gate => gate.IsGate(end.Index)))
                AddGates(data);
            foreach (var gate in gateDataList.Where(gate => gate.IsGate(end.Index)))
            {
                // If the gates of a way differ in priority, the one that comes later in the
                // obstacle list decides.
                gate.priority = data.priority;
                SetGateData(gate, data.IsCreating, end.Index);
            }
        }
        StartCoroutineFlow();
    }

    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    /// <summary>Reads the ways that end at a gate: it tells them itself, or its partner does.</summary>
    void AddGates(WaterwayGateData end)
    {
        var owner = end.path is { Count: > 0 } ? end : GetObstacleData(end.pair) as WaterwayGateData;
        foreach (var text in owner?.path ?? [])
        {
            var path = StageText.OnBoard(StageText.Ints(text));
            // The last cell is looked up only if the path has one; an empty path is turned down
            // before that.
            if (path.Count == 0 || GetObstacle(path[^1]) is { } last && GateData.IsWarpIn(last))
            {
                KzmDebug.LogError($"The way {text} ends in a warp, or is none");
                continue;
            }
            // Both gates of a pair may tell the same way. Listed twice, it would move its things
            // twice in a turn.
            if (gateDataList.Exists(known => known.path.SequenceEqual(path)))
                continue;
            // For the path 3, 4, 5, 6 the exit is 3 and the entrance 6. In a move the thing on 4
            // goes to 5, and the one on 5 comes out of 3 and ends on 4.
            var gate = new GateData
            {
                path = path,
                exitIndex = path[0],
                enteranceIndex = path[^1],
            };
            gate.SetEnterExitValues(GetObstacleList());
            gateDataList.Add(gate);
        }
    }

    // --- the copies --------------------------------------------------------------

    /// <summary>Copies what stands before each entrance of a way. index: the cell of one of its gates.</summary>
    public void SetGateData(GateData gate, bool isCreateType, int index)
    {
        // Co_Running leaves out ways under steam, so their copies would have no move to play in.
        if (Layer.IsUnderSteam(gate.path))
            return;
        foreach (var (entrance, exit) in gate.enterExitValues)
        {
            // RunFlow calls this for each gate of the way. When creating, only the call from the
            // exit of the pair goes on, unless the way includes a warp.
            if (isCreateType && exit != index && !gate.isIncludingWarp)
                continue;
            if (isCreateType)
                gate.type = Type.Create;
            CopyCell(gate.GetDirectionBlockIndex(entrance), entrance);
        }
    }

    void CopyCell(int cell, int entrance)
    {
        // Checked before the copy is made: SetDirectionObject would drop a second one of the same
        // kind, and the block taken from the pool would not go back.
        if (GameEngine.GetBlock(cell) is { } block && !CheckAlreadyExsit(entrance, block))
            SetDirectionObject(entrance, CopyOf(block));
        foreach (var obstacle in Layer.GetObstacle(cell))
            if (!CheckAlreadyExsit(entrance, obstacle))
                SetDirectionObject(entrance, CopyOf(obstacle));
    }

    Block CopyOf(Block block)
    {
        var copy = BlockPool.GetBlockObject(block.Type)!;
        copy.Object.Name = $"Block_direction_{block.Index}";
        copy.SetData(block.Data!.Clone<BlockData>()!);
        copy.Object.SetParent(GameEngine.blockLayer, keepWorld: false);
        // The copy starts on the cell of its block, as AddCopies slides it from there into the
        // entrance.
        copy.Object.Position = new(Coordinate.ToPosition(block.Index), 0);
        copy.isCatchInSlidingObstacle = block.isCatchInSlidingObstacle;
        copy.OnUpdateData();
        copy.DrawItem();
        if (!block.IsActive)
            copy.SetLockWithChangingFace(true);
        if (copy.isCatchInSlidingObstacle || Layer.IsExist(block.Index))
            copy.SetBlockState(EBlockState.CATCH);
        (copy as BlockMatchableObj)?.reduceConValue();
        // Hidden until AddCopies shows it; before the move it would lie over the block it copies.
        copy.Object.SetActive(false);
        return copy;
    }

    /// <summary>It is only a view: no handler acts for it, and no goal counts it.</summary>
    Obstacle CopyOf(Obstacle obstacle)
    {
        var copy = Layer.CreateView(obstacle.Data!)!;
        copy.Object.Name = $"Obstacle_direction_{obstacle.Index}";
        copy.Object.Rotation = obstacle.Object.Rotation;
        if (copy.HasAttribute(EObstacleAttributeType.CanSlidingWithBlock))
            copy.Object.Depth = -1;
        copy.Object.SetActive(false);
        return copy;
    }

    /// <summary>The entrance has a copy of that class and kind.</summary>
    public bool CheckAlreadyExsit(int entrance, TileObject thing) =>
        CopiesAt(entrance).Exists(copy => copy.GetType() == thing.GetType() && copy.Type == thing.Type);

    public void SetDirectionObject(int entrance, TileObject copy)
    {
        if (!CheckAlreadyExsit(entrance, copy))
            CopiesAt(entrance).Add(copy);
    }

    public bool IsDirectionObject(TileObject thing) => directionObjects.Values.Any(copies => copies.Contains(thing));

    /// <summary>
    /// Makes an empty list for an unknown entrance, so callers need no check. For a known one
    /// TryAdd changes nothing, which lets DestroyDirectionObjects run over directionObjects.Keys
    /// while it calls this.
    /// </summary>
    List<TileObject> CopiesAt(int entrance)
    {
        directionObjects.TryAdd(entrance, []);
        return directionObjects[entrance];
    }

    public void DestroyDirectionObjects(IEnumerable<int> entrances)
    {
        foreach (var copies in entrances.Select(CopiesAt))
        {
            foreach (var copy in copies)
                if (copy is Block block)
                    BlockPool.ReturnToPool(block);
                else
                    copy.Object.Destroy();
            // Co_Move clears the entrances of its way and Co_Running clears all of them once more,
            // so a block left in the list would be returned to the pool twice.
            copies.Clear();
        }
    }
}
