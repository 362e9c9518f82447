using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Object.Obstacles;

public sealed class ObstacleCarpetRoller : AnimatedObstacle
{
    /// <summary>The cells of what is still laid out, from the roller on.</summary>
    public List<int> CarpetTileRoute { get; private set; } = [];

    /// <summary>Hits on its carpet that it has not rolled up yet.</summary>
    public int AttackedCount { get; set; }

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        CarpetTileRoute = StageText.Cells(((CarpetRollerData)data).carpetRoute);
    }
}
