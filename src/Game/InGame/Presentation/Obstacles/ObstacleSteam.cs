namespace Zemvora2.InGame.Object.Obstacles;

/// <summary>A cloud in one of two shapes.</summary>
public sealed class ObstacleSteam : AnimatedObstacle
{
    const float ShortestFlight = 0.6f,
        LongestFlight = 1.2f;

    readonly int _steamType = Rand.Looks.Range(1, 3);

    protected override string IdleLabel => $"play{_steamType}";

    /// <summary>It grows and thickens on its way from the machine to its cell.</summary>
    public IWait ComeFrom(Vector2 machine)
    {
        var place = Object.Position2;
        var flight = Tween.Run(Object, Rand.Game.Range(ShortestFlight, LongestFlight), ShowPart).Ease(Eases.OutQuad);
        ShowPart(0);
        return Wait.For(() => flight.IsDone || !this.Exists());

        void ShowPart(float part)
        {
            Object.Position2 = Vector2.Lerp(machine, place, part);
            Object.SetScale(part);
            Color = Color.White.WithAlpha(part);
        }
    }

    public override void Destroy() => GotoAndPlay($"disappear{_steamType}", base.Destroy);
}
