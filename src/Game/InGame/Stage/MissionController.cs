using static Zemvora2.EMainGoalType;

namespace Zemvora2;

/// <summary>
/// Turns the stage's goal into what counts, how many must go, and when the stage is won or lost.
/// The counts themselves live in <see cref="GameInfo"/>.
/// </summary>
public sealed partial class MissionController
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

    readonly GameEngine _engine;
    MissionGoalInfo _goal;

    public MissionController(GameEngine engine)
    {
        _engine = engine;
        var info = StageDataManager.it.GetGoalInfo() ?? new GoalPatternInfo { gMainType = (int)GOAL_NONE };
        _goal = InitMissionGoalInfo(info);
        InitMissionCount(info);
    }

    bool HasSubMissions => GoalPatternInfo.IsSubMission(_goal.mainGoalType);

    void InitMissionCount(GoalPatternInfo info)
    {
        foreach (var (slot, (_, count)) in info.SubMissions.Index())
            SubCount(slot) = SubTotal(slot) = HasSubMissions ? Math.Max(0, count) : 0;
        GameInfo.MAIN_MISSION_REMAIN_COUNT = GameInfo.MAIN_MISSION_TOTAL_COUNT = _goal.clearType switch
        {
            EMissionClearType.Explode or EMissionClearType.Trigger => HasSubMissions
                ? SumOfSubCounts()
                : info.gGoalCount,
            EMissionClearType.Arrive or EMissionClearType.Nothing_Left => GetRemainObjectCount(),
            _ => 0,
        };
    }

    /// <summary>The kinds that count for the main goal.</summary>
    public IReadOnlyList<Enum> Targets => _goal.targetObjectTypeList;

    /// <summary>Drops the goal: nothing counts any more.</summary>
    public void Clear() => _goal = new();

    public EMainGoalType GetMainGoalType() => _goal.mainGoalType;

    public EMissionClearType GetMissionClearType() => _goal.clearType;

    public bool IsKingMinionMission() => _goal.mainGoalType == GOAL_KING;

    public bool HasOnlyOneSubMission() => _goal.subTargetObjectTypeList.Count(static kind => kind is not null) == 1;

    /// <summary>Whether the removal of such an object still brings the goal nearer.</summary>
    public bool Wants(Enum kind)
    {
        for (var slot = 0; slot < SubMissions; slot++)
            if (kind.Equals(_goal.subTargetObjectTypeList[slot]) && SubCount(slot) > 0)
                return true;
        return _goal.targetObjectTypeList.Contains(kind) && GameInfo.MAIN_MISSION_REMAIN_COUNT > 0;
    }

    public bool Wants(Block block) => Wants(CountedKind(block));

    // --- counting ----------------------------------------------------------

    /// <summary>Counts a removed block when its flight to the goal's icon lands. info: how it went, when that is what counts.</summary>
    public void CheckMissionAndDelayCount(Block? block, ERemoveBlockInfo info)
    {
        if (block is null)
            return;
        if (_goal.mainGoalType == GOAL_BLOCK && !CountsAsBlock(block))
            return;
        if (_goal.mainGoalType == GOAL_STEEL_BLOCK && !InGameTypeHelper.IsSteelBlock(block))
            return;

        var kind = info == ERemoveBlockInfo.NONE ? CountedKind(block) : info;
        var order = HasSubMissions ? Array.FindIndex(_goal.subTargetObjectTypeList, kind.Equals) + 1 : 0;
        if (order == 0 && !_goal.targetObjectTypeList.Contains(kind))
            return;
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

    /// <summary>Counts a stripe or a circle as set off by itself.</summary>
    public void DecreaseMissionCountBySpecialBlock(Block block)
    {
        if (InGameTypeHelper.IsStripeBliv(block.Type))
            CheckMissionAndDelayCount(block, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE);
        else if (block.Type == EBlockType.SPECIAL_BLIV_CIRCLE)
            CheckMissionAndDelayCount(block, ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE);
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
            CountInSlot((int)order - 1);
        GameInfo.MAIN_MISSION_REMAIN_COUNT = SumOfSubCounts();
    }

    /// <summary>Counts one object of the kind that has gone.</summary>
    public void DecreaseMissionCount(Enum kind)
    {
        if (_goal.clearType == EMissionClearType.Nothing_Left && _goal.mainGoalType != GOAL_METEO)
            GameInfo.MAIN_MISSION_REMAIN_COUNT = GetRemainObjectCount();
        else if (HasSubMissions)
        {
            for (var slot = 0; slot < SubMissions; slot++)
                if (kind.Equals(_goal.subTargetObjectTypeList[slot]))
                    CountInSlot(slot);
            GameInfo.MAIN_MISSION_REMAIN_COUNT = SumOfSubCounts();
        }
        else if (_goal.targetObjectTypeList.Contains(kind))
            GameInfo.MAIN_MISSION_REMAIN_COUNT = Math.Max(0, GameInfo.MAIN_MISSION_REMAIN_COUNT - 1);
    }

    /// <summary>Looks again at what is left, where that is the goal. A number once asked for stays what it is.</summary>
    public void UpdateMissionCount()
    {
        if (_goal.clearType == EMissionClearType.Nothing_Left)
            GameInfo.MAIN_MISSION_REMAIN_COUNT = GetRemainObjectCount();
    }

    /// <summary>What is left of the goal's objects on the board.</summary>
    public int GetRemainObjectCount() =>
        _goal.mainGoalType switch
        {
            GOAL_BONFIRE => _engine.obstacleLayer.GetNotIgnitedBonfireCount(),
            // These fall in during play, so the board doesn't tell how many are still asked for.
            GOAL_ENERGY or GOAL_SNOW_BALL when _goal.clearType != EMissionClearType.Nothing_Left =>
                GameInfo.MAIN_MISSION_REMAIN_COUNT,
            _ => _goal.targetObjectTypeList.Sum(CountOnBoard),
        };

    int CountOnBoard(Enum kind) =>
        kind switch
        {
            EBlockType block => _engine.blockBoard?.GetBlockCount(block) ?? 0,
            EObstacleType obstacle => _engine.obstacleLayer.GetCount(obstacle),
            EBoardType tile => _engine.boardLayer.BoardTiles.Count(there => IsLeft(there, tile)),
            _ => 0,
        };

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

    static void CountInSlot(int slot) => SubCount(slot) = Math.Max(0, SubCount(slot) - 1);

    static ref int SubCount(int slot) =>
        ref slot == 0
            ? ref GameInfo.SUB_MISSION_REMAIN_COUNT_1
            : ref slot == 1 ? ref GameInfo.SUB_MISSION_REMAIN_COUNT_2 : ref GameInfo.SUB_MISSION_REMAIN_COUNT_3;

    static ref int SubTotal(int slot) =>
        ref slot == 0
            ? ref GameInfo.SUB_MISSION_TOTAL_COUNT_1
            : ref slot == 1 ? ref GameInfo.SUB_MISSION_TOTAL_COUNT_2 : ref GameInfo.SUB_MISSION_TOTAL_COUNT_3;

    // --- the outcome -------------------------------------------------------

    public EMissionState CheckMissionState() =>
        IsCompletedMission() ? EMissionState.Complete
        : GameInfo.INDEX_REMAIN_TURN < 1 ? EMissionState.Fail
        : EMissionState.Playing;

    public bool IsCompletedMission() =>
        _goal.clearType switch
        {
            EMissionClearType.None => false,
            EMissionClearType.Score => GameInfo.INDEX_REMAIN_TURN < 1
                && GameInfo.INDEX_SCORE >= StageDataManager.it.GetGoalInfo()?.gScore_Star1,
            _ => GameInfo.MAIN_MISSION_REMAIN_COUNT < 1,
        };
}
