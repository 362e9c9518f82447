using Zemvora2;

namespace ContentBuilder;

/// <summary>Finds cells that start with a block and stay empty once it is gone, because no new block can ever get there.</summary>
sealed class FeedCheck(StageSource stage)
{
    const int Side = StageSource.Side;

    readonly HashSet<int> _fed = [];
    readonly Dictionary<int, int> _warps = stage
        .Rules["warp"]
        .Where(line => line.Words.Length == 4)
        .ToDictionary(line => CellOf(line, 1), line => CellOf(line, 3));

    public void Run()
    {
        foreach (var entrance in Entrances())
            Enter(entrance);

        var meant = stage.Rules["unfed"].SelectMany(CellsOf);
        var starved = Enumerable.Range(0, Side * Side).Where(StartsWithBlock).Except(_fed).Except(meant).ToList();
        if (starved.Count == 0)
            return;
        var names = string.Join(' ', starved.Select(cell => $"{(char)('a' + cell % Side)}{cell / Side + 1}"));
        throw stage
            .Rules["board"]
            .First()
            .Mistake($"no new block ever gets to {names}; if that is meant, write: unfed {names}");
    }

    /// <summary>The first cell of each column, unless a warp ends there, and the cells of the lines "spawn".</summary>
    IEnumerable<int> Entrances()
    {
        var columns = Enumerable
            .Range(0, Side * Side)
            .Where(cell => stage.Cells[cell].Exists)
            .GroupBy(cell => cell % Side);
        var tops = columns.Select(column => column.First()).Except(_warps.Values);
        return tops.Concat(stage.Rules["spawn"].SelectMany(CellsOf));
    }

    void Enter(int cell)
    {
        if (cell >= Side * Side || !IsPassable(stage.Cells[cell]) || !_fed.Add(cell))
            return;
        if (_warps.TryGetValue(cell, out var exit))
        {
            Enter(exit);
            return;
        }
        Enter(cell + Side);
        if (cell % Side > 0 && LetsBlocksIn(cell - 1))
            Enter(cell + Side - 1);
        if (cell % Side < Side - 1 && LetsBlocksIn(cell + 1))
            Enter(cell + Side + 1);
    }

    /// <summary>
    /// Whether blocks slide in below this cell from the side. They do under an obstacle, but not into a column that has a
    /// source of its own lower than right under its topmost hole.
    /// </summary>
    bool LetsBlocksIn(int beside)
    {
        if (stage.Cells[beside].Exists && !IsPassable(stage.Cells[beside]))
            return true;
        var column = Enumerable.Range(0, beside / Side + 1).Select(row => row * Side + beside % Side).ToList();
        var topmostHole = column.FirstOrDefault(cell => !stage.Cells[cell].Exists, int.MaxValue);
        return !Entrances()
            .Select(entrance => entrance - Side)
            .Any(source => column.Contains(source) && source > topmostHole);
    }

    /// <summary>What may leave its cell is taken for gone, as it will be by and by.</summary>
    static bool IsPassable(StageSource.Cell cell) =>
        cell.Exists && !(cell.Obstacle is { } obstacle && Lasts(obstacle.Kind));

    static bool Lasts(StageKinds.Kind obstacle) => StageKinds.Has(obstacle, EObstacleTrait.Lasting);

    bool StartsWithBlock(int cell) => stage.Cells[cell] is { Exists: true, Block.Kind.Name: not "none" };

    static int CellOf(TextLine line, int word) => StageThing.Cells(line, line.Word(word))[0];

    static IEnumerable<int> CellsOf(TextLine line) =>
        line.Words.Skip(1).TakeWhile(word => word != ":").SelectMany(cells => StageThing.Cells(line, cells));
}
