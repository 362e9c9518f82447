namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Water spreads over ground: to every cell of a match that touches it, and as far as a special block reaches that goes off on it.</summary>
public sealed class WaterTileHandler : BoardHandler
{
    /// <summary>Since the last fall: the cells of matches that touched water, and those that specials on water have reached.</summary>
    readonly List<int> _matchedIndexList = [],
        _specialIndexList = [];

    /// <summary>A random block was combined on water: every special that it makes or sets off carries water on.</summary>
    public bool isRandomOnTheWater { get; set; }

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    protected override void RunFlow() => ChangeWaterTileImmediately();

    public override void ResetAfterSliding()
    {
        _matchedIndexList.Clear();
        _specialIndexList.Clear();
        isRandomOnTheWater = false;
    }

    bool IsWater(int cell) => GameEngine.boardLayer.CheckWaterOrGroundTile(cell, EBoardType.WATER_TILE);

    /// <summary>Takes a match with the specials that it makes. True when water will spread.</summary>
    public bool AddMatchedIndex(IReadOnlyList<int> cells, IReadOnlyList<int>? specials = null)
    {
        int[] all = [.. cells, .. specials ?? []];
        if (!all.Any(IsWater))
            return false;
        _matchedIndexList.AddRange(all.Where(cell => !GameEngine.obstacleLayer.IsExist(cell)));
        return _matchedIndexList.Count > 0;
    }

    /// <summary>The cell belongs to a match that touched water.</summary>
    public bool CheckSpecial(int cell) => _matchedIndexList.Contains(cell);

    public void SetSpecialOnTheWater(IEnumerable<int> specials) => isRandomOnTheWater |= specials.Any(IsWater);

    public void AddSpecialIndex(int cell)
    {
        if (!GameEngine.obstacleLayer.IsExist(cell))
            _specialIndexList.Add(cell);
    }

    /// <summary>Takes the cells that a special block reaches.</summary>
    public void AddSpecialIndex(int cell, IReadOnlyList<int> targets, EBlockType type)
    {
        if (type == EBlockType.PASSIVE_FIRE_CRACKER && !IsWater(cell))
            return;
        switch (type)
        {
            case EBlockType.SPECIAL_BLIV_STRIPE_H or EBlockType.STEEL_BLOCK_STRIPE_H:
                Flow(cell, EDirection.LEFT, EDirection.RIGHT);
                break;
            case EBlockType.SPECIAL_BLIV_STRIPE_V or EBlockType.STEEL_BLOCK_STRIPE_V:
                Flow(cell, EDirection.TOP, EDirection.BOTTOM);
                break;
            default:
                _specialIndexList.AddRange(
                    targets.Where(target => !GameEngine.obstacleLayer.IsExist(target) && CarriesWater(target))
                );
                break;
        }
    }

    /// <summary>Two specials were combined.</summary>
    public void SetSpecialCombine(int cell, ERemoveBlockInfo kind, IReadOnlyList<int> targets)
    {
        if (!CheckSpecial(cell))
            return;
        if (kind == ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE)
            AddSpecialIndex(cell, targets, EBlockType.SPECIAL_BLIV_CIRCLE);
        else
        {
            var isThick = kind == ERemoveBlockInfo.COMBINE_STRIPE_CIRCLE;
            foreach (
                var row in isThick
                    ? [EDirection.TOP, EDirection.NONE, EDirection.BOTTOM]
                    : (ReadOnlySpan<EDirection>)[EDirection.NONE]
            )
                Flow(Beside(row), EDirection.LEFT, EDirection.RIGHT);
            foreach (
                var column in isThick
                    ? [EDirection.LEFT, EDirection.NONE, EDirection.RIGHT]
                    : (ReadOnlySpan<EDirection>)[EDirection.NONE]
            )
                Flow(Beside(column), EDirection.TOP, EDirection.BOTTOM);
        }
        ChangeWaterTileImmediately();

        int Beside(EDirection way) => way == EDirection.NONE ? cell : IndexChecker.CalcDirection(cell, way);
    }

    /// <summary>Both ways from a cell to the edge, or to the first obstacle or magnet.</summary>
    void Flow(int from, params ReadOnlySpan<EDirection> ways)
    {
        if (from < 0)
            return;
        _specialIndexList.Add(from);
        foreach (var way in ways)
            for (
                var cell = IndexChecker.CalcDirection(from, way);
                cell >= 0 && !GameEngine.obstacleLayer.IsExist(cell);
                cell = IndexChecker.CalcDirection(cell, way)
            )
            {
                if (GameEngine.GetBlock(cell) is { Type: EBlockType.MAGNETIC_FIELD })
                    break;
                if (CarriesWater(cell))
                    _specialIndexList.Add(cell);
            }
    }

    bool CarriesWater(int cell) =>
        GameEngine.GetBlock(cell) is { } block
        && (
            InGameTypeHelper.IsColorVariedBlock(block)
            || block.Type
                is EBlockType.SPECIAL_BLIV_RANDOM
                    or EBlockType.PASSIVE_FIRE_CRACKER
                    or EBlockType.PASSIVE_LIGHTNING
        );

    /// <summary>Floods what has been gathered.</summary>
    public void ChangeWaterTileImmediately()
    {
        var floor = GameEngine.boardLayer;
        var dry = _matchedIndexList
            .Concat(_specialIndexList)
            .Distinct()
            .Where(cell => floor.CheckWaterOrGroundTile(cell, EBoardType.GROUND_TILE))
            .ToList();
        _matchedIndexList.Clear();
        _specialIndexList.Clear();
        if (dry.Count == 0)
            return;
        SoundManager.Instance.Play("create_water_by_match", "ingame");
        foreach (var cell in dry)
            floor.ChangeGroundTileToWaterTile(cell, EBoardType.WATER_TILE, showEffect: false, countMission: false);
        GameEngine.DecreaseMissionCount(EBoardType.GROUND_TILE);
    }
}
