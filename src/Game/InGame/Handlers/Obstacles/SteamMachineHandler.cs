/*
 * Before play, each machine is entered in _steamIndexSet with its cells, and Co_MakeSteam plays
 * its start and sends a cloud to each. Co_Shut locks a cell when its cloud arrives. Hits lower the
 * machine's hp; at 0 it stays on the board until the flow runs Co_Running, which plays the burst
 * and removes it. RemoveObstacle then drops its entry and clears and unlocks the cells that no
 * other entry names.
 */
using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A machine keeps cells under steam from the start. After three hits it bursts, and steam that no other machine keeps goes with it.</summary>
public sealed class SteamMachineHandler : ObstacleHandler
{
    /// <summary>The cells that each standing machine keeps under steam.</summary>
    readonly Dictionary<Obstacle, List<int>> _steamIndexSet = [];
    /// <summary>
    /// Clouds on their way, from all machines together. With 3 in flight, only the arrival that
    /// brings it to 0 has the moves checked again.
    /// </summary>
    int _flyingCount;

    /// <summary>
    /// Built anew at each read, so the flow can remove machines without changing the list it was
    /// given.
    /// </summary>
    List<Obstacle> Broken => [.. GetObstacleList().Where(static machine => machine.HpValue == 0)];

    public override void InitShape(Obstacle machine) =>
        machine.Object.Rotation = ((SteamMachineData)machine.Data!).Degrees;

    // --- steam -----------------------------------------------------------------

    /// <summary>Play does not wait for the steam.</summary>
    public override void ActionBeforeGameStart()
    {
        foreach (var machine in GetObstacleList())
        {
            _steamIndexSet[machine] = ((SteamMachineData)machine.Data!).SteamIndexList;
            Layer.Run(Co_MakeSteam(machine));
        }
    }

    IEnumerator Co_MakeSteam(Obstacle machine)
    {
        Play("steam_machine_make_ready");
        yield return machine.PlayToEnd("make");
        if (machine.HpValue == 0)
            yield break;
        Play("steam_machine_make");
        yield return machine.PlayToEnd("make_start");
        // Checked after each wait, since the machine may have been broken meanwhile. Once it is
        // removed its entry is gone too, and the lookup below would throw.
        if (machine.HpValue == 0)
            yield break;
        machine.Refresh(machine.Data!);
        foreach (var cell in _steamIndexSet[machine])
            MakeSteamAt(machine.Index, cell);
    }

    /// <summary>Sends a cloud from a machine to a cell that has none yet. It shuts the cell when it arrives.</summary>
    public void MakeSteamAt(int srcIndex, int index)
    {
        // Where two machines name the same cell, the first cloud serves both; each still has the
        // cell in its entry.
        if (Layer.IsUnderSteam(index) || !GameEngine.StageData.IsStageExist(index, false))
            return;
        var record = ObstacleData.CreateObstacleData(EObstacleType.STEAM, index, hp: 1);
        var steam = (ObstacleSteam)Layer.CreateObstacleHasData(record, isAddList: true)!;
        Layer.Run(Co_Shut(index, steam.ComeFrom(Coordinate.ToPosition(srcIndex))));
    }

    IEnumerator Co_Shut(int cell, IWait flight)
    {
        _flyingCount++;
        yield return flight;
        _flyingCount--;
        // The steam may have been removed during the flight. Locking then would leave a shut cell
        // with no steam whose removal could open it.
        if (Layer.IsUnderSteam(cell))
            Lock(cell);
        if (_flyingCount == 0)
            GameEngine.RecheckMoves();
    }

    void Lock(int cell)
    {
        if (GameEngine.GetBlock(cell) is { } block)
        {
            block.SetLock(true);
            block.SetBlockState(EBlockState.CATCH);
        }
        foreach (var obstacle in Layer.GetObstacle(cell))
            if (obstacle.Type is not (EObstacleType.STEAM or EObstacleType.GLASS_BOX))
                obstacle.SetLock(true);
        LayerBoard!.SetLock(cell, true);
    }

    /// <summary>What a box or a chain holds stays locked.</summary>
    void Unlock(int cell)
    {
        LayerBoard!.SetLock(cell, false);
        var others = Layer.GetObstacle(cell);
        // The board's own lock is already off here; a glass box keeps the block and the obstacles
        // locked.
        if (others.Exists(static other => other.Type == EObstacleType.GLASS_BOX))
            return;
        others.ForEach(static other => other.SetLock(false));
        if (GameEngine.GetBlock(cell) is not { } block || others.Exists(static other => other is ObstacleLockChain))
            return;
        block.SetLock(false);
        // Any obstacle still on the cell keeps the block caught; it is NORMAL only when none is
        // left.
        block.SetBlockState(others.Count > 0 ? EBlockState.CATCH : EBlockState.NORMAL);
    }

    public void RemoveSteamWithMachine(Obstacle machine)
    {
        // Taking the entry out first keeps the machine's own cells from counting as kept below. A
        // second call finds no entry and does nothing.
        if (!_steamIndexSet.Remove(machine, out var cells))
            return;
        // If this machine keeps 10, 11 and 12 and another keeps 12 and 13, only 10 and 11 are
        // cleared.
        var keptByOthers = _steamIndexSet.Values.SelectMany(static kept => kept);
        foreach (var cell in cells.Except(keptByOthers).Where(Layer.IsUnderSteam))
        {
            // Must come before Unlock, which would otherwise find the steam among the obstacles on
            // the cell and leave the block caught.
            Layer.RemoveObstacle(cell, EObstacleType.STEAM, withHandler: false);
            Unlock(cell);
        }
    }

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle machine, ERemoveBlockInfo kind)
    {
        if (machine.HpValue == 0)
            return;
        ((ObstacleSteamMachine)machine).DisplayHitAnimation();
        machine.Data!.Hit(GetDamageByRbi(kind));
        Play("steam_machine_hit");
    }

    public override bool CheckFlowToStart() => Broken.Count > 0;

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartFlowForEach(Broken);
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        var machine = (ObstacleSteamMachine)args[0];
        Play("steam_machine_remove");
        yield return machine.PlayLast("explode");
        Layer.RemoveObstacle(machine, isDestroyView: true, isCheckMission: true);
    }

    /// <summary>Its steam goes with it, however it leaves.</summary>
    public override void RemoveObstacle(Obstacle machine)
    {
        base.RemoveObstacle(machine);
        // A machine can be removed with hits left; 0 makes a Co_MakeSteam that is still running
        // stop at its next check.
        machine.Data!.hp = 0;
        RemoveSteamWithMachine(machine);
    }
}
