/*
 * Maps a turn's step to the kind that acts in it, by matching enum names. The tables are filled
 * once, and GameEngine reads them to start a layer's flow.
 */
using Zemvora2.InGame.Layer;

namespace Zemvora2;

/// <summary>Whose turn a step is: the step bears the name of its kind.</summary>
public static class FlowSteps
{
    static readonly Dictionary<EGameFlow, EObstacleType> _obstacles = KindsBehind<EObstacleType>("FLOW_");
    static readonly Dictionary<EGameFlow, EBoardType> _boards = KindsBehind<EBoardType>("FLOW_BOARD_");
    static readonly Dictionary<EGameFlow, EOthersType> _others = KindsBehind<EOthersType>("FLOW_OTHER_");

    /// <summary>
    /// A step without an obstacle gives the enum's zero value, not an error.
    /// </summary>
    public static EObstacleType ObstacleOf(EGameFlow step) => _obstacles.GetValueOrDefault(step);

    public static EBoardType BoardOf(EGameFlow step) => _boards.GetValueOrDefault(step);

    public static EOthersType OtherOf(EGameFlow step) => _others.GetValueOrDefault(step);

    /// <summary>
    /// FLOW_BOARD_WATERWAY without FLOW_BOARD_ gives EBoardType.WATERWAY. Names that don't parse
    /// are skipped, so renaming one side silently drops the pair.
    /// </summary>
    static Dictionary<EGameFlow, T> KindsBehind<T>(string front)
        where T : struct, Enum
    {
        Dictionary<EGameFlow, T> kinds = [];
        foreach (var step in Enum.GetValues<EGameFlow>())
            if (
                step.ToString() is var name
                && name.StartsWith(front, StringComparison.Ordinal)
                && Enum.TryParse<T>(name[front.Length..], out var kind)
            )
                kinds[step] = kind;
        return kinds;
    }
}
