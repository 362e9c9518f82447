namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Breaks when its block goes, and takes all arms with it that grew after it.</summary>
public sealed class OctopusArmHandler() : MinionChildHandler(EObstacleType.OCTOPUS_MINION)
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (GetActiveObstacle<Obstacle>(index) is not { } arm)
            return;
        Layer.CutOctopusArm(arm, noHitCut: false);
        // An arm that belongs to no octopus is still there.
        CheckHit(arm, kind);
    }

    /// <summary>An arm breaks only once.</summary>
    public override void CheckHit(Obstacle arm, ERemoveBlockInfo kind)
    {
        if (GetObstacleList().Contains(arm))
            base.CheckHit(arm, kind);
    }

    protected override void DisplayDestroyEffect(Obstacle arm) =>
        GameEngine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_OCTOPUS_ARM, "destroy", arm.Index);

    /// <summary>Whatever takes an arm off the board cuts the chain there.</summary>
    public override void RemoveObstacle(Obstacle obstacle)
    {
        base.RemoveObstacle(obstacle);
        Layer.CutOctopusArm(obstacle, noHitCut: true);
    }
}
