using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks when its block goes, and takes all arms with it that grew after it.</summary>
public sealed class OctopusArmHandler : MinionChildHandler
{
    /// <summary>In the order in which they grew.</summary>
    public List<Obstacle> ArmsOf(Obstacle octopus) => [.. GetObstacleList().Where(arm => ParentOf(arm) == octopus)];

    static Obstacle? ParentOf(Obstacle arm) => (arm.Data as OctopusArmData)?.parent;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (GetActiveObstacle<Obstacle>(index) is not { } arm)
            return;
        CheckHit(arm, kind);
        Layer.CutOctopusArm(arm, noHitCut: false);
    }

    public override void CheckHit(Obstacle arm, ERemoveBlockInfo kind)
    {
        Layer.SetMinionHit();
        if (GetObstacleList().Contains(arm))
            Cut(arm);
    }

    public void Cut(Obstacle arm)
    {
        var cell = arm.Index;
        GameEngine.gameEffector.DisplayDragonBoneAnimation("db_octopus_arm", "destroy", cell);
        Destroy(arm);
        GameEngine.GetBlock(cell)?.SetBlockState(EBlockState.NORMAL);
    }

    public override void RemoveObstacle(Obstacle obstacle)
    {
        var chain = ParentOf(obstacle) is { } octopus ? ArmsOf(octopus) : [];
        base.RemoveObstacle(obstacle);
        if (chain.SkipWhile(arm => arm != obstacle).ElementAtOrDefault(1) is { } next)
            Cut(next);
    }
}
