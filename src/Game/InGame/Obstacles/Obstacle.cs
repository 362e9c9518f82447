namespace Zemvora2;

/// <summary>The view of one obstacle.</summary>
public abstract class Obstacle : TileObject
{
    public virtual EObstacleAttributeType AttributeType => EObstacleAttributeType.Default;

    public new ObstacleData? Data { get => base.Data as ObstacleData; set => base.Data = value; }
    public new EObstacleType Type { get => (EObstacleType)base.Type; set => base.Type = (int)value; }
    public bool HasAttribute(EObstacleAttributeType mask) => (AttributeType & mask) == mask;
}
