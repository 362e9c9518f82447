namespace Zemvora2;

/// <summary>Winces in one way, however strong it is.</summary>
public sealed class ObstacleFrogMinion : ObstacleMinion
{
    public override void DisplayHitAnimation(string hpLabel, Action? onDone) => PlayThenIdle("hit", hpLabel, onDone);
}
