using static Zemvora2.EBlockType;

namespace Zemvora2.InGame.Handlers.Boards;

/// <summary>Water spreads over ground: to every cell of a match that touches it, and as far as a special block reaches that goes off on it.</summary>
public sealed class WaterTileHandler : BoardHandler
{
    /// <summary>Since the last fall: the cells of matches that touched water.</summary>
    readonly List<int> _matchedIndexList = [];

    /// <summary>Since the last fall: the cells that special blocks on water have reached.</summary>
    readonly List<int> _specialIndexList = [];

    /// <summary>A random block was combined on water: every special that it makes or sets off carries water on.</summary>
    public bool isRandomOnTheWater { get; set; }

    /// <summary>Two random blocks were combined on water: every cell that they clear is flooded.</summary>
    public bool randomRandomOnTheWater { get; set; }

    public override bool IsExist() => true;

    public override bool CheckFlowToStart() => true;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    protected override void RunFlow()
    {
        ChangeGroundToWater();
        CheckFlowComplete(false);
    }

    public override void ResetAfterSliding()
    {
        ForgetCells();
        isRandomOnTheWater = randomRandomOnTheWater = false;
    }

    void ForgetCells()
    {
        _matchedIndexList.Clear();
        _specialIndexList.Clear();
    }

    // --- gathering -------------------------------------------------------------

    bool IsWater(int cell) => Layer.CheckWaterOrGroundTile(cell, EBoardType.WATER_TILE);

    bool IsFree(int cell) => !LayerObstacle!.IsExist(cell);

    /// <summary>Takes a match with the specials that it makes. True when water will spread.</summary>
    public bool AddMatchedIndex(IReadOnlyList<int> cells, IReadOnlyList<int>? specials = null)
    {
        int[] all = [.. cells, .. specials ?? []];
        if (!all.Any(IsWater))
            return false;
        _matchedIndexList.AddRange(all.Where(IsFree));
        return _matchedIndexList.Count > 0;
    }

    /// <summary>The cell belongs to a match that touched water.</summary>
    public bool CheckSpecial(int cell) => _matchedIndexList.Contains(cell);

    public void SetSpecialOnTheWater(IEnumerable<int> specials) => isRandomOnTheWater |= specials.Any(IsWater);

    public void AddSpecialIndex(int cell)
    {
        if (IsFree(cell))
            _specialIndexList.Add(cell);
    }

    /// <summary>Takes the cells that a special block reaches.</summary>
    public void AddSpecialIndex(int cell, IReadOnlyList<int>? targets, EBlockType type)
    {
        if (!BlockBoard.IsVaildArea(cell) || type == PASSIVE_FIRE_CRACKER && !IsWater(cell))
            return;
        switch (type)
        {
            case SPECIAL_BLIV_STRIPE_H or STEEL_BLOCK_STRIPE_H:
                Flow(cell, EDirection.LEFT, EDirection.RIGHT);
                break;
            case SPECIAL_BLIV_STRIPE_V or STEEL_BLOCK_STRIPE_V:
                Flow(cell, EDirection.TOP, EDirection.BOTTOM);
                break;
            default:
                _specialIndexList.AddRange((targets ?? []).Where(IsFree).Where(CheckValidBlockType));
                break;
        }
    }

    /// <summary>Two specials were combined.</summary>
    public void SetSpecialCombine(int cell, ERemoveBlockInfo kind, IReadOnlyList<int> targets)
    {
        if (!CheckSpecial(cell))
            return;
        switch (kind)
        {
            case ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE:
                AddSpecialIndex(cell, targets, SPECIAL_BLIV_CIRCLE);
                break;
            case ERemoveBlockInfo.COMBINE_STRIPE_CIRCLE:
                AddStripes(cell, SPECIAL_BLIV_STRIPE_H, EDirection.TOP, EDirection.BOTTOM);
                AddStripes(cell, SPECIAL_BLIV_STRIPE_V, EDirection.LEFT, EDirection.RIGHT);
                break;
            case ERemoveBlockInfo.COMBINE_STRIPE_STRIPE:
                AddStripes(cell, SPECIAL_BLIV_STRIPE_H);
                AddStripes(cell, SPECIAL_BLIV_STRIPE_V);
                break;
        }
        ChangeWaterTileImmediately();
    }

    /// <summary>A stripe on the cell, and one on each of these neighbours.</summary>
    void AddStripes(int cell, EBlockType stripe, params ReadOnlySpan<EDirection> neighbours)
    {
        AddSpecialIndex(cell, null, stripe);
        foreach (var side in neighbours)
            AddSpecialIndex(IndexChecker.CalcDirection(cell, side), null, stripe);
    }

    /// <summary>Both ways from a cell to the edge, or to the first obstacle or magnet.</summary>
    void Flow(int from, params ReadOnlySpan<EDirection> ways)
    {
        _specialIndexList.Add(from);
        foreach (var way in ways)
        {
            var reached = IndexChecker.GetIndicesByDirection(from, way).TakeWhile(LetsWaterPass);
            _specialIndexList.AddRange(reached.Where(CheckValidBlockType));
        }
    }

    bool LetsWaterPass(int cell) => IsFree(cell) && GameEngine.GetBlock(cell) is not { Type: MAGNETIC_FIELD };

    /// <summary>The cell's block goes with a blast, so that water can take its place.</summary>
    bool CheckValidBlockType(int cell) =>
        GameEngine.GetBlock(cell) is { } block
        && (
            InGameTypeHelper.IsColorVariedBlock(block)
            || block.Type is SPECIAL_BLIV_RANDOM or PASSIVE_FIRE_CRACKER or PASSIVE_LIGHTNING
        );

    // --- flooding --------------------------------------------------------------

    /// <summary>Floods what has been gathered, and forgets it.</summary>
    public void ChangeWaterTileImmediately()
    {
        ChangeGroundToWater();
        ForgetCells();
    }

    void ChangeGroundToWater()
    {
        if (_matchedIndexList.Count + _specialIndexList.Count > 0)
            SoundManager.Instance.Play("create_water_by_match", "ingame");
        foreach (var cell in _matchedIndexList.Concat(_specialIndexList))
            Layer.ChangeGroundTileToWaterTile(cell, EBoardType.WATER_TILE, showEffect: false, countMission: false);
        GameEngine.DecreaseMissionCount(EBoardType.GROUND_TILE);
    }

    /// <summary>Despite its name it turns the ground of one cell into another kind.</summary>
    public void ChangeWaterTileToGround(int cell, EBoardType type, bool showEffect) =>
        Layer.ChangeGroundTileToWaterTile(cell, type, showEffect, countMission: true);
}
