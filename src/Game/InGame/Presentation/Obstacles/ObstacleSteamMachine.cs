using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleSteamMachine : AnimatedObstacle
{
    protected override string IdleLabel => HpValue == 0 ? "explode_wait" : StateOf(HpValue) + "_idle";

    public static string StateOf(int hp) =>
        hp switch
        {
            1 => "low",
            2 => "medium",
            _ => "high",
        };

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Rotation = ((SteamMachineData)data).Degrees;
    }
}
