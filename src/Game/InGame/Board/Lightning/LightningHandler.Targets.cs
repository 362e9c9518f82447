using ServerStatics;

namespace Zemvora2;

// What lightning strikes: kind after kind, in the order of the table or in that of the stage.
partial class LightningHandler
{
    public const int LIGHTNING_TARGET_TYPE_OBSTACLE = 1,
        LIGHTNING_TARGET_TYPE_BLOCK = 2,
        LIGHTNING_TARGET_TYPE_BOARD = 3;

    /// <summary>Keep the kinds of floor and of blocks apart from those of obstacles.</summary>
    public const int LIGHTNING_BOARD_DELTA = 10000,
        LIGHTNING_BLOCK_DELTA = 100000;

    /// <summary>In a stage's own order it marks the next kind: of that one the weakest come first.</summary>
    const string Reverse = "r";

    /// <summary>A kind to strike; lower priorities come first.</summary>
    public readonly record struct PriorityData(int priority, int type, int subType, bool isReverse);

    /// <summary>The blocks and tiles that are struck by their strength, as obstacles with levels are, and how many steps that has. The others are struck by lot.</summary>
    static readonly Dictionary<int, int> _levels = new()
    {
        [LIGHTNING_BLOCK_DELTA + (int)EBlockType.METEOLITE] = 5,
        [LIGHTNING_BOARD_DELTA + (int)EBoardType.ICE_TILE] = 5,
        [LIGHTNING_BOARD_DELTA + (int)EBoardType.RAINBOW_TIRPO] = 5,
    };

    readonly HashSet<int> _alreadyInclidedList = [],
        _alreadyHitedMatchableObj = [],
        _alreadyHitedTargets = [];
    List<PriorityData> _targets = [];
    bool _useStaticPriority;

    /// <summary>The extra settings of the stage's row.</summary>
    public JsonNode? PriorityJson { get; private set; }

    // --- the order of the kinds --------------------------------------------------

    /// <summary>Takes the stage's own order, if it has one. Of a faulty one the good beginning stays, and the table adds to it.</summary>
    public void SetStaticPriority()
    {
        var stage = Statics
            .Instance.GetStageList(GeneralDataManager.it.currentWorldMapType)
            .OfType<StageRow>()
            .FirstOrDefault(static row => row.stage_id == StageDataManager.it.GetStage()!.index);
        if (stage is null || !JsonNode.TryParse(stage.etc, out var settings))
            return;
        PriorityJson = settings;
        if (settings.TryGet("lightning_priority", out var order))
            SetStaticPriority(order.Value);
    }

    /// <summary>Ids of the table, separated by commas.</summary>
    public void SetStaticPriority(string order)
    {
        var isReverse = false;
        foreach (var token in order.Split(','))
        {
            if (token == Reverse)
            {
                isReverse = true;
                continue;
            }
            if (!int.TryParse(token, out var id) || !Statics.Instance.lightning_priority.TryGetValue(id, out var row))
                return;
            _targets.Add(new(row.priority, row.type, row.subType, isReverse));
            isReverse = false;
        }
        _useStaticPriority = true;
    }

    /// <summary>Something of this kind has come to the board; the table says whether and when it is struck.</summary>
    public void SetPriority(int type, int subType)
    {
        if (_useStaticPriority || !_alreadyInclidedList.Add(KeyOf(type, subType)))
            return;
        var kind = type == LIGHTNING_TARGET_TYPE_BOARD ? (int)Board.GetActualType((EBoardType)subType) : subType;
        var row = Statics
            .Instance.lightning_priority.Values.Where(row => row.type == type && row.subType == kind)
            .MinBy(static row => row.id);
        if (row is null)
            return;
        _targets.Add(new(row.priority, type, kind, isReverse: false));
        if (type == LIGHTNING_TARGET_TYPE_OBSTACLE && BlockMadeBy((EObstacleType)kind) is { } made)
            SetPriority(LIGHTNING_TARGET_TYPE_BLOCK, (int)made);
        _targets = [.. _targets.OrderBy(static target => target.priority)];
    }

    /// <summary>Gem stones and ships are struck also when they only come later.</summary>
    public void SetPriorityByCreationInfo()
    {
        if (!StageDataManager.it.GetStage()!.blockCreationInfo.CheckExistMatchableInfo())
            return;
        SetPriority(LIGHTNING_TARGET_TYPE_BLOCK, (int)EBlockType.MATCHABLE_SPACESHIP);
        SetPriority(LIGHTNING_TARGET_TYPE_BLOCK, (int)EBlockType.MATCHABLE_GEMSTONE);
    }

    static EBlockType? BlockMadeBy(EObstacleType maker) =>
        maker switch
        {
            EObstacleType.GERM => EBlockType.BORTEKI,
            EObstacleType.SNOW_MAN => EBlockType.TRIGGER_SNOW_BALL,
            _ => null,
        };

    /// <summary>One number for each kind. All layers of ice are one kind, and so are all rainbow tiles.</summary>
    static int KeyOf(int type, int subType) =>
        type switch
        {
            LIGHTNING_TARGET_TYPE_BLOCK => LIGHTNING_BLOCK_DELTA + subType,
            LIGHTNING_TARGET_TYPE_BOARD => LIGHTNING_BOARD_DELTA + (int)FamilyOf((EBoardType)subType),
            _ => subType,
        };

    static EBoardType FamilyOf(EBoardType tile) =>
        tile is >= EBoardType.RAINBOW_TIRPO and <= EBoardType.RAINBOW_WIXA_MAX
            ? EBoardType.RAINBOW_TIRPO
            : Board.GetActualType(tile);

    // --- the cells ---------------------------------------------------------------

    /// <summary>A cell for each bolt, none twice; -1 for the bolts that find nothing.</summary>
    public List<int> GetTargetsAsRequired(int count, GameEngine engine)
    {
        List<int> cells = [];
        foreach (var kind in _targets)
        foreach (var level in LevelsOf(kind))
            if (CheckAndAddTargets(FindCandidates(kind, level, engine), cells, count))
                return cells;
        ClearHitedMatchableObj();
        return [.. cells, .. Enumerable.Repeat(-1, count - cells.Count)];
    }

    /// <summary>The strengths in the order in which they are struck; 0 stands for any.</summary>
    static IEnumerable<int> LevelsOf(PriorityData kind)
    {
        var count =
            kind.type == LIGHTNING_TARGET_TYPE_OBSTACLE
                ? ObstacleTraits.LevelsFrom((EObstacleType)kind.subType)
                : _levels.GetValueOrDefault(KeyOf(kind.type, kind.subType), 1);
        if (count == 1)
            return [0];
        var rising = Enumerable.Range(1, count);
        return kind.isReverse ? rising : rising.Reverse();
    }

    List<int> FindCandidates(PriorityData kind, int level, GameEngine engine) =>
        kind.type switch
        {
            LIGHTNING_TARGET_TYPE_OBSTACLE => engine.obstacleLayer.GetObstacleIndiceByType(
                (EObstacleType)kind.subType,
                level
            ),
            LIGHTNING_TARGET_TYPE_BLOCK => blockBoard.GetBlockIndiceForLightning((EBlockType)kind.subType, level),
            LIGHTNING_TARGET_TYPE_BOARD => engine.boardLayer.GetBoardIndiceByType((EBoardType)kind.subType, level),
            _ => [],
        };

    /// <summary>Takes as many candidates as are still needed, by lot when there are more; true when no more are needed.</summary>
    static bool CheckAndAddTargets(List<int> candidates, List<int> cells, int need)
    {
        var fresh = candidates.Except(cells).ToList();
        var free = need - cells.Count;
        if (fresh.Count > free)
            Rand.Game.Shuffle(fresh);
        cells.AddRange(fresh.Take(free));
        return cells.Count == need;
    }

    // --- what is passed over -----------------------------------------------------

    /// <summary>The block of the cell grows or fires in this step and needs no bolt.</summary>
    public void AddHitedMatchableObj(int index) => _alreadyHitedMatchableObj.Add(index);

    public void AddHitedMatchableObj(IEnumerable<int> indexs) => _alreadyHitedMatchableObj.UnionWith(indexs);

    public bool CheckHitedMatchableObjIndex(int index) => _alreadyHitedMatchableObj.Contains(index);

    public void ClearHitedMatchableObj() => _alreadyHitedMatchableObj.Clear();

    /// <summary>The cell is not struck again until the blocks have fallen.</summary>
    public void AddAlreadyHitedTargets(int index) => _alreadyHitedTargets.Add(index);

    public bool CheckAlreadyHitedTarget(int index) => _alreadyHitedTargets.Contains(index);

    public void ResetAfterSliding() => _alreadyHitedTargets.Clear();

    /// <summary>Does nothing at the end of a turn: each step has put its own books in order.</summary>
    public void Reset() { }
}
