/*
 * Shows a machine whose labels follow its hit points: 1 is low, 2 medium, anything else high.
 */
namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSteamMachine : AnimatedObstacle
{
    const int HP_EXPLODE = 0,
        HP_LOW = 1,
        HP_MEDIUM = 2;

    protected override string IdleLabel => $"{Level}_idle";

    string Level =>
        HpValue switch
        {
            HP_LOW => "low",
            HP_MEDIUM => "medium",
            _ => "high",
        };

    /// <summary>A broken machine stays as it is.</summary>
    public override void Refresh(ObstacleData data)
    {
        if (data.hp > HP_EXPLODE)
            PlayIdle();
    }

    /// <summary>Before the hit is taken off.</summary>
    public void DisplayHitAnimation()
    {
        // At 1 this hit is the last, so it ends in explode_wait. At 2 it plays medium_hit, then
        // Refresh picks the idle label from the hit points as they are by then.
        if (HpValue == HP_LOW)
            GotoAndPlay("low_hit", () => GotoAndPlay("explode_wait"));
        else
            GotoAndPlay($"{Level}_hit", () => Refresh(Data!));
    }
}
