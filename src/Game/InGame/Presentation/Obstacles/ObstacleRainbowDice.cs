using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleRainbowDice : AnimatedObstacle
{
    const string LastFloor = "destroy_1";

    protected override string IdleLabel => $"idle_{HpValue}";

    public override void Refresh(ObstacleData data) =>
        GotoAndPlayAtBone(((RainbowDiceData)data).currType.ToString().ToLowerInvariant(), "head");

    public override void Destroy() => GotoAndPlay(LastFloor, base.Destroy);
}
