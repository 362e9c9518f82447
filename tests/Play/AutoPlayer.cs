namespace Zemvora2.Play;

/// <summary>Takes the move that removes most towards the goal, as the board stands: it looks no move ahead and does not know what will fall.</summary>
sealed class AutoPlayer(GameEngine engine)
{
    // What counts for the goal goes before what is in the way, and that before plain blocks.
    const int Goal = 100, Hindrance = 10, Plain = 1;

    static readonly EDirection[] _ways = [EDirection.TOP, EDirection.RIGHT, EDirection.BOTTOM, EDirection.LEFT];

    readonly HashSet<int> _hit = [], _around = [];

    public (int From, int To)? ChooseMove()
    {
        (int, int)? best = null;
        var most = -1;
        foreach (var move in engine.blockBoard!.Hints)
        {
            if (move.dstIndex < 0) continue;
            var worth = Worth(move);
            if (worth <= most) continue;
            (most, best) = (worth, (move.dstIndex, move.targetIndex));
        }
        return best;
    }

    int Worth(HintPatternInfo move)
    {
        _hit.Clear();
        _around.Clear();
        if (move.indexs.Count == 0) HitBySpecials(move.dstIndex, move.targetIndex);
        else
        {
            // The moved block takes the place of the target; the one it changes with stays.
            foreach (var cell in move.indexs) Hit(cell);
            _hit.Add(move.targetIndex);
            foreach (var cell in _hit.ToArray())
                foreach (var way in _ways)
                    if (IndexChecker.CalcDirection(cell, way) is >= 0 and var next && !_hit.Contains(next)) _around.Add(next);
        }
        var mission = engine.MissionController!;
        var worth = 0;
        foreach (var cell in _hit)
        {
            var block = engine.GetBlock(cell == move.targetIndex ? move.dstIndex : cell);
            worth += block is null ? 0 : mission.Wants(block) ? Goal : Plain;
            foreach (var tile in engine.StageData.GetBoardDatas(cell) ?? []) worth += mission.Wants(tile.Kind) ? Goal : 0;
        }
        foreach (var cell in _hit.Concat(_around))
            foreach (var obstacle in engine.GetObstacle(cell) ?? []) worth += mission.Wants(obstacle.Type) ? Goal : Hindrance;
        return worth;
    }

    void Hit(int cell)
    {
        if (!_hit.Add(cell) || !InGameTypeHelper.IsSpecialBliv(engine.GetBlock(cell))) return;
        foreach (var blasted in engine.blockBoard!.GetListBySpecialBlockExplode(cell, isMarking: false) ?? []) Hit(blasted);
    }

    void HitBySpecials(int from, int to)
    {
        Hit(from);
        Hit(to);
    }
}
