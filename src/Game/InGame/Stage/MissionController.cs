using static Zemvora2.EMainGoalType;
using static Zemvora2.ESubGoalType;

namespace Zemvora2;

/// <summary>
/// Turns the stage's goal into what counts, how many must go, and when the stage is won or lost.
/// The counts themselves live in <see cref="GameInfo"/>.
/// </summary>
public sealed class MissionController
{
    public enum EMissionClearType
    {
        None = 0,

        /// <summary>A number of objects must go.</summary>
        Explode = 1,
        Score = 2,

        /// <summary>Objects must reach a goal.</summary>
        Arrive = 3,

        /// <summary>Blocks must leave through their end point.</summary>
        Trigger = 4,

        /// <summary>No object of the kinds may remain.</summary>
        Nothing_Left = 5,
        Etc = 6,
    }

    public enum EMissionState
    {
        None = 0,
        Fail = 1,
        Complete = 2,
        Playing = 3,
    }

    public enum ESubMissionOrder
    {
        None = 0,
        First = 1,
        Second = 2,
        Third = 3,
    }

    const int SubMissions = 3;

    /// <summary>How a goal is met and what counts for it. By count: until that many are gone, or, without a number, until none is left.</summary>
    sealed record Goal(EMissionClearType ClearType, bool ByCount, params Enum[] Targets)
    {
        public Goal(EMissionClearType clearType, params Enum[] targets)
            : this(clearType, false, targets) { }

        public static Goal Count(params Enum[] targets) => new(EMissionClearType.Explode, true, targets);
    }

    static readonly Goal _noGoal = new(EMissionClearType.None);

    static readonly Dictionary<EMainGoalType, Goal> _goals = new()
    {
        [GOAL_SCORE] = new(EMissionClearType.Score),
        [GOAL_ICE] = Goal.Count(EBoardType.ICE_TILE),
        [GOAL_ENERGY] = Goal.Count(EBlockType.TRIGGER_ENERGY),
        [GOAL_WOOD] = Goal.Count(EObstacleType.WOOD),
        [GOAL_WATER] = new(EMissionClearType.Trigger, EBlockType.TRIGGER_WATER),
        [GOAL_MINION] = Goal.Count(
            EObstacleType.ALIEN_MINION,
            EObstacleType.BULL_MINION,
            EObstacleType.CARPENTER_MINION,
            EObstacleType.FROG_MINION,
            EObstacleType.GREEDY_MINION,
            EObstacleType.ICE_MINION,
            EObstacleType.LUPIN_MINION,
            EObstacleType.NINJA_MINION,
            EObstacleType.OCTOPUS_MINION,
            EObstacleType.STONE_MINION,
            EObstacleType.VINE_MINION,
            EObstacleType.WATER_MINION,
            EObstacleType.WEED_MINION
        ),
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

    readonly GameEngine _engine;
    readonly EMainGoalType _mainGoalType;
    readonly EMissionClearType _clearType;
    readonly Enum[] _targetObjectTypeList;

    /// <summary>What each of the three slots counts; none in an unused one.</summary>
    readonly Enum?[] _subTargetObjectTypeList = new Enum?[SubMissions];

    public MissionController(GameEngine engine)
    {
        _engine = engine;
        var info = StageDataManager.it.GetGoalInfo() ?? new GoalPatternInfo { gMainType = (int)GOAL_NONE };
        _mainGoalType = info.MainGoal;
        var goal = _goals.GetValueOrDefault(_mainGoalType, _noGoal);
        _targetObjectTypeList = goal.Targets;
        _clearType = goal.ByCount && info.gGoalCount <= 0 ? EMissionClearType.Nothing_Left : goal.ClearType;
        var slot = 0;
        foreach (var (subGoal, count) in info.SubMissions)
        {
            if (HasSubMissions && count > 0)
                _subTargetObjectTypeList[slot] = _subGoals.GetValueOrDefault(subGoal, EBlockType.EMPTY);
            slot++;
        }
        InitMissionCount(info);
    }

    bool HasSubMissions => GoalPatternInfo.IsSubMission(_mainGoalType);

    void InitMissionCount(GoalPatternInfo info)
    {
        for (var slot = 0; slot < SubMissions; slot++)
            SetSubCount(slot, 0, total: true);
        if (HasSubMissions)
        {
            var slot = 0;
            foreach (var (_, count) in info.SubMissions)
                SetSubCount(slot++, Math.Max(0, count), total: true);
        }
        GameInfo.MAIN_MISSION_REMAIN_COUNT = GameInfo.MAIN_MISSION_TOTAL_COUNT = _clearType switch
        {
            EMissionClearType.Explode or EMissionClearType.Trigger => HasSubMissions
                ? SumOfSubCounts()
                : info.gGoalCount,
            EMissionClearType.Arrive or EMissionClearType.Nothing_Left => GetRemainObjectCount(),
            _ => 0,
        };
    }

    /// <summary>The kinds that count for the main goal.</summary>
    public IReadOnlyList<Enum> Targets => _targetObjectTypeList;

    public EMissionClearType GetMissionClearType() => _clearType;

    public bool IsKingMinionMission() => _mainGoalType == GOAL_KING;

    public bool HasOnlyOneSubMission() => _subTargetObjectTypeList.Count(static kind => kind is not null) == 1;

    /// <summary>Whether the removal of such an object still brings the goal nearer.</summary>
    public bool Wants(Enum kind)
    {
        for (var slot = 0; slot < SubMissions; slot++)
            if (kind.Equals(_subTargetObjectTypeList[slot]) && GetSubCount(slot) > 0)
                return true;
        return _targetObjectTypeList.Contains(kind) && GameInfo.MAIN_MISSION_REMAIN_COUNT > 0;
    }

    public bool Wants(Block block) => Wants(CountedKind(block));

    // --- counting ----------------------------------------------------------

    /// <summary>Counts a removed block when its flight to the goal's icon lands. info: how it went, when that is what counts.</summary>
    public void CheckMissionAndDelayCount(Block? block, ERemoveBlockInfo info)
    {
        if (block is null)
            return;
        if (_mainGoalType == GOAL_BLOCK && !CountsAsBlock(block))
            return;
        if (_mainGoalType == GOAL_STEEL_BLOCK && !InGameTypeHelper.IsSteelBlock(block))
            return;

        var kind = info == ERemoveBlockInfo.NONE ? CountedKind(block) : info;
        var order = HasSubMissions ? Array.FindIndex(_subTargetObjectTypeList, kind.Equals) + 1 : 0;
        if (order == 0 && !_targetObjectTypeList.Contains(kind))
            return;
        if (block is not BlockTriggerable && !Wants(kind))
            return; // the goal is met already
        _engine.gameEffector.DisplayMissionCountingEffect(
            block,
            order,
            landed =>
            {
                if (landed is ESubMissionOrder slot)
                    DecreaseMissionCountByOrder(slot);
                else if (landed is Enum landedKind)
                    DecreaseMissionCount(landedKind);
            }
        );
    }

    static bool CountsAsBlock(Block block) =>
        InGameTypeHelper.IsNormalBlock(block)
        || InGameTypeHelper.IsLightningBliv(block)
        || InGameTypeHelper.IsSpecialBliv(block)
        || InGameTypeHelper.IsMatchableMissionBlock(block)
        || InGameTypeHelper.IsSteelBlock(block);

    static Enum CountedKind(Block block) =>
        block.Type switch
        {
            (>= EBlockType.NORMAL and <= EBlockType.SPECIAL_BLIV_CIRCLE) or EBlockType.STEEL_BLOCK_NORMAL =>
                block.CharacterType,
            EBlockType.PASSIVE_LIGHTNING => ECharacterType.KETRAB, // it comes in place of that colour
            EBlockType.STEEL_BLOCK_STRIPE_V => EBlockType.STEEL_BLOCK_STRIPE_H,
            var type => type,
        };

    public void DecreaseMissionCountByOrder(ESubMissionOrder order)
    {
        if (order is >= ESubMissionOrder.First and <= ESubMissionOrder.Third)
            SetSubCount((int)order - 1, GetSubCount((int)order - 1) - 1);
        GameInfo.MAIN_MISSION_REMAIN_COUNT = SumOfSubCounts();
    }

    /// <summary>Counts one object of the kind that has gone.</summary>
    public void DecreaseMissionCount(Enum kind)
    {
        if (_clearType == EMissionClearType.Nothing_Left && _mainGoalType != GOAL_METEO)
            GameInfo.MAIN_MISSION_REMAIN_COUNT = GetRemainObjectCount();
        else if (HasSubMissions)
        {
            for (var slot = 0; slot < SubMissions; slot++)
                if (kind.Equals(_subTargetObjectTypeList[slot]))
                    SetSubCount(slot, GetSubCount(slot) - 1);
            GameInfo.MAIN_MISSION_REMAIN_COUNT = SumOfSubCounts();
        }
        else if (_targetObjectTypeList.Contains(kind))
            GameInfo.MAIN_MISSION_REMAIN_COUNT = Math.Max(0, GameInfo.MAIN_MISSION_REMAIN_COUNT - 1);
    }

    /// <summary>Looks again at what is left, where that is the goal. A number once asked for stays what it is.</summary>
    public void UpdateMissionCount()
    {
        if (_clearType == EMissionClearType.Nothing_Left)
            GameInfo.MAIN_MISSION_REMAIN_COUNT = GetRemainObjectCount();
    }

    /// <summary>What is left of the goal's objects on the board.</summary>
    public int GetRemainObjectCount() =>
        _mainGoalType == GOAL_BONFIRE
            ? _engine.obstacleLayer.GetNotIgnitedBonfireCount()
            : _targetObjectTypeList.Sum(kind =>
                kind switch
                {
                    EBlockType block => _engine.blockBoard?.GetBlockCount(block) ?? 0,
                    EObstacleType obstacle => _engine.obstacleLayer.GetCount(obstacle),
                    EBoardType tile => _engine.boardLayer.BoardTiles.Count(there => IsLeft(there, tile)),
                    _ => 0,
                }
            );

    /// <summary>Ground under something that nothing destroys does not count.</summary>
    bool IsLeft(Board tile, EBoardType kind) =>
        kind switch
        {
            EBoardType.CARROT => InGame.Handlers.Boards.CarrotHandler.IsCarrot(tile.Type),
            EBoardType.GROUND_TILE => tile.Type == kind
                && _engine.obstacleLayer.IsIncludeAttribute(tile.Index, EObstacleAttributeType.CanNotDestroy)
                    != EAttributeResult.Yes,
            _ => tile.Type == kind,
        };

    static int SumOfSubCounts() =>
        GameInfo.SUB_MISSION_REMAIN_COUNT_1 + GameInfo.SUB_MISSION_REMAIN_COUNT_2 + GameInfo.SUB_MISSION_REMAIN_COUNT_3;

    static int GetSubCount(int slot) =>
        slot switch
        {
            0 => GameInfo.SUB_MISSION_REMAIN_COUNT_1,
            1 => GameInfo.SUB_MISSION_REMAIN_COUNT_2,
            _ => GameInfo.SUB_MISSION_REMAIN_COUNT_3,
        };

    static void SetSubCount(int slot, int count, bool total = false)
    {
        count = Math.Max(0, count);
        switch (slot)
        {
            case 0:
                GameInfo.SUB_MISSION_REMAIN_COUNT_1 = count;
                if (total)
                    GameInfo.SUB_MISSION_TOTAL_COUNT_1 = count;
                break;
            case 1:
                GameInfo.SUB_MISSION_REMAIN_COUNT_2 = count;
                if (total)
                    GameInfo.SUB_MISSION_TOTAL_COUNT_2 = count;
                break;
            case 2:
                GameInfo.SUB_MISSION_REMAIN_COUNT_3 = count;
                if (total)
                    GameInfo.SUB_MISSION_TOTAL_COUNT_3 = count;
                break;
        }
    }

    // --- the outcome -------------------------------------------------------

    public EMissionState CheckMissionState() =>
        IsCompletedMission() ? EMissionState.Complete
        : GameInfo.INDEX_REMAIN_TURN < 1 ? EMissionState.Fail
        : EMissionState.Playing;

    public bool IsCompletedMission() =>
        _clearType switch
        {
            EMissionClearType.None => false,
            EMissionClearType.Score => GameInfo.INDEX_REMAIN_TURN < 1
                && GameInfo.INDEX_SCORE >= StageDataManager.it.GetGoalInfo()?.gScore_Star1,
            _ => GameInfo.MAIN_MISSION_REMAIN_COUNT < 1,
        };
}
