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
        if (CarpetTileRoute is [var first, ..])
            TurnTo(first);
    }

    /// <summary>Its figure lets the carpet out to the right.</summary>
    void TurnTo(int cell)
    {
        var way = Coordinate.ToPosition(cell) - Coordinate.ToPosition(Index);
        dragon_bone_object!.Object.Rotation = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }
}
