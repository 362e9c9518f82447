using Zemvora2.InGame.Data.Triggers;

namespace Zemvora2.Play;

/// <summary>Takes the move that removes most towards the goal, as the board stands: it looks no move ahead and does not know what will fall.</summary>
sealed class AutoPlayer(GameEngine engine)
{
    // What counts for the goal goes before what is in the way, and that before plain blocks.
    const int Goal = 100,
        Hindrance = 10,
        Plain = 1;

    static readonly EDirection[] _ways = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

    readonly HashSet<int> _hit = [],
        _around = [];

    public (int From, int To)? ChooseMove()
    {
        (int, int)? best = null;
        var most = -1;
        foreach (var move in engine.blockBoard!.Hints)
        {
            var worth = move.dstIndex < 0 ? Goal : Worth(move); // a fire cracker is touched
            if (worth <= most)
                continue;
            (most, best) = (worth, (move.dstIndex, move.targetIndex));
        }
        return best;
    }

    /// <summary>Plays a move; one from nowhere is a touch on a fire cracker. False when the board doesn't take it.</summary>
    public static bool Start(GameEngine engine, int from, int to)
    {
        if (from >= 0)
            return engine.TrySwap(from, to);
        engine.LightFireCracker(to);
        return engine.IS_RUNNING;
    }

    int Worth(HintPatternInfo move)
    {
        _hit.Clear();
        _around.Clear();
        if (move.indexs.Count == 0)
            HitBySpecials(move.dstIndex, move.targetIndex);
        else
        {
            // The moved block takes the place of the target; the one it changes with stays.
            foreach (var cell in InLines(move))
                Hit(cell);
            _hit.Add(move.targetIndex);
            foreach (var cell in _hit.ToArray())
            foreach (var way in _ways)
                if (IndexChecker.CalcDirection(cell, way) is >= 0 and var next && !_hit.Contains(next))
                    _around.Add(next);
        }
        var mission = engine.MissionController!;
        var worth =
            move.indexs.Count == 0
            && mission.Wants(CombinationOf(engine.GetBlock(move.dstIndex), engine.GetBlock(move.targetIndex)))
                ? Goal
                : 0;
        var touchesWater = _hit.Any(IsWater);
        foreach (var cell in _hit)
        {
            var block = engine.GetBlock(cell == move.targetIndex ? move.dstIndex : cell);
            worth +=
                block is null or BlockTriggerable ? 0
                : mission.Wants(block) ? Goal
                : Plain;
            if (InGameTypeHelper.IsSpecialBliv(block) && mission.Wants(SortOf(block)))
                worth += Goal;
            if (CarriesGoal(cell))
                worth += Goal;
            foreach (var tile in engine.StageData.GetBoardDatas(cell) ?? [])
                worth += Serves(tile.Kind, touchesWater) ? Goal : 0;
        }
        foreach (var cell in _around)
            if (engine.GetBlock(cell) is BlockObstacle block)
                worth += mission.Wants(block) ? Goal : Hindrance;
        foreach (var cell in _hit.Concat(_around))
        foreach (var obstacle in engine.GetObstacle(cell) ?? [])
            worth += mission.Wants(obstacle.Type) || Waters(obstacle.Type) ? Goal : Hindrance;
        return worth;
    }

    /// <summary>Dry ground is only reached from water, and carrots lie below the ice.</summary>
    bool Serves(EBoardType floor, bool touchesWater) =>
        floor == EBoardType.ICE_TILE && engine.MissionController!.Wants(EBoardType.CARROT)
        || (floor != EBoardType.GROUND_TILE || touchesWater) && engine.MissionController!.Wants(floor);

    bool Waters(EObstacleType obstacle) =>
        obstacle == EObstacleType.WATER_TANK && engine.MissionController!.Wants(EBoardType.GROUND_TILE);

    bool IsWater(int cell) =>
        engine.StageData.GetBoardDatas(cell)?.Exists(static tile => tile.Kind == EBoardType.WATER_TILE) == true;

    /// <summary>A hint may also name a block that only stands beside the match.</summary>
    static IEnumerable<int> InLines(HintPatternInfo move) =>
        move
            .indexs.GroupBy(cell => IndexChecker.IsSameRow(cell, move.targetIndex))
            .Where(static line => line.Count() >= 2)
            .SelectMany(static line => line);

    /// <summary>A block that is to leave the board is on its way to the cell and comes a step nearer when it is cleared.</summary>
    bool CarriesGoal(int cell)
    {
        var steps = 0;
        for (var above = Above(cell); above >= 0 && ++steps < EConfig.Screen.BLOCK_TOTAL; above = Above(above))
            if (engine.GetBlock(above) is BlockTriggerable block)
                return engine.MissionController!.Wants(block);
        return false;
    }

    int Above(int cell) =>
        engine.triggerLayer.FindTrigger(ETriggerType.WARP_IN, cell)?.Data is WarpTriggerData warp
            ? warp.pair
            : IndexChecker.CalcDirection(cell, EDirection.TOP);

    void Hit(int cell)
    {
        if (!_hit.Add(cell) || !InGameTypeHelper.IsSpecialBliv(engine.GetBlock(cell)))
            return;
        foreach (var blasted in engine.blockBoard!.GetListBySpecialBlockExplode(cell, isMarking: false) ?? [])
            Hit(blasted);
    }

    void HitBySpecials(int from, int to)
    {
        Hit(from);
        Hit(to);
    }

    /// <summary>As what a special block counts when it goes off.</summary>
    static ERemoveBlockInfo SortOf(Block special) =>
        InGameTypeHelper.IsStripeBliv(special) ? ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE
        : InGameTypeHelper.IsCircleBliv(special) ? ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE
        : ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM;

    /// <summary>What two specials are when they are swapped with each other; none when one of them is a plain block.</summary>
    static ERemoveBlockInfo CombinationOf(Block? one, Block? other)
    {
        if (!InGameTypeHelper.IsSpecialBliv(one) || !InGameTypeHelper.IsSpecialBliv(other))
            return ERemoveBlockInfo.NONE;
        var (first, second) = (SortOf(one), SortOf(other));
        return (first < second ? (first, second) : (second, first)) switch
        {
            (ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE) =>
                ERemoveBlockInfo.COMBINE_STRIPE_STRIPE,
            (ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE) =>
                ERemoveBlockInfo.COMBINE_STRIPE_CIRCLE,
            (ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, _) => ERemoveBlockInfo.COMBINE_STRIPE_RANDOM,
            (ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE, ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE) =>
                ERemoveBlockInfo.COMBINE_CIRCLE_CIRCLE,
            (ERemoveBlockInfo.EXPLODE_SINGLE_CIRCLE, _) => ERemoveBlockInfo.COMBINE_CIRCLE_RANDOM,
            _ => ERemoveBlockInfo.COMBINE_RANDOM_RANDOM,
        };
    }
}
