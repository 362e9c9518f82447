namespace Zemvora2;

/// <summary>An obstacle over two by two cells, of which its own is the upper left one.</summary>
public abstract class MultiIndexObstacle : AnimatedObstacle
{
    public new MultiIndexObstacleData Data => (MultiIndexObstacleData)base.Data!;

    protected override void Draw(ObstacleData data)
    {
        base.Draw(data);
        Object.Position = new(Object.Position2 + Coordinate.ToMiddleOfSquare, 0);
    }
}
