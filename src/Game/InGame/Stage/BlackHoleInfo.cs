/*
 * Holds the cells from which a black hole feeds objects into the board, and the columns in which
 * it works. The data comes either from a stage file through BindLegacyData or ImportFrom, which
 * work out the columns from the board and its protectors, or from the converted record through
 * Bind, which reads them. During play GetCreationData takes one object from every creation cell
 * and moves each cell's cycle on. Export writes the stage-file form again, without the columns,
 * since reading finds them anew. The readers add to the lists and don't empty them first.
 */
using Zemvora2.InGame.Data.Obstacles;
using JsonObject = System.Text.Json.Nodes.JsonObject;

namespace Zemvora2;

/// <summary>In which columns a black hole works, and what enters them from below.</summary>
public sealed class BlackHoleInfo
{
    /// <summary>
    /// Given to every obstacle that comes out of the hole, because the entries of a stage file are
    /// not asked for hit points.
    /// </summary>
    const int HitPointsOfMinions = 30;

    /// <summary>A cell in the row below the board, and what comes from there in turn. Without a list plain blocks come.</summary>
    public sealed class BlackHoleCreationData(int index, List<ObjectCreationData> entries)
    {
        int internalCount;

        public BlackHoleCreationData(int index, ObjectCreationData entry)
            : this(index, [entry]) { }

        public int index { get; } = index;
        /// <summary>
        /// An empty list is replaced by one random block, so the cycle has something to return and
        /// its modulo never divides by zero.
        /// </summary>
        public List<ObjectCreationData> creationDataList { get; } =
            entries.Count > 0 ? entries : [new(BlockData.CreateNormalRandomData(index))];

        /// <summary>
        /// Every call moves the cycle on, so asking is not free of effect. With three entries the
        /// calls return entries 0, 1, 2 and then 0 again: the counter has reached 3 and is wrapped
        /// before it is used.
        /// </summary>
        public ObjectCreationData GetCreationDataByInternalCount()
        {
            internalCount %= creationDataList.Count;
            return creationDataList[internalCount++];
        }
    }

    readonly List<BlackHoleCreationData> _blackHoleCreationDataList = [];

    /// <summary>The uppermost cell of each column in which it works.</summary>
    public List<int> blackHoleWorkingIndexList { get; } = [];
    public bool isBlackHoleWorking { get; private set; }

    /// <summary>
    /// Only the flag changes; columns and creation cells stay as they were read.
    /// </summary>
    public void SetDefault() => isBlackHoleWorking = false;

    /// <summary>The next object of every creation cell.</summary>
    public Dictionary<int, ObjectCreationData> GetCreationData() =>
        _blackHoleCreationDataList.ToDictionary(
            static cell => cell.index,
            static cell => cell.GetCreationDataByInternalCount()
        );

    // --- reading -------------------------------------------------------------

    /// <summary>
    /// Reads the record of a stage file. The hole works in each column whose uppermost cell has no protector; these cells are added to working.
    /// The board is the played one unless its side is given.
    /// </summary>
    public void BindLegacyData(
        JsonNode node,
        List<BoardData> boards,
        Dictionary<int, List<TriggerData>> triggers,
        List<int> working,
        int? side = null
    )
    {
        // Without the flag nothing else is read, and working stays as the caller passed it.
        isBlackHoleWorking = node.IntOf("isBlackHoleWorking") > 0;
        if (!isBlackHoleWorking)
            return;

        foreach (var name in node["blockMakingPosition"].Value.Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var cell = name.ToInt();
            // A cell without a cycle of its own gets an empty list here, which the constructor
            // turns into a random block.
            var entries = CycleEntry.ReadAll(node, name) ?? [];
            Add(new(cell, entries.ConvertAll(entry => ThingOf(entry, cell))));
        }

        bool IsProtected(int cell) =>
            triggers.TryGetValue(cell, out var here)
            && here.Exists(static trigger => trigger.Kind == ETriggerType.BLACK_HOLE_PROTECTOR);

        // The protector test runs over the whole of working, also over cells the caller had put
        // there, and what remains is copied. The copy must come last, or protected columns would
        // count as working.
        working.AddRange(UppermostCells(boards, side ?? EConfig.Screen.HORIZONTAL));
        working.RemoveAll(IsProtected);
        blackHoleWorkingIndexList.AddRange(working);
    }

    static ObjectCreationData ThingOf(CycleEntry entry, int cell)
    {
        // One number holds both kinds: up to and including ObstacleCodes it is a block, and above
        // that the rest is the obstacle's kind, so ObstacleCodes + 5 means kind 5. EntryOf adds
        // the same offset when writing.
        if (entry.Type <= ObjectCreationData.ObstacleCodes)
            return ObjectCreationData.Like(entry.ToBlock(cell));
        var kind = (EObstacleType)(entry.Type - ObjectCreationData.ObstacleCodes);
        return new(-1, kind, HitPointsOfMinions, entry.Count, isBlackHole: true);
    }

    static IEnumerable<int> UppermostCells(List<BoardData> boards, int side)
    {
        for (var column = 0; column < side; column++)
        {
            // Cells are numbered row by row, so adding side goes one row down. On a side of 9, if
            // cells 2 and 11 don't exist, column 2 yields 20. A column in which no cell exists
            // yields nothing.
            var cell = column;
            while (cell < side * side && boards.ElementAtOrDefault(cell) is { Kind: EBoardType.NOT_EXIST })
                cell += side;
            if (cell < side * side)
                yield return cell;
        }
    }

    /// <summary>The last entry of a cell that is named twice holds.</summary>
    void Add(BlackHoleCreationData creation)
    {
        // GetCreationData builds a dictionary by cell and would throw if an index occurred twice.
        _blackHoleCreationDataList.RemoveAll(earlier => earlier.index == creation.index);
        _blackHoleCreationDataList.Add(creation);
    }

    /// <summary>Reads the converted record.</summary>
    public void Bind(JsonNode node)
    {
        foreach (var item in node.Items)
        {
            // The array mixes two shapes: an item with working_index_list carries the columns,
            // every other item is a creation cell.
            if (item.TryGet("working_index_list", out var cells))
            {
                blackHoleWorkingIndexList.AddRange(StageText.Ints(cells.Value));
                continue;
            }
            var things = item["creation_data_list"].Items.Select(static thing => new ObjectCreationData(thing));
            Add(new(item.IntOf("index"), things.ToList()));
        }
        // This record has no flag of its own; the hole works if at least one column was named.
        isBlackHoleWorking = blackHoleWorkingIndexList.Count > 0;
    }

    public void ImportFrom(
        JsonObject document,
        List<BoardData> boards,
        Dictionary<int, List<TriggerData>> triggers,
        List<int> working
    ) => BindLegacyData(StageJson.From(document), boards, triggers, working);

    // --- writing -------------------------------------------------------------

    public JsonNode Export()
    {
        // A hole that lacks the flag, the columns or the creation cells is written as switched
        // off, with no other key.
        if (!isBlackHoleWorking || blackHoleWorkingIndexList.Count == 0 || _blackHoleCreationDataList.Count == 0)
            return StageJson.Holding("isBlackHoleWorking", "0");

        var json = JsonNode.Object();
        foreach (var cell in _blackHoleCreationDataList)
        {
            // The first entry of a cell gets 1 and the later ones 0, so three things are numbered
            // 1, 0, 0.
            var numbers = cell.creationDataList.Select(static (_, place) => place == 0 ? 1 : 0);
            var entries = cell.creationDataList.Select(EntryOf).OfType<CycleEntry>();
            CycleEntry.WriteAll(json, cell.index, numbers, [.. entries]);
        }
        json["isBlackHoleWorking"] = "1";
        json.SetText("blockMakingPosition", _blackHoleCreationDataList.Select(static cell => cell.index));
        json["blockPositionCount"] = _blackHoleCreationDataList.Count;
        return json;
    }

    public void ExportTo(JsonObject document) => Export().CopyTo(document);

    static CycleEntry? EntryOf(ObjectCreationData thing)
    {
        switch (thing.TargetData)
        {
            case BlockData block:
                var (code, special) = LegacyConvertHelper.GetLegacyBlockType(block);
                // A block of random colour has a code of its own in these entries, so its legacy
                // code is replaced.
                var type = code == ELegacyBlockType.BLOCK_RANDOM ? CreationTexts.AnyColour : (int)code;
                return new(type, (int)special, block.condition_value);
            case ObstacleData obstacle:
                var kind = LegacyConvertHelper.GetLegacyObstacleType(obstacle);
                return new(kind + ObjectCreationData.ObstacleCodes, 0, ValueOf(obstacle));
            default:
                // Export passes over a thing that is neither block nor obstacle, as OfType drops
                // the null.
                return null;
        }
    }

    /// <summary>
    /// The single number an entry can carry means something else for each kind of obstacle. A
    /// lazer's direction is written one lower, so 1 becomes 0; kinds not named here write 0.
    /// </summary>
    static int ValueOf(ObstacleData obstacle) =>
        obstacle switch
        {
            WaterMinionData minion => minion.attackDirection,
            HammerData hammer => hammer.damage,
            LazerData lazer => lazer.direction - 1,
            PipeData pipe => pipe.direction,
            GermData germ => germ.create_count,
            _ => 0,
        };
}
