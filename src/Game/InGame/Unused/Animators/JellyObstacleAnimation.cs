/*
 * Supplies the jelly's prefixes; both have two words, since the base class reads the hit points
 * after the second underscore.
 */
namespace Zemvora2;

/// <summary>A jelly that shrinks at each hit.</summary>
public sealed class JellyObstacleAnimation : LayeredObstacleAnimation
{
    public enum EAnimation
    {
        Jelly_idle_,
        Jelly_explode_,
    }

    protected override string IdlePrefix => nameof(EAnimation.Jelly_idle_);
    protected override string RemovalPrefix => nameof(EAnimation.Jelly_explode_);
}
