namespace Zemvora2;

// Obstacles that lead stripes elsewhere.

/// <summary>What goes in comes out of every other hole, in the same direction.</summary>
public sealed class ObstacleWormHole : AnimatedObstacle
{
    public override EObstacleAttributeType AttributeType => EObstacleAttributeType.CanNotDestroy;

    public override IReadOnlyList<(int Index, EDirection Direction)> RedirectBlast(EDirection direction) =>
        [
            .. Object
                .GetInParents<ObstacleLayer>()!
                .GetHandler<WormHoleHandler>()!
                .GetObstacleList()
                .Where(other => other != this && other.IsActive)
                .Select(other => (other.Index, direction)),
        ];

    public override void GuideBlast(bool comesOut) =>
        GotoAndPlay("open", () => GotoAndPlay(comesOut ? "quake_out" : "quake_in", () => PlayOnce("close")));
}
