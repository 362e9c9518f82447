/*
 * A hit counts only on the cage's own cell, as the neighbours are ignored. When the cage breaks,
 * its state becomes Disappear and its view is kept for the animation. OnAnimationComplete, hooked
 * up in InitShape, then has the cage destroy itself.
 */
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleSpacePlantJail;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Its block can be matched, which breaks the cage, but not moved.</summary>
public sealed class SpacePlantJailHandler : ObstacleHandler
{
    public override void InitShape(Obstacle jail) =>
        ((ObstacleSpacePlantJail)jail).AnimationCompleteEvent = OnAnimationComplete;

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHit(index, kind);

    protected override void DisplayDestroyEffect(Obstacle jail)
    {
        ((ObstacleSpacePlantJail)jail).State = StateType.Disappear;
        Play("space_plant_jail_removal");
    }

    /// <summary>The view stays to play its end.</summary>
    public override void Destroy(Obstacle jail, bool isDestroyView = true) => base.Destroy(jail, isDestroyView: false);

    public static void OnAnimationComplete(ObstacleSpacePlantJail jail)
    {
        // The end of any other animation leaves the cage standing.
        if (jail.State == StateType.Disappear)
            jail.Destroy();
    }
}
