namespace Zemvora2.InGame;

/// <summary>The blocks of the played stage: which stands where, what matches, what explodes and what falls.</summary>
public sealed partial class BlockBoard
{
    readonly GameEngine _engine;
    readonly LocalStageData _stage;
    readonly MatchChecker _matchChecker;
    readonly HintFinder _hintFinder;
    BlockStable? _blockStable;

    /// <summary>The block of each cell, or none. The rules of gravity move blocks in it directly.</summary>
    public readonly Block?[] blocksData;

    /// <summary>The arrays have a place for each cell, or arrayCount of them when that is at least a standard board.</summary>
    public BlockBoard(GameEngine engine, int arrayCount = 0)
    {
        const int standard = EConfig.Screen.REGULAR_SIZE * EConfig.Screen.REGULAR_SIZE;
        blocksData = new Block?[arrayCount >= standard ? arrayCount : EConfig.Screen.BLOCK_TOTAL];
        _initCharacterTypes = new ECharacterType[blocksData.Length];
        _engine = engine;
        _stage =
            engine.StageData.GetStage()
            ?? throw new InvalidOperationException("No stage is selected, so there is no board to make");
        _matchChecker = new(engine);
        _hintFinder = new(engine, HintFinder.EFindMode.FASTEST);
        _willExplode = new int[blocksData.Length];
        _moveToSpBlock = new int[blocksData.Length];
        BlockPool.RegistBlockPool(engine.blockObjectPool);
        BlockPool.CreatePool();
    }

    /// <summary>Cells that blocks leave and enter through warps.</summary>
    public IReadOnlyList<int> WarpOutTrigger { get; private set; } = [];
    public IReadOnlyList<int> WarpInTrigger { get; private set; } = [];

    /// <summary>Once the triggers exist.</summary>
    public void SetWarpTriggerInfo()
    {
        WarpInTrigger = _engine.triggerLayer.GetTriggerIndexes(ETriggerType.WARP_IN) ?? [];
        WarpOutTrigger = _engine.triggerLayer.GetTriggerIndexes(ETriggerType.WARP_OUT) ?? [];
    }

    /// <summary>The end of the stage.</summary>
    public void Clear()
    {
        BlockPool.ReleasePool();
        RemoveAllBlocks(isPlay: false);
        IS_SLIDING_STEP2 = false;
    }

    /// <summary>With isPlay the blocks are left standing.</summary>
    public void RemoveAllBlocks(bool isPlay)
    {
        if (!isPlay)
        {
            foreach (var block in blocksData)
                block?.Release();
            Array.Clear(blocksData);
        }
        InGameDataManager.it.Dispose();
    }

    public void ResetAfterSliding()
    {
        LightningHandler?.ResetAfterSliding();
        hitedMagneticInfo.Clear();
    }

    public void ResetAfterFlowComplete()
    {
        randomExceptionList.Clear();
        LightningHandler?.Reset();
    }

    /// <summary>Never: unlike the layers, the board has no work left after the turn's steps.</summary>
    public bool IsNeedExecute() => false;

    // --- cells -------------------------------------------------------------

    public static bool IsVaildArea(int index) => index >= 0 && index < EConfig.Screen.BLOCK_TOTAL;

    /// <summary>New blocks enter the cell below this one by a rule of the stage.</summary>
    public bool HasCreation(int index) => _stage.blockCreationInfo.HasCreation(index);

    public Block? GetBlock(int index)
    {
        if (IsVaildArea(index))
            return blocksData[index];
        KzmDebug.LogError($"[BlockBoard] GetBlock param has invalid index -> {index}");
        return null;
    }

    public void SetBlock(int index, Block? block)
    {
        if (!IsVaildArea(index))
        {
            KzmDebug.LogError($"[BlockBoard] SetBlock invalid index {index}");
            return;
        }
        blocksData[index] = block;
        block?.Index = index;
        InGameDataManager.it.SetBlockPossession(index, block is not null);
    }

    /// <summary>Shows or hides the block of a cell.</summary>
    public void SetActive(int index, bool isShown)
    {
        if (blocksData[index] is { } block)
            block.Object.SetActive(isShown);
        else
            KzmDebug.LogError($"BlockBoard.SetActive blockData[{index}] is null");
    }

    public static void RedrawBlock(Block block) => block.DrawItem();

    /// <summary>The block of each source takes the target of the same place in the list, all at once; nothing moves on screen.</summary>
    public void Rotate(IReadOnlyList<int> sources, IReadOnlyList<int> targets)
    {
        var blocks = sources.Select(GetBlock).ToList();
        foreach (var (target, block) in targets.Zip(blocks))
            SetBlock(target, block);
    }

    /// <summary>Exchanges two blocks on the board; nothing moves on screen.</summary>
    public void SwapBlockData(int a, int b)
    {
        var (first, second) = (GetBlock(a), GetBlock(b));
        SetBlock(a, second);
        SetBlock(b, first);
    }

    public void RemoveBlock(int index, bool isCheckMission)
    {
        if (IsVaildArea(index) && blocksData[index] is { } block)
            RemoveBlock(block, isCheckMission);
    }

    /// <summary>Takes a block off the board; with isCheckMission it counts for the goals. Without isCheckData its cell is left to the caller.</summary>
    public void RemoveBlock(Block block, bool isCheckMission, bool isCheckData = true)
    {
        if (isCheckMission)
            CountBlockMission(block);
        if (isCheckData && IsVaildArea(block.Index) && blocksData[block.Index] == block)
            SetBlock(block.Index, null);
        EndExplosion(block.Index);
        BlockPool.ReturnToPool(block);
    }

    /// <summary>A block that goes for another reason will not report the end of its explosion.</summary>
    void EndExplosion(int index)
    {
        if (_explodeList.Remove(index))
            CheckExplodeListDone();
    }

    /// <summary>Puts a block of another kind in the place of one; none when the kind is no block.</summary>
    Block? Replace(Block old, BlockData record)
    {
        var isLocked = !old.IsActive;
        if (BlockPool.ChangeBlockObject(old, record) is not { } block)
            return null;
        if (isLocked)
            block.SetLockWithChangingFace(true);
        EndExplosion(record.index);
        SetBlock(record.index, block);
        block.View?.Appear();
        return block;
    }

    /// <summary>Makes the block of a record and places it on its cell's middle; the board does not hold it yet.</summary>
    public Block? CreateSingleBlock(BlockData record)
    {
        record.character_type = DecideCharacterType(record);
        if (record.character_type == ECharacterType.LIGHTNING)
            record.Kind = EBlockType.PASSIVE_LIGHTNING;
        if (BlockPool.GetBlockObject(record.Kind) is not { } block)
            return null;
        block.Object.Name = $"NORMAL_BLOCK_{record.index}";
        block.SetData(record);
        block.Object.SetParent(_engine.blockLayer, keepWorld: false);
        block.Object.Position = new(Coordinate.ToPosition(record.index, excludeMinusIndex: false), 0);
        block.DrawItem();
        return block;
    }

    public Block? CreateSingleBlock(
        int index,
        EBlockType type,
        ECharacterType colour,
        int condition = 0,
        bool initSprite = true
    ) => CreateSingleBlock(new BlockData(index, type, colour, condition) { initSprite = initSprite });

    /// <summary>Makes a block and puts it into its cell.</summary>
    public Block? CreateBlock(
        int index,
        EBlockType type,
        ECharacterType colour,
        int condition = 0,
        bool initSprite = true
    )
    {
        var block = CreateSingleBlock(index, type, colour, condition, initSprite);
        SetBlock(index, block);
        return block;
    }

    /// <summary>The same, for those who know the block's class; none when it is of another.</summary>
    public T? CreateBlock<T>(
        int index,
        EBlockType type,
        ECharacterType colour,
        int condition = 0,
        bool initSprite = true
    )
        where T : Block => CreateBlock(index, type, colour, condition, initSprite) as T;

    /// <summary>Turns a block into another kind. It keeps its colour, and its condition unless another is given.</summary>
    public Block? ChangeBlockType(int index, EBlockType type, int condition = 0)
    {
        if (blocksData[index] is not { } old)
        {
            KzmDebug.LogError($"BlockBoard.ChangeBlockType blockData[{index}] is null");
            return null;
        }
        var colour =
            !InGameTypeHelper.IsColorVariedBlock(type) ? ECharacterType.NONE
            : old.CharacterType is ECharacterType.NONE or ECharacterType.LIGHTNING
                ? GetBlockCharacterTypeExcept(ColourOfLightning)
            : old.CharacterType;
        return Replace(old, new(index, type, colour, condition != 0 ? condition : old.ConditionValue));
    }

    public int GetBlockCount(EBlockType type) => blocksData.Count(block => block?.Type == type);

    public int GetBlockCount(EBlockType type, ECharacterType colour, int condition) =>
        blocksData.Count(block =>
            block?.Type == type && block.CharacterType == colour && block.ConditionValue == condition
        );
}
