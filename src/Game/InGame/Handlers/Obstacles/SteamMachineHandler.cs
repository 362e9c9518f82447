using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A machine keeps cells under steam from the start. After three hits it bursts, and steam that no other machine keeps goes with it.</summary>
public sealed class SteamMachineHandler : ObstacleHandler
{
    static IEnumerable<int> SteamOf(Obstacle machine) => ((SteamMachineData)machine.Data!).SteamIndexList;

    static bool IsBroken(Obstacle machine) => machine.HpValue == 0;

    // --- steam -----------------------------------------------------------------

    public override void ActionBeforeGameStart()
    {
        foreach (var machine in GetObstacleList())
        {
            Play("steam_machine_make");
            ((AnimatedObstacle)machine).PlayOnce("make_start");
            foreach (var cell in SteamOf(machine))
            {
                if (Layer.IsUnderSteam(cell) || !GameEngine.StageData.IsStageExist(cell, false))
                    continue;
                Lock(cell, true);
                (
                    Layer.CreateObstacleHasData(
                        ObstacleData.CreateObstacleData(EObstacleType.STEAM, cell, 1),
                        isAddList: true
                    ) as ObstacleSteam
                )?.ComeFrom(machine.Object.Position2);
            }
        }
    }

    /// <summary>Nothing on the cell takes part in play while it is locked.</summary>
    void Lock(int cell, bool isLocked)
    {
        var others = Layer.GetObstacle(cell);
        foreach (var obstacle in others)
            if (obstacle.Type != EObstacleType.GLASS_BOX)
                obstacle.SetLock(isLocked);
        if (
            GameEngine.GetBlock(cell) is not { } block
            || others.Exists(static other => InGameTypeHelper.IsLockableObstacle(other.Data!))
        )
            return;
        block.SetLock(isLocked);
        block.SetBlockState(isLocked || others.Count > 0 ? EBlockState.CATCH : EBlockState.NORMAL);
    }

    // --- hits ------------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(index, around, kind);

    public override void CheckHit(Obstacle machine, ERemoveBlockInfo kind)
    {
        if (IsBroken(machine))
            return;
        var label = ObstacleSteamMachine.StateOf(machine.HpValue) + "_hit";
        machine.Data!.Hit(GetDamageByRbi(kind));
        ((AnimatedObstacle)machine).PlayOnce(label);
        Play("steam_machine_hit");
    }

    public override bool CheckFlowToStart() => GetObstacleList().Any(IsBroken);

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args) =>
        Co_Together(GetObstacleList().Where(IsBroken).ToArray().Select(Co_Burst));

    IEnumerator Co_Burst(Obstacle machine)
    {
        Play("steam_machine_remove");
        yield return machine.PlayToEnd("explode");
        var cells = SteamOf(machine);
        Layer.RemoveObstacle(machine, isDestroyView: true, isCheckMission: true);
        foreach (var cell in cells.Except(GetObstacleList().SelectMany(SteamOf)))
        {
            if (Layer.GetObstacle(EObstacleType.STEAM, cell) is not { } steam)
                continue;
            Layer.RemoveObstacle(steam, isDestroyView: true, isCheckMission: true);
            Lock(cell, false);
        }
    }
}
