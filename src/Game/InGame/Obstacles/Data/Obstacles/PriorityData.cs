namespace Zemvora2.InGame.Data.Obstacles;

/// <summary>One row of the list in which a minion looks for its target. The type is of a block or of an obstacle.</summary>
public sealed record PriorityData(PriorityData.EObjectType objectType, int type, int hp, int priority)
{
    public enum EObjectType
    {
        NONE = 0,
        BLOCK = 1,
        OBSTACLE = 2,
    }

    public static PriorityData EmptyCell { get; } = new(EObjectType.NONE, 0, 0, 0);

    public static PriorityData Of(EBlockType block, int priority) => new(EObjectType.BLOCK, (int)block, 0, priority);

    public static PriorityData Of(EObstacleType obstacle, int hp, int priority) =>
        new(EObjectType.OBSTACLE, (int)obstacle, hp, priority);
}
