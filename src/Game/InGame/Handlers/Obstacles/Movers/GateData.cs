using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>
/// A way between gates. At an entrance things leave it, and at that entrance's exit they come back.
/// The cell before an entrance is its direction cell.
/// </summary>
public sealed class GateData
{
    /// <summary>Only for whoever looks at it while debugging.</summary>
    public int enteranceIndex,
        exitIndex;

    /// <summary>The cells in the order in which things pass them, gates included.</summary>
    public List<int> path = [];
    public Type type;

    /// <summary>Ways move one after another, the lowest first.</summary>
    public int priority;

    /// <summary>There is a warp among the gates of its kind, on whichever way.</summary>
    public bool isIncludingWarp;

    /// <summary>Each entrance with its exit: the two ends first, then the warps.</summary>
    public List<KeyValuePair<int, int>> enterExitValues = [];

    public static bool IsWarpIn(Obstacle gate) =>
        gate.Data is WarpConveyorGateData { position_type: WaterwayGateData.END_POSITION };

    public void SetEnterExitValues(IEnumerable<Obstacle> gates)
    {
        enterExitValues = [new(path[^1], path[0])];
        foreach (var warp in gates.Where(IsWarpIn))
        {
            isIncludingWarp = true;
            if (After(warp.Index) is >= 0 and var exit)
                enterExitValues.Add(new(warp.Index, exit));
        }
    }

    public bool IsEnterance(int index) => enterExitValues.Exists(pair => pair.Key == index);

    public bool IsExit(int index) => enterExitValues.Exists(pair => pair.Value == index);

    /// <summary>Nothing rests on such a cell.</summary>
    public bool IsGate(int index) => IsEnterance(index) || IsExit(index);

    /// <summary>0 when the cell is no entrance.</summary>
    public int GetExit(int entrance) => enterExitValues.Find(pair => pair.Key == entrance).Value;

    /// <summary>-1 when the cell is not on the way.</summary>
    public int GetDirectionBlockIndex(int entrance) =>
        path.IndexOf(entrance) switch
        {
            < 0 => -1,
            0 => path[^1],
            var place => path[place - 1],
        };

    public bool CheckDirectionBlockIndex(int index) => IsEnterance(After(index));

    public int GetExitIndexByDirectionIndex(int index) => GetExit(After(index));

    /// <summary>-1 at the end of the way, and beside it.</summary>
    int After(int index)
    {
        var place = path.IndexOf(index);
        return place >= 0 && place + 1 < path.Count ? path[place + 1] : -1;
    }

    /// <summary>The things of the gate's list in turn, over and over; none without a list.</summary>
    public static ObjectCreationData? GetBlockCreateInfo(WaterwayGateData gate)
    {
        if (gate.create_data_list is not { Count: > 0 } things)
            return null;
        if (gate.create_Count >= things.Count)
            gate.create_Count = 0;
        return things[gate.create_Count++];
    }
}
