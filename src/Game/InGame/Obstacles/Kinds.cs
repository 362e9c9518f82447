using Zemvora2.InGame.Layer;

namespace Zemvora2;

/// <summary>
/// Ties every kind to the classes that act for it, show it and carry its data.
/// They follow from the kind's name: KING_MINION has KingMinionHandler, ObstacleKingMinion and KingMinionData.
/// A new kind therefore needs its value and its classes, and nothing here unless its classes are named otherwise.
/// </summary>
public static class Kinds
{
    static readonly Dictionary<(string Pattern, Enum Kind), Type?> _found = [];

    /// <summary>The kinds whose classes bear another name than their own.</summary>
    static readonly Dictionary<EObstacleType, string> _obstacleNames = new()
    {
        [EObstacleType.WOOD_MAX] = "Wood",
        [EObstacleType.SPIDER_WEB_1] = "SpiderWeb",
        [EObstacleType.SPIDER_WEB_2] = "SpiderWeb",
        [EObstacleType.ICE_1] = "Ice",
        [EObstacleType.ICE_2] = "Ice",
        [EObstacleType.GLASS_BOX_2] = "GlassBox",
        [EObstacleType.GLASS_BOX_3] = "GlassBox",
        [EObstacleType.GIFT_BOX_1] = "GlassBox",
        [EObstacleType.GIFT_BOX_2] = "GlassBox",
        [EObstacleType.GIFT_BOX_3] = "GlassBox",
    };

    // --- obstacles ---------------------------------------------------------

    /// <summary>By handler key; none for kinds that do nothing of their own.</summary>
    public static Type? HandlerOf(EObstacleType key) =>
        Find("Handlers.Obstacles.{0}Handler", key, _obstacleNames.GetValueOrDefault(key));

    public static Type? ViewOf(EObstacleType kind) =>
        kind == EObstacleType.ENERGY_LOCK
            ? ViewOf(EObstacleType.LOCK)
            : Find(
                "Object.Obstacles.Obstacle{0}",
                kind is > EObstacleType.WOOD and < EObstacleType.WOOD_MAX ? EObstacleType.WOOD : kind,
                _obstacleNames.GetValueOrDefault(kind)
            ) ?? (IsMinion(kind) ? typeof(ObstacleMinion) : null);

    /// <summary>The record of the kind: its own class, or the plain one.</summary>
    public static ObstacleData NewData(EObstacleType kind) =>
        New<ObstacleData>(
            Find("Data.Obstacles.{0}Data", kind == EObstacleType.ENERGY_LOCK ? EObstacleType.LOCK : kind)
                ?? (
                    kind switch
                    {
                        EObstacleType.ALIEN_MINION or EObstacleType.NINJA_MINION => typeof(RangeableMinionData),
                        _ when IsMinion(kind) => typeof(MinionData),
                        _ => null,
                    }
                )
        );

    static bool IsMinion(EObstacleType kind) => kind is > EObstacleType.MINION_START and < EObstacleType.MINION_END;

    /// <summary>The levels and looks of one kind share its record class.</summary>
    public static EObstacleType DataKey(EObstacleType kind) =>
        kind switch
        {
            EObstacleType.ICE_2 => EObstacleType.ICE_1,
            >= EObstacleType.GLASS_BOX and <= EObstacleType.GIFT_BOX_3 => EObstacleType.GLASS_BOX,
            _ => kind,
        };

    /// <summary>Under which kind an obstacle's handler is created and found.</summary>
    public static EObstacleType HandlerKey(EObstacleType kind) =>
        kind switch
        {
            >= EObstacleType.WOOD and <= EObstacleType.WOOD_MAX => EObstacleType.WOOD,
            EObstacleType.SPIDER_WEB_2 => EObstacleType.SPIDER_WEB_1,
            EObstacleType.WARP_CONVEYOR_GATE => EObstacleType.CONVEYOR_GATE,
            _ => DataKey(kind),
        };

    /// <summary>Kinds that stand on the board without a turn of their own.</summary>
    public static bool NeedsNoHandler(EObstacleType key) =>
        key is EObstacleType.LOCK_CHAIN or EObstacleType.TURTLE_GOAL;

    public static float? DepthOf(EObstacleType key) =>
        Enum.TryParse<EObstacleDepth>(key.ToString(), out var depth) ? (float)depth : null;

    // --- floor, triggers, others ------------------------------------------

    /// <summary>Levels, colours and sizes of one kind of tile share its handler and its record class.</summary>
    public static EBoardType FamilyOf(EBoardType kind) =>
        kind switch
        {
            >= EBoardType.ICE_TILE and <= EBoardType.ICE_MAX => EBoardType.ICE_TILE,
            EBoardType.TELEPORTER_BLUE or EBoardType.TELEPORTER_RED => EBoardType.TELEPORTER,
            >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX => EBoardType.RAINBOW_TILE,
            >= EBoardType.CARROT_1X2 and <= EBoardType.CARROT_3X2 => EBoardType.CARROT,
            _ => kind,
        };

    public static Type? HandlerOf(EBoardType kind) => Find("Handlers.Boards.{0}Handler", FamilyOf(kind));

    public static BoardData NewData(EBoardType kind) => New<BoardData>(Find("Data.Board.{0}BoardData", FamilyOf(kind)));

    /// <summary>Both ends of a warp have one record class.</summary>
    public static TriggerData NewData(ETriggerType kind) =>
        New<TriggerData>(
            Find(
                "Data.Triggers.{0}TriggerData",
                kind is ETriggerType.WARP_IN or ETriggerType.WARP_OUT ? ETriggerType.WARP : kind
            )
        );

    public static Type? HandlerOf(EOthersType kind) => Find("Handlers.Others.{0}Handler", kind);

    // --- names to classes --------------------------------------------------

    static T New<T>(Type? found)
        where T : class, new() => found is null ? new T() : Activator.CreateInstance(found) as T ?? new T();

    /// <summary>A class of that name in the common namespace goes before one in its family's own.</summary>
    static Type? Find(string pattern, Enum kind, string? name = null)
    {
        if (_found.TryGetValue((pattern, kind), out var found))
            return found;
        var full = string.Format(pattern, name ?? JoinedName(kind));
        var classes = typeof(Kinds).Assembly;
        return _found[(pattern, kind)] =
            classes.GetType($"Zemvora2.{full[(full.LastIndexOf('.') + 1)..]}")
            ?? classes.GetType($"Zemvora2.InGame.{full}");
    }

    /// <summary>KING_MINION becomes KingMinion.</summary>
    public static string JoinedName(Enum kind) =>
        string.Concat(
            kind.ToString()
                .Split('_')
                .Select(static part => part.Length == 0 ? "" : part[..1] + part[1..].ToLowerInvariant())
        );
}
