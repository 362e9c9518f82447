/*
 * Moves what lies on closed rings of cells one place along, ring after ring. The rings come in as
 * the first start argument, pass from Params through RunFlow to Co_Running, and are played by
 * Co_SlidingBlockWaterway. Objects glide first; the board's blocks are shifted by the group's
 * completion callback. A derived kind can change the sound through PlayMoveSound.
 */
using Zemvora2.InGame.Data.Board;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Rings of water carry everything on them one cell on in each turn. It is started with the cells of all rings.</summary>
public class WaterwayHandler : BoardHandler
{
    const float MOVE_DURATION = 0.4f;

    /// <summary>Carried blocks pass before those that rest.</summary>
    const float CarriedDepth = -0.5f;

    public override bool IsExist() => boards.Count > 0;

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    /// <summary>Lets the tiles ripple that the stage wants to.</summary>
    public void CreateWaterFlowEffect()
    {
        foreach (var tile in boards)
            if (tile.Data is WaterwayBoardData { effect_OnOff_Option: true } water)
                GameEngine.gameEffector.DisplayWaterWayEffect(water, Layer.Object);
    }

    protected override void RunFlow() => StartCoroutineFlow(Params ?? []);

    protected override IEnumerator Co_Running(object[] args)
    {
        // Without a list of rings nothing moves, and the run still completes normally.
        if (args is [List<List<int>> paths, ..])
            yield return Co_SlidingBlockWaterway(paths);
    }

    IEnumerator Co_SlidingBlockWaterway(List<List<int>> paths)
    {
        InGameDataManager.it.ClearBlockMovingDuration();
        var group = new GroupChainActivity();
        // Steam on a path stops that whole ring, while the others still move.
        foreach (var path in paths.Where(path => !LayerObstacle!.IsUnderSteam(path)))
        {
            // Cells that can't carry are left out and jumped over: path 1, 2, 3, 4 with 3 blocked
            // gives 1 to 2, 2 to 4 and 4 to 1.
            var ring = path.FindAll(GameEngine.CanCarry);
            foreach (var (place, cell) in ring.Index())
            {
                // The remainder leads the last cell back to the first.
                var next = ring[(place + 1) % ring.Count];
                GameEngine.GetBlock(cell)?.Object.Depth = CarriedDepth;
                group.AddCell(GameEngine, cell, next, () => [new FromIndexMoveActivity(next, MOVE_DURATION)]);
                group.AddBelt(GameEngine, cell, MOVE_DURATION);
            }
            // Set anew in each pass because the group is shared; the callback must shift the ring
            // just played.
            group.OnCompleteAllAction = () => GameEngine.ShiftBlocks(ring);
            PlayMoveSound();
            yield return group.Co_Play();
        }
    }

    /// <summary>
    /// Called by CheckFlowComplete just before the next step is handed back, so goals are checked
    /// with the blocks in their new cells.
    /// </summary>
    protected override void FlowComleteFunction() => LayerBlock!.CheckAndApplyTriggerGoal();

    protected virtual void PlayMoveSound() =>
        SoundManager.Instance.Play(RandomHelper.Half() ? "water_way_move1" : "water_way_move2", "ingame");
}
