using System.Reflection;
using Zemvora2.InGame.Data.Board;
using Zemvora2.InGame.Layer;

namespace Zemvora2;

/// <summary>
/// Finds the classes of a kind by its name: SPACE_PLANT is shown by ObstacleSpacePlant, SpacePlantHandler acts for it, and
/// its record is a SpacePlantData, or the plain one when there is no such class. Tiles, triggers and others are named alike.
/// </summary>
public static class Kinds
{
    static readonly Assembly _game = typeof(Kinds).Assembly;

    // --- obstacles ---------------------------------------------------------

    public static Type? ViewOf(EObstacleType kind) =>
        ClassOf(kind, static name => Find("Object.Obstacles", $"Obstacle{name}"));

    public static Type? HandlerOf(EObstacleType key) =>
        ClassOf(key, static name => Find("Handlers.Obstacles", $"{name}Handler"));

    /// <summary>What the board takes for another kind has no record class of its own.</summary>
    public static ObstacleData NewData(EObstacleType kind) =>
        New<ObstacleData>(
            ObstacleLayer.ChangeTypeException(kind) == kind
                ? ClassOf(kind, static name => Find("Data.Obstacles", $"{name}Data"))
                : null
        );

    /// <summary>Kinds that stand on the board without a turn of their own.</summary>
    public static bool NeedsNoHandler(EObstacleType key) => key.Has(EObstacleTrait.Still);

    /// <summary>How far before the other obstacles a kind lies; none for most.</summary>
    public static EObstacleDepth? DepthOf(EObstacleType kind) =>
        Enum.TryParse<EObstacleDepth>(kind.ToString(), out var depth) && Enum.IsDefined(depth) ? depth : null;

    static Type? ClassOf(EObstacleType kind, Func<string, Type?> find)
    {
        if (kind == EObstacleType.NONE)
            return null;
        var first = ObstacleTraits.FirstLevelOf(kind);
        return find(NameOf(first)) ?? ClassOf(ObstacleTraits.Of(first).Like, find);
    }

    // --- floor, triggers, others ------------------------------------------

    /// <summary>Tiles without a handler only lie there.</summary>
    public static Type? HandlerOf(EBoardType kind) =>
        Find("Handlers.Boards", $"{NameOf(Board.GetBoardType(kind))}Handler");

    public static BoardData NewData(EBoardType kind) =>
        New<BoardData>(Find("Data.Board", $"{NameOf(Board.GetBoardType(kind))}BoardData"));

    public static Type? HandlerOf(ETriggerType key) => Find("Handlers.Triggers", $"{NameOf(key)}Handler");

    public static TriggerData NewData(ETriggerType kind) =>
        New<TriggerData>(Find("Data.Triggers", $"{NameOf(TriggerLayer.ChangeTypeException(kind))}TriggerData"));

    public static Type? HandlerOf(EOthersType kind) => Find("Handlers.Others", $"{NameOf(kind)}Handler");

    // --- names -------------------------------------------------------------

    /// <summary>ICE_1 becomes Ice: the classes of a kind serve all its strengths.</summary>
    static string NameOf(Enum kind) =>
        string.Concat(
            kind.ToString()
                .Split('_')
                .Where(static word => !char.IsDigit(word[0]))
                .Select(static word => word[..1] + word[1..].ToLowerInvariant())
        );

    static Type? Find(string area, string name)
    {
        var found = _game.GetType($"Zemvora2.{name}") ?? _game.GetType($"Zemvora2.InGame.{area}.{name}");
        return found is { IsAbstract: false } ? found : null;
    }

    static T New<T>(Type? record)
        where T : class, new() => record is null ? new T() : (T)Activator.CreateInstance(record)!;
}
