/*
 * Turns the goal that a stage asks for into the rule by which it is met and the kinds of objects
 * that count. The constructor hands the stage's GoalPatternInfo to InitMissionGoalInfo, which
 * looks the main goal up in _goals and, for a goal with sub missions, fills the slots from
 * _subGoals. InitMissionCount has to run after it, since it picks the starting counts by the clear
 * type chosen here. A removed object counts only if its kind equals a target in both enum type and
 * value, so the tables must use the kinds that CountedKind and the callers of the counting methods
 * pass.
 */
using static Zemvora2.EMainGoalType;
using static Zemvora2.ESubGoalType;

namespace Zemvora2;

// What each goal of a stage file asks for.
public sealed partial class MissionController
{
    /// <summary>A stage's goal as it is played. A new one asks for nothing and is never met.</summary>
    public sealed class MissionGoalInfo
    {
        /// <summary>
        /// Decides where the starting count comes from, how it goes down and which test
        /// IsCompletedMission applies.
        /// </summary>
        public EMissionClearType clearType { get; init; }
        public EMainGoalType mainGoalType { get; init; }

        /// <summary>The kinds that count for the main goal.</summary>
        public IReadOnlyList<Enum> targetObjectTypeList { get; init; } = [];

        /// <summary>What each of the three slots counts; none in an unused one.</summary>
        public Enum?[] subTargetObjectTypeList { get; } = new Enum?[SubMissions];
    }

    /// <summary>How a goal is met and what counts for it. By count: until that many are gone, or, without a number, until none is left.</summary>
    sealed record Goal(EMissionClearType ClearType, bool ByCount, params Enum[] Targets)
    {
        /// <summary>
        /// ByCount is false here, so the clear type stays as given even when the stage file has no
        /// number.
        /// </summary>
        public Goal(EMissionClearType clearType, params Enum[] targets)
            : this(clearType, false, targets) { }

        /// <summary>
        /// Explode holds only for a number above 0; otherwise InitMissionGoalInfo puts Nothing_Left
        /// in its place.
        /// </summary>
        public static Goal Count(params Enum[] targets) => new(EMissionClearType.Explode, true, targets);
    }

    /// <summary>
    /// Stands in for a main goal that _goals does not list, GOAL_NONE among them. Its clear type
    /// None makes IsCompletedMission answer false, so such a stage can only go on or run out of
    /// turns.
    /// </summary>
    static readonly Goal _noGoal = new(EMissionClearType.None);

    /// <summary>By their names.</summary>
    static readonly Enum[] _minions =
    [
        .. ObstacleTraits
            .Rows.Keys.Where(static kind => kind.Has(EObstacleTrait.Minion))
            .OrderBy(static kind => kind.ToString(), StringComparer.Ordinal),
    ];

    /// <summary>
    /// Must stay below _minions: static fields are set in the order of the text, and GOAL_MINION
    /// would otherwise get null for its targets. Goals without targets, such as GOAL_BLOCK, can
    /// match a removed object only through the sub mission slots.
    /// </summary>
    static readonly Dictionary<EMainGoalType, Goal> _goals = new()
    {
        [GOAL_SCORE] = new(EMissionClearType.Score),
        [GOAL_ICE] = Goal.Count(EBoardType.ICE_TILE),
        [GOAL_ENERGY] = Goal.Count(EBlockType.TRIGGER_ENERGY),
        [GOAL_WOOD] = Goal.Count(EObstacleType.WOOD),
        [GOAL_WATER] = new(EMissionClearType.Trigger, EBlockType.TRIGGER_WATER),
        [GOAL_MINION] = Goal.Count(_minions),
        [GOAL_KING] = new(EMissionClearType.Nothing_Left, EObstacleType.KING_MINION),
        [GOAL_BLOCK] = new(EMissionClearType.Explode),
        [GOAL_STEEL_BLOCK] = new(EMissionClearType.Explode),
        [GOAL_RAINBOW_TILE] = Goal.Count(
            EBoardType.RAINBOW_TIRPO,
            EBoardType.RAINBOW_VANU,
            EBoardType.RAINBOW_SOLPA,
            EBoardType.RAINBOW_KETRAB,
            EBoardType.RAINBOW_UVE,
            EBoardType.RAINBOW_WIXA
        ),
        [GOAL_SPIDER_WEB] = new(EMissionClearType.Nothing_Left, EObstacleType.SPIDER_WEB_1),
        [GOAL_QEP_MANDU] = Goal.Count(EObstacleType.WOOD),
        [GOAL_KIDNAP] = new(EMissionClearType.Explode, EObstacleType.KIDNAP_CAPSULE),
        [GOAL_PADDY_FIELD] = new(EMissionClearType.Nothing_Left, EBoardType.GROUND_TILE),
        [GOAL_METEO] = Goal.Count(EBlockType.METEOLITE),
        [GOAL_CARROT] = new(EMissionClearType.Nothing_Left, EBoardType.CARROT),
        [GOAL_INCREASE_ICE] = new(
            EMissionClearType.Explode,
            EBoardType.INCREASE_ICE_1,
            EBoardType.INCREASE_ICE_2,
            EBoardType.INCREASE_ICE_3
        ),
        [GOAL_SPACE_CAPSULE] = Goal.Count(EObstacleType.SPACE_CAPSULE),
        [GOAL_SNOW_BALL] = new(EMissionClearType.Trigger, EBlockType.TRIGGER_SNOW_BALL),
        [GOAL_BORTEKI] = Goal.Count(EBlockType.BORTEKI),
        [GOAL_BALLOON] = new(EMissionClearType.Explode, EObstacleType.BALLOON_BOX),
        [GOAL_TURTLE] = new(EMissionClearType.Arrive, EObstacleType.TURTLE_GOAL),
        [GOAL_BILLIARD_BALL] = new(EMissionClearType.Explode, EBlockType.BILLIARD_BALL),
        [GOAL_CARPET] = new(EMissionClearType.Nothing_Left, EBoardType.CARPET_TILE),
        [GOAL_BONFIRE] = new(EMissionClearType.Nothing_Left, EObstacleType.BONFIRE),
    };

    /// <summary>
    /// A plain colour and its steel form share one kind, because CountedKind gives the colour for
    /// both; under GOAL_STEEL_BLOCK, CheckMissionAndDelayCount drops other blocks before it looks
    /// at the kind. STEEL_BLOCK_STRIPE_H also covers vertical stripes, which CountedKind turns into
    /// it. The ERemoveBlockInfo kinds match only when the caller passes how the block went.
    /// </summary>
    static readonly Dictionary<ESubGoalType, Enum> _subGoals = new()
    {
        [SUB_GOAL_TIRPO] = ECharacterType.TIRPO,
        [SUB_GOAL_STEEL_TIRPO] = ECharacterType.TIRPO,
        [SUB_GOAL_VANU] = ECharacterType.VANU,
        [SUB_GOAL_STEEL_VANU] = ECharacterType.VANU,
        [SUB_GOAL_SOLPA] = ECharacterType.SOLPA,
        [SUB_GOAL_STEEL_SOLPA] = ECharacterType.SOLPA,
        [SUB_GOAL_KETRAB] = ECharacterType.KETRAB,
        [SUB_GOAL_STEEL_KETRAB] = ECharacterType.KETRAB,
        [SUB_GOAL_UVE] = ECharacterType.UVE,
        [SUB_GOAL_STEEL_UVE] = ECharacterType.UVE,
        [SUB_GOAL_WIXA] = ECharacterType.WIXA,
        [SUB_GOAL_STEEL_WIXA] = ECharacterType.WIXA,
        [SUB_GOAL_RANDOM_SINGLE] = ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM,
        [SUB_GOAL_STRIPE_SINGLE] = ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE,
        [SUB_GOAL_CIRCLE_SINGLE] = ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE,
        [SUB_GOAL_STRIPE_STRIPE] = ERemoveBlockInfo.COMBINE_STRIPE_STRIPE,
        [SUB_GOAL_STRIPE_CIRCLE] = ERemoveBlockInfo.COMBINE_STRIPE_CIRCLE,
        [SUB_GOAL_STRIPE_RANDOM] = ERemoveBlockInfo.COMBINE_STRIPE_RANDOM,
        [SUB_GOAL_CIRCLE_CIRCLE] = ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE,
        [SUB_GOAL_CIRCLE_RANDOM] = ERemoveBlockInfo.COMBINE_CIRCLE_RANDOM,
        [SUB_GOAL_RANDOM_RANDOM] = ERemoveBlockInfo.COMBINE_RANDOM_RANDOM,
        [SUB_GOAL_GEMSTONE] = EBlockType.MATCHABLE_GEMSTONE,
        [SUB_GOAL_STEEL_STRIPE] = EBlockType.STEEL_BLOCK_STRIPE_H,
        [SUB_GOAL_STEEL_CIRCLE] = EBlockType.STEEL_BLOCK_CIRCLE,
        [SUB_GOAL_SPACESHIP] = EBlockType.MATCHABLE_SPACESHIP,
    };

    static MissionGoalInfo InitMissionGoalInfo(GoalPatternInfo info)
    {
        var goal = _goals.GetValueOrDefault(info.MainGoal, _noGoal);
        // With GOAL_WOOD, a number of 12 keeps Explode and the count starts at 12; a number of 0
        // gives Nothing_Left, and the count is then taken from the wood on the board.
        var built = new MissionGoalInfo
        {
            mainGoalType = info.MainGoal,
            clearType = goal.ByCount && info.gGoalCount <= 0 ? EMissionClearType.Nothing_Left : goal.ClearType,
            targetObjectTypeList = goal.Targets,
        };
        if (!GoalPatternInfo.IsSubMission(info.MainGoal))
            return built;
        // An entry keeps its place even when an earlier one is skipped: counts of 5, 0 and 3 fill
        // slots 0 and 2 and leave slot 1 null, in step with the counts that InitMissionCount sets
        // by the same slot numbers. A sub goal missing from _subGoals becomes EMPTY rather than
        // null, so HasOnlyOneSubMission still sees its slot as used.
        foreach (var (slot, (subGoal, count)) in info.SubMissions.Index())
            if (count > 0)
                built.subTargetObjectTypeList[slot] = _subGoals.GetValueOrDefault(subGoal, EBlockType.EMPTY);
        return built;
    }
}
