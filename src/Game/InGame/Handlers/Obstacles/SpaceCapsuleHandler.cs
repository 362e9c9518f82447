/*
 * A special blast, or a hit that brings no neighbours, goes to the damage check of the struck
 * cell; any other hit only puts the active capsules among the neighbours into Deny. Both reactions
 * are states with an animation, and OnAnimationComplete, hooked up in InitShape, finishes them:
 * Deny goes back to Idle, while Explode has the capsule destroy itself.
 */
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleSpaceCapsule;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Only blasts harm it; at a match beside it, it shakes its head.</summary>
public sealed class SpaceCapsuleHandler : ObstacleHandler
{
    public override void InitShape(Obstacle capsule) =>
        ((ObstacleSpaceCapsule)capsule).AnimationCompleteEvent = OnAnimationComplete;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        // With a blast, the cells in around are not passed on, so only the struck cell is checked.
        if (RemoveBlocksInfo.IsSpecialExplode(kind) || around is null or [])
        {
            CheckHit(index, kind);
            return;
        }
        foreach (var neighbour in around)
        {
            if (GetActiveObstacle<ObstacleSpaceCapsule>(neighbour) is not { } capsule)
                continue;
            Play("space_capsule_matching_invalid");
            capsule.State = StateType.Deny;
        }
    }

    protected override void DisplayDestroyEffect(Obstacle capsule)
    {
        ((ObstacleSpaceCapsule)capsule).State = StateType.Explode;
        Play("space_capsule_matching_valid");
    }

    /// <summary>The view stays to play its end.</summary>
    public override void Destroy(Obstacle capsule, bool isDestroyView = true) =>
        base.Destroy(capsule, isDestroyView: false);

    public static void OnAnimationComplete(ObstacleSpaceCapsule capsule)
    {
        if (capsule.State == StateType.Explode)
            capsule.Destroy();
        else if (capsule.State == StateType.Deny)
            capsule.State = StateType.Idle;
    }
}
