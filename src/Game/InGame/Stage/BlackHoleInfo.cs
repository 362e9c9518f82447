namespace Zemvora2;

/// <summary>What enters the board from below on black-hole stages, and in which columns the hole works.</summary>
public sealed class BlackHoleInfo
{
    const int HitPointsOfMinions = 30;

    sealed class BlackHoleCreationData(List<ObjectCreationData> entries)
    {
        int _next;

        public ObjectCreationData GetCreationDataByInternalCount()
        {
            var entry = entries[_next];
            _next = (_next + 1) % entries.Count;
            return entry;
        }
    }

    readonly Dictionary<int, BlackHoleCreationData> _columns = [];

    public List<int> blackHoleWorkingIndexList { get; } = [];
    public bool isBlackHoleWorking { get; private set; }

    /// <summary>The next object that comes into a column from below; plain blocks when the stage names none.</summary>
    public ObjectCreationData GetCreationData(int column) =>
        _columns.TryGetValue(column, out var list)
            ? list.GetCreationDataByInternalCount()
            : new(BlockData.CreateNormalRandomData(-1));

    /// <summary>Reads the record. A hole works in each column whose uppermost cell has no protector.</summary>
    public void BindLegacyData(
        JsonNode node,
        List<BoardData> boards,
        Dictionary<int, List<TriggerData>> triggers,
        int width
    )
    {
        isBlackHoleWorking = node["isBlackHoleWorking"].Value.ToInt() > 0;
        if (!isBlackHoleWorking)
            return;

        foreach (var name in node["blockMakingPosition"].Value.Split(','))
        {
            var cell = name.ToInt();
            // The last entry of a cell named twice holds.
            _columns[cell % width] = new(ReadEntries(node, name, cell));
        }

        for (var column = 0; column < width; column++)
        {
            var top = column;
            while (top < boards.Count && boards[top].Kind == EBoardType.NOT_EXIST)
                top += width;
            if (top >= boards.Count)
                continue;
            if (
                !triggers.TryGetValue(top, out var here)
                || here.TrueForAll(trigger => trigger.Kind != ETriggerType.BLACK_HOLE_PROTECTOR)
            )
                blackHoleWorkingIndexList.Add(top);
        }
    }

    static List<ObjectCreationData> ReadEntries(JsonNode node, string name, int cell)
    {
        string[] keys = [$"pos{name}_num", $"pos{name}_type", $"pos{name}_state", $"pos{name}_count"];
        if (!keys.All(node.Has) || node[keys[0]].Value.Length == 0)
            return [new(BlockData.CreateNormalRandomData(cell))];
        var lists = keys.Select(key => StageText.Ints(node[key].Value)).ToArray();
        var count = lists[0].Count;
        if (lists.Any(list => list.Count < count))
            throw new FormatException($"{keys[0]} names {count} objects, but their lists are shorter");
        return
        [
            .. Enumerable
                .Range(0, count)
                .Select(i =>
                    lists[1][i] <= 100
                        ? new ObjectCreationData(
                            LegacyConvertHelper.GetBlockDataByLegacyData(cell, lists[1][i], lists[2][i], lists[3][i])
                        )
                        : new ObjectCreationData(
                            -1,
                            (EObstacleType)(lists[1][i] - 100),
                            HitPointsOfMinions,
                            lists[3][i],
                            isBlackHole: true
                        )
                ),
        ];
    }
}
