/*
 * Turns a stage's goals into frame numbers for two picture sets, one for the bar and one for
 * popups. Main goals are looked up in one table, where IsISLAND chooses between the plain and the
 * space columns. Sub goals need no table: their number is shifted arithmetically, after
 * ChangeSteelBlockSubType has moved colours into the steel range on a steel stage.
 */
using static Zemvora2.EMainGoalType;

namespace Zemvora2;

/// <summary>Which picture stands for a goal: in the bar over the board, and in popups, whose sets have an order of their own.</summary>
public static class GoalIcons
{
    /// <summary>A goal may look different in space.</summary>
    readonly record struct Frames(int Bar, int Popup, int BarInSpace, int PopupInSpace)
    {
        /// <summary>
        /// For goals that look the same in both settings; the space frames repeat the plain ones.
        /// </summary>
        public Frames(int bar, int popup)
            : this(bar, popup, bar, popup) { }
    }

    /// <summary>
    /// Four numbers are needed only where space differs: GOAL_WOOD has bar frame 1 and popup frame
    /// 2, but 2 and 3 in space.
    /// </summary>
    static readonly Dictionary<EMainGoalType, Frames> _frames = new()
    {
        [GOAL_ENERGY] = new(0, 0, 0, 1),
        [GOAL_WOOD] = new(1, 2, 2, 3),
        [GOAL_WATER] = new(0, 4),
        [GOAL_MINION] = new(3, 5),
        [GOAL_KING] = new(4, 6),
        [GOAL_SHEEP] = new(5, 7),
        [GOAL_RAINBOW_TILE] = new(6, 8),
        [GOAL_SPIDER_WEB] = new(7, 9),
        [GOAL_QEP_MANDU] = new(8, 10),
        [GOAL_KIDNAP] = new(9, 11),
        [GOAL_PADDY_FIELD] = new(10, 12),
        [GOAL_METEO] = new(11, 13),
        [GOAL_CARROT] = new(12, 14),
        [GOAL_SPACE_CAPSULE] = new(13, 15),
        [GOAL_MOLE] = new(14, 0),
        [GOAL_SNOW_BALL] = new(15, 16),
        [GOAL_BORTEKI] = new(16, 17),
        [GOAL_BALLOON] = new(17, 18),
        [GOAL_TURTLE] = new(18, 19),
        [GOAL_BILLIARD_BALL] = new(19, 20),
        [GOAL_CARPET] = new(20, 21),
        [GOAL_BONFIRE] = new(21, 22),
        [GOAL_ICE] = new(22, 23),
        [GOAL_INCREASE_ICE] = new(22, 23),
    };

    public static int GetMissionIndex(EMainGoalType goal) =>
        GeneralDataManager.IsISLAND() ? Of(goal).Bar : Of(goal).BarInSpace;

    public static int GetMainMissionIconIndex(EMainGoalType goal) =>
        GeneralDataManager.IsISLAND() ? Of(goal).Popup : Of(goal).PopupInSpace;

    /// <summary>
    /// A goal missing from the table gets the default Frames, so frame 0 everywhere rather than an
    /// exception.
    /// </summary>
    static Frames Of(EMainGoalType goal) => _frames.GetValueOrDefault(goal);

    /// <summary>
    /// Plain goals 1 to 21 take frames 0 to 20 and steel goals 101 to 106 follow at 21 to 26;
    /// anything else shows frame 0.
    /// </summary>
    public static int GetSubMissionIndex(EMainGoalType main, ESubGoalType goal) =>
        (int)ChangeSteelBlockSubType(main, goal) switch
        {
            >= 1 and <= 21 and var plain => plain - 1,
            >= 101 and <= 106 and var steel => steel - 80,
            _ => 0,
        };

    /// <summary>
    /// The popup set has fewer plain frames: 1 to 18 give 0 to 17, the spaceship has 18, and steel
    /// 101 to 106 give 19 to 24.
    /// </summary>
    public static int GetSubMissionIconIndex(EMainGoalType main, ESubGoalType goal) =>
        (int)ChangeSteelBlockSubType(main, goal) switch
        {
            >= 1 and <= 18 and var plain => plain - 1,
            (int)ESubGoalType.SUB_GOAL_SPACESHIP => 18,
            >= 101 and <= 106 and var steel => steel - 82,
            _ => 0,
        };

    /// <summary>On a stage of steel blocks the colours mean blocks of steel.</summary>
    public static ESubGoalType ChangeSteelBlockSubType(EMainGoalType main, ESubGoalType goal) =>
        main == GOAL_STEEL_BLOCK
        && goal is not (ESubGoalType.SUB_GOAL_STEEL_STRIPE or ESubGoalType.SUB_GOAL_STEEL_CIRCLE)
            ? goal + (int)ESubGoalType.SUB_GOAL_STEEL_NORMAL_START
            : goal;
}
