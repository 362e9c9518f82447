namespace Zemvora2;

/// <summary>Keeps removed blocks for the next ones, by kind.</summary>
public static class BlockPool
{
    static readonly (EBlockType Type, int Count)[] _atStart =
    [
        (EBlockType.NORMAL, 45),
        (EBlockType.SPECIAL_BLIV_STRIPE_H, 15),
        (EBlockType.SPECIAL_BLIV_STRIPE_V, 15),
        (EBlockType.SPECIAL_BLIV_CIRCLE, 10),
        (EBlockType.SPECIAL_BLIV_RANDOM, 5),
    ];

    /// <summary>Far beside the board.</summary>
    static readonly Vector2 HIDE_POS = new(EConfig.Screen.BASE_GAME_HEIGHT * 3, 0);

    static readonly Dictionary<EBlockType, Queue<Block>> _parked = [];
    static SceneObject? _parent;

    /// <summary>Below this object blocks wait.</summary>
    public static void RegistBlockPool(SceneObject parent) => _parent = parent;

    /// <summary>Makes the blocks that a cascade needs at once. Without a window they cost next to nothing when they are needed.</summary>
    public static void CreatePool()
    {
        if (App.IsHeadless)
            return;
        foreach (var (type, count) in _atStart)
            CreatePool(type, count);
    }

    /// <summary>Makes so many blocks of a kind ahead; none of the kinds that are no blocks.</summary>
    public static void CreatePool(EBlockType type, int count)
    {
        for (var i = 0; i < count; i++)
        {
            if (Make(type) is not { } block)
                continue;
            block.Name = $"NORMAL_BLOCK_{i}";
            Park(block, type);
        }
    }

    static Block? Make(EBlockType type)
    {
        if (BlockKinds.Make(type) is not { } block)
            return null;
        new SceneObject(block.GetType().Name, _parent).Add(block);
        if (!App.IsHeadless)
            block.View = block.Object.Add(new BlockView(block));
        return block;
    }

    static void Park(Block block, EBlockType type)
    {
        block.Clear();
        block.Object.SetParent(_parent, keepWorld: false);
        block.Object.Position = new(HIDE_POS, 0);
        if (!_parked.TryGetValue(type, out var queue))
            _parked[type] = queue = new();
        queue.Enqueue(block);
    }

    /// <summary>A block of the kind, still without a record; none for kinds that are no blocks.</summary>
    public static Block? GetBlockObject(EBlockType type)
    {
        if (_parked.TryGetValue(type, out var queue))
            while (queue.TryDequeue(out var parked))
                if (parked.Exists())
                    return parked;
        return Make(type);
    }

    /// <summary>A block that waits already stays where it is.</summary>
    public static void ReturnToPool(Block? block)
    {
        if (block is null)
            KzmDebug.LogWarning("Error - ReturnPool Block is NULL!!");
        else if (block.Exists() && block.Data is { } record)
            Park(block, record.Kind);
    }

    /// <summary>Puts a block of the record's kind in the place of another, which goes back.</summary>
    public static Block? ChangeBlockObject(Block source, BlockData record)
    {
        if (GetBlockObject(record.Kind) is not { } block)
            return null;
        block.SetData(record);
        block.Object.SetParent(source.Object.Parent, keepWorld: false);
        block.Object.Position = source.Object.Position;
        block.DrawItem();
        // A capsule that holds the block holds on to the new one.
        foreach (var held in source.Object.AllInChildren<Obstacle>().ToArray())
            held.Object.SetParent(block.Object, keepWorld: false);
        ReturnToPool(source);
        return block;
    }

    /// <summary>The stage is over: every waiting block goes.</summary>
    public static void ReleasePool()
    {
        foreach (var block in _parked.Values.SelectMany(static queue => queue))
            if (block.Exists())
                block.Object.Destroy();
        _parked.Clear();
        _parent = null;
    }
}
