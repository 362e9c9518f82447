using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Layer;
using static Zemvora2.LocalStageData;

namespace Zemvora2;

/// <summary>
/// Finds the classes of a kind by its name: SPACE_PLANT is shown by ObstacleSpacePlant, SpacePlantHandler acts for it, and
/// its record is a SpacePlantData, or the plain one when there is no such class. Tiles, triggers and others are named alike.
/// </summary>
public static class Kinds
{
    // --- obstacles ---------------------------------------------------------

    public static Type? ViewOf(EObstacleType kind) =>
        ClassOf(kind, static first => GetObjectType(first, "Object.Obstacles", "Obstacle", ""));

    public static Type? HandlerOf(EObstacleType key) =>
        ClassOf(key, static first => GetObjectType(first, "Handlers.Obstacles", "", "Handler"));

    /// <summary>What the board takes for another kind has no record class of its own.</summary>
    public static ObstacleData NewData(EObstacleType kind) =>
        New<ObstacleData>(
            ObstacleLayer.ChangeTypeException(kind) == kind
                ? ClassOf(kind, static first => GetObjectType(first, "Data.Obstacles", "", "Data"))
                : null
        );

    /// <summary>Kinds that stand on the board without a turn of their own.</summary>
    public static bool NeedsNoHandler(EObstacleType key) => key.Has(EObstacleTrait.Still);

    /// <summary>How far before the other obstacles a kind lies; none for most.</summary>
    public static EObstacleDepth? DepthOf(EObstacleType kind) =>
        Enum.TryParse<EObstacleDepth>(kind.ToString(), out var depth) && Enum.IsDefined(depth) ? depth : null;

    static Type? ClassOf(EObstacleType kind, Func<EObstacleType, Type?> find)
    {
        if (kind == EObstacleType.NONE)
            return null;
        var first = ObstacleTraits.FirstLevelOf(kind);
        return find(first) ?? ClassOf(ObstacleTraits.Of(first).Like, find);
    }

    // --- floor, triggers, others ------------------------------------------

    /// <summary>Tiles without a handler only lie there.</summary>
    public static Type? HandlerOf(EBoardType kind) =>
        GetObjectType(Board.GetBoardType(kind), "Handlers.Boards", "", "Handler");

    public static BoardData NewData(EBoardType kind) =>
        New<BoardData>(GetObjectType(Board.GetBoardType(kind), "Data.Board", "", "BoardData"));

    public static Type? HandlerOf(ETriggerType key) => GetObjectType(key, "Handlers.Triggers", "", "Handler");

    public static TriggerData NewData(ETriggerType kind) =>
        New<TriggerData>(GetObjectType(TriggerLayer.ChangeTypeException(kind), "Data.Triggers", "", "TriggerData"));

    public static Type? HandlerOf(EOthersType kind) => GetObjectType(kind, "Handlers.Others", "", "Handler");

    static T New<T>(Type? record)
        where T : class, new() => record is null ? new T() : (T)Activator.CreateInstance(record)!;
}
