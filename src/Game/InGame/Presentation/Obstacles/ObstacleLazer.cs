namespace Zemvora2;

/// <summary>It holds its charge itself.</summary>
public sealed class ObstacleLazer : AnimatedObstacle
{
    public EDir Direction => ((LazerData)Data!).GetConvertedDirection();

    /// <summary>Its charge, and the one that it had when it last fired.</summary>
    public int step { get; private set; }
    public int step_temp { get; private set; }

    protected override string IdleLabel => step < LazerData.MAX ? $"idle_{step}" : "wait";

    /// <summary>The figure points down.</summary>
    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Rotation = Direction switch
        {
            EDir.UP => 180,
            EDir.RIGHT => 90,
            EDir.LEFT => 270,
            _ => 0,
        };
    }

    /// <summary>Adds a charge; a full lazer shows its last one again.</summary>
    public override void Refresh(ObstacleData data)
    {
        step = Math.Min(step + 1, LazerData.MAX);
        PlayOnce($"charging_{step - 1}");
        ObstacleHandler.Play("lazer_charging");
    }

    public void Explode()
    {
        (step_temp, step) = (step, LazerData.NONE);
        ObstacleHandler.Play("lazer_fire");
        PlayOnce("fire");
    }
}
