namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Only blasts harm it; at a match beside it, it shakes its head.</summary>
public sealed class SpaceCapsuleHandler : ObstacleHandler
{
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (RemoveBlocksInfo.IsSpecialExplode(kind) || around is null or [])
        {
            CheckHit(index, kind);
            return;
        }
        foreach (var neighbour in around)
        {
            if (GetObstacle(neighbour) is not AnimatedObstacle { IsActive: true } capsule)
                continue;
            Play("space_capsule_matching_invalid");
            capsule.PlayOnce("deny");
        }
    }

    protected override void DisplayDestroyEffect(Obstacle capsule) => Play("space_capsule_matching_valid");
}
