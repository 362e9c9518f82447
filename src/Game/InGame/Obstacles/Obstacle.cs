namespace Zemvora2;

/// <summary>The view of one obstacle.</summary>
public abstract class Obstacle : TileObject
{
    public virtual EObstacleAttributeType AttributeType => EObstacleAttributeType.Default;

    public new ObstacleData? Data { get => base.Data as ObstacleData; set => base.Data = value; }
    public new EObstacleType Type { get => (EObstacleType)base.Type; set => base.Type = (int)value; }
    public bool HasAttribute(EObstacleAttributeType mask) => (AttributeType & mask) == mask;

    /// <summary>Where a stripe's blast that comes this way goes on instead of passing; none when it passes.</summary>
    public virtual IReadOnlyList<(int Index, EDirection Direction)>? RedirectBlast(EDirection direction) => null;
}
