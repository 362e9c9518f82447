using static Zemvora2.EObstacleAttributeType;

namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>A cloud in one of two shapes.</summary>
public sealed class ObstacleSteam : AnimatedObstacle
{
    const float ShortestFlight = 0.6f,
        LongestFlight = 1.2f;

    readonly int _shape = RandomHelper.Range(1, 3);

    public override EObstacleAttributeType AttributeType => IncludeBlock;
    protected override string IdleLabel => $"play{_shape}";

    /// <summary>It grows on its way from the machine to its cell.</summary>
    public void ComeFrom(Vector2 machine)
    {
        if (App.IsHeadless)
            return;
        var (place, seconds) = (Object.Position2, Rand.Looks.Range(ShortestFlight, LongestFlight));
        Object.Position2 = machine;
        Object.SetScale(0);
        Object.MoveTo(place, seconds);
        Object.ScaleTo(1, seconds);
    }

    public override void Destroy() => GotoAndPlay($"disappear{_shape}", base.Destroy);
}
