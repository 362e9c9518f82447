namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>
/// A way between gates. Everything on it moves on by one cell in each turn; where the next cell is a gate,
/// it goes in there and comes out of the gate that follows. The last gate leads to the first.
/// </summary>
public sealed class GateData
{
    /// <summary>One cell's way on. Entrance and exit are the gates between; -1 when there are none.</summary>
    public readonly record struct Step(int From, int To, int Entrance, int Exit);

    public GateData(List<int> path, ICollection<int> warpIns, int priority)
    {
        (this.path, this.priority) = (path, priority);
        // Nothing rests on a gate: neither on those at the ends, nor on a warp and the cell where it comes out.
        var isGate = path.Select(
                (cell, i) => i == 0 || i == path.Count - 1 || warpIns.Contains(cell) || warpIns.Contains(path[i - 1])
            )
            .ToArray();
        var places = Enumerable.Range(0, path.Count).Where(i => !isGate[i]).ToList();
        for (var i = 0; i < places.Count; i++)
        {
            var (from, to) = (places[i], places[(i + 1) % places.Count]);
            Steps.Add(
                to == from + 1
                    ? new(path[from], path[to], -1, -1)
                    : new(path[from], path[to], path[from + 1], path[to - 1])
            );
        }
    }

    public List<int> path { get; }

    /// <summary>Ways move one after another, the lowest first.</summary>
    public int priority { get; }
    public List<Step> Steps { get; } = [];
}
