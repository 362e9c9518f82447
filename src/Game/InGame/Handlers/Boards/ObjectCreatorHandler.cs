/*
 * Advances the turn counter of every hatch that can work and lets those whose counter is below 1
 * replace what is on their cell. The due hatches go through Open, ClearCell and Create in step: a
 * phase starts for all of them only when the animations of the one before have ended.
 * _pendingCount ties this together, raised by Awaited and lowered by the callbacks it returns.
 */
using Zemvora2.InGame.Object.Boards;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Hatches that open every few turns and put the next thing of their list in place of what stood on them.</summary>
public sealed class ObjectCreatorHandler : BoardHandler
{
    const float OBJECT_REMOVE_TIME = 0.15f,
        OBJECT_CREATE_TIME = 0.15f,
        CREATED_OBJECT_INIT_SCALE = 0.5f;

    /// <summary>Animations of the present phase that have not ended.</summary>
    int _pendingCount;

    public override bool IsExist() => boards.Count > 0;

    /// <summary>
    /// While an item is used the run is skipped, so the hatches' counters stand still too, unless
    /// the start is forced.
    /// </summary>
    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    protected override void RunFlow() => StartCoroutineFlow();

    protected override IEnumerator Co_Running(object[] args)
    {
        List<BoardObjectCreator> due = [];
        foreach (var hatch in boards.OfType<BoardObjectCreator>().Where(CanWork))
        {
            // A due hatch is not counted here but in ClearCell, so either way its counter moves
            // once per run.
            if (hatch.ActivityTurn < 1)
                due.Add(hatch);
            else
                hatch.ActivityTurn++;
        }
        if (due.Count > 0)
            yield return Co_ActiveCreator(due);
    }

    /// <summary>
    /// A hatch under a lockable obstacle neither opens nor counts the turn.
    /// </summary>
    bool CanWork(BoardObjectCreator hatch) =>
        hatch.IsActive
        && !GameEngine
            .GetObstacle(hatch.Index)
            .Exists(static obstacle => InGameTypeHelper.IsLockableObstacle(obstacle.Data!));

    IEnumerator Co_ActiveCreator(List<BoardObjectCreator> due)
    {
        Action<BoardObjectCreator>[] phases = [Open, ClearCell, Create];
        foreach (var phase in phases)
        {
            due.ForEach(phase);
            // Two due hatches make four callbacks in ClearCell, and the wait ends when all four
            // have been called. A callback that is never called would hold the turn here.
            yield return Wait.For(() => _pendingCount == 0);
        }
        GameEngine.UpdateMissionCount();
    }

    /// <summary>A callback for which the phase waits.</summary>
    Action Awaited()
    {
        // Raised when the callback is made, before the animation starts, so one that ends at once
        // still balances out.
        _pendingCount++;
        return () => _pendingCount--;
    }

    void Open(BoardObjectCreator hatch) => hatch.PlayObjectCreationAnimation(Awaited());

    void ClearCell(BoardObjectCreator hatch)
    {
        var cell = hatch.Index;
        // Must come before the removal below, while the block can still be read from the cell.
        if (GameEngine.GetBlock(cell) is { Type: EBlockType.BORTEKI })
            GameEngine.DecreaseMissionCount(EBlockType.BORTEKI);
        if (LayerObstacle!.GetObstacle(EObstacleType.OCTOPUS_ARM, cell) is { } arm)
            LayerObstacle.CutOctopusArm(arm, noHitCut: true);
        LayerObstacle.RemoveObstacleWithScaleAnimation(cell, Awaited(), OBJECT_REMOVE_TIME);
        LayerBlock!.RemoveBlockWithScaleAnimation(cell, Awaited(), OBJECT_REMOVE_TIME);
        hatch.ActivityTurn++;
    }

    void Create(BoardObjectCreator hatch)
    {
        // Leaves before Awaited is called, so a hatch with nothing to create holds up nobody.
        if (hatch.ObjectCreationData is not { } next)
            return;
        GameEngine.objectCreationHelper!.CreateObjectWithAnimation(
            next,
            hatch.Index,
            Awaited(),
            CREATED_OBJECT_INIT_SCALE,
            OBJECT_CREATE_TIME,
            addToList: true
        );
    }
}
