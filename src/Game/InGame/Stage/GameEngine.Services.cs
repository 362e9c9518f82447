using Zemvora2.InGame;

namespace Zemvora2;

// What the board, the handlers, the effects and the items ask of the stage.
public sealed partial class GameEngine
{
    readonly Dictionary<EBlockType, int> _madeSpecialBlockDic = [];

    /// <summary>The block on a cell; with isRemove the cell is emptied.</summary>
    public Block? GetBlock(int index, bool isRemove = false)
    {
        if (index is < 0 or EConfig.InGameSetting.CREATED_BLOCK_FLAG)
            return null;
        if (isMapSetting)
            blockBoard ??= new(this); // a map tool builds its board outside play
        if (blockBoard is null)
            return null;
        var block = blockBoard.GetBlock(index);
        if (isRemove)
            blockBoard.SetBlock(index, null);
        return block;
    }

    public bool SetBlock(int index, Block? block)
    {
        blockBoard?.SetBlock(index, block);
        return blockBoard is not null;
    }

    public EBlockType GetBlockType(int index) => GetBlock(index)?.Type ?? EBlockType.EMPTY;

    public ECharacterType GetCharacterType(int index) => GetBlock(index)?.CharacterType ?? ECharacterType.NONE;

    public Block? GetNormalBlock(int index, bool checkSpecialType, bool checkObstacle) =>
        GetBlock(index) is { } block
        && !(checkSpecialType && InGameTypeHelper.IsSpecialBliv(block))
        && !(checkObstacle && obstacleLayer.IsExist(index))
            ? block
            : null;

    public bool IsNormalBlockIndex(int index, bool checkSpecialType, bool checkObstacle) =>
        GetNormalBlock(index, checkSpecialType, checkObstacle) is { } block
        && (InGameTypeHelper.IsNormalBlock(block) || InGameTypeHelper.IsSpecialBliv(block));

    public List<Block> GetNormalBlocks()
    {
        List<Block> blocks = [];
        for (var cell = 0; cell < EConfig.Screen.BLOCK_TOTAL; cell++)
            if (GetNormalBlock(cell, true, true) is { } block && InGameTypeHelper.IsNormalBlock(block))
                blocks.Add(block);
        return blocks;
    }

    /// <summary>Cells that hold a plain block and nothing else; isInit: as the stage file has them, before the obstacles exist.</summary>
    public List<int> GetCompletelyNormalBlockIndexList(bool isInit)
    {
        var isLightningRunning = PassiveItemController?.IsRunningPassiveLightning() == true;
        List<int> cells = [];
        for (var cell = 0; cell < EConfig.Screen.BLOCK_TOTAL; cell++)
        {
            if (
                !StageData.IsStageExist(cell, false)
                || GetBlock(cell) is not { } block
                || !InGameTypeHelper.IsNormalBlock(block)
            )
                continue;
            if (isLightningRunning && block.CharacterType == ECharacterType.KETRAB)
                continue;
            if (isInit ? StageData.GetObstacleData(cell) is { Count: > 0 } : obstacleLayer.IsExist(cell))
                continue;
            cells.Add(cell);
        }
        return cells;
    }

    /// <summary>So many of those cells by lot, or as many as there are. The cells of a lesson are left alone.</summary>
    public List<int> PickPlainCells(int count, bool isInit = false)
    {
        var cells = GetCompletelyNormalBlockIndexList(isInit);
        cells.RemoveAll(IsKeptForLesson);
        Rand.Game.Shuffle(cells);
        return cells[..Math.Min(count, cells.Count)];
    }

    public List<Obstacle> GetObstacle(int index) => obstacleLayer.GetObstacle(index);

    public void ChangeBlockType(int index, EBlockType type) => blockBoard?.ChangeBlockType(index, type);

    public void RemoveBlock(int index, bool checkMission) => blockBoard?.RemoveBlock(index, checkMission);

    public void SetActiveBlock(int index, bool isShown) => blockBoard?.SetActive(index, isShown);

    /// <summary>The block of each source takes the target at the same place in the list; the lists give the direction.</summary>
    public void RotateBlockData(IReadOnlyList<int> sources, IReadOnlyList<int> targets) =>
        blockBoard?.Rotate(sources, targets);

    public void RotateObstacleData(IReadOnlyList<int> sources, IReadOnlyList<int> targets) =>
        obstacleLayer.Rotate(sources, targets);

    public void UpdateObjectOrderInLayer() => triggerLayer.UpdateObjectOrderInLayer(false);

    /// <summary>Queues a board animation, after a pause when a delay is given. One that already waits for the same cell is not queued twice, unless ignoreExist.</summary>
    public void SetAnimation(
        int index,
        EAnimation animation,
        float delay = 0,
        List<int>? targets = null,
        bool ignoreExist = false,
        object? param = null,
        bool asFirst = false
    )
    {
        var item = new InGameAnimationInfo
        {
            id = animation,
            indexs = [index],
            targetIndexs = targets is null ? [] : [.. targets],
            param = param,
        };
        if (!ignoreExist && animController.IsExistAnimation(item))
            return;
        if (delay > 0)
            animController.AddIdleAnimation(delay);
        animController.AddAnimationList(item, asFirst);
        animController.StartAnimations();
    }

    public void AddSpecialBlockMadeCount(EBlockType type, int count) =>
        _madeSpecialBlockDic[type] = GetSpecialBlockMadeCount(type) + count;

    public int GetSpecialBlockMadeCount(EBlockType type) => _madeSpecialBlockDic.GetValueOrDefault(type);

    /// <summary>An item was used in this turn; the obstacles then skip theirs.</summary>
    public bool IsItemUsed() => ActiveItemController?.IsItemUsed == true;

    // --- missions ----------------------------------------------------------

    public void CheckMissionAndDelayCount(Block? block, ERemoveBlockInfo info = ERemoveBlockInfo.NONE) =>
        MissionController?.CheckMissionAndDelayCount(block, info);

    public bool CheckCurrMission(MissionController.EMissionClearType type) =>
        MissionController?.GetMissionClearType() == type;

    public MissionController.EMissionClearType GetCurrMissionClearType() =>
        MissionController?.GetMissionClearType() ?? MissionController.EMissionClearType.None;

    /// <summary>Counts one removed object of a kind: an <see cref="EBlockType"/>, <see cref="EObstacleType"/> or <see cref="EBoardType"/>.</summary>
    public void DecreaseMissionCount(Enum kind) => MissionController?.DecreaseMissionCount(kind);

    public void DecreaseMissionCountBySpecialBlock(Block block) =>
        MissionController?.DecreaseMissionCountBySpecialBlock(block);

    public void DecreaseMissionCountByOrder(MissionController.ESubMissionOrder order) =>
        MissionController?.DecreaseMissionCountByOrder(order);

    public void UpdateMissionCount() => MissionController?.UpdateMissionCount();

    public bool HasOnlyOneSubMission() => MissionController?.HasOnlyOneSubMission() == true;

    /// <summary>Counts a carried block that leaves the board.</summary>
    public void ResetMissionMustBeCounted(Block block)
    {
        if (block.Type is EBlockType.METEOLITE or EBlockType.BORTEKI or EBlockType.BILLIARD_BALL)
            DecreaseMissionCount(block.Type);
        else if (block.Type == EBlockType.ENERGY_LOCK_KEY)
            blockBoard?.PlayLazerCharging(block.Index, block);
    }

    /// <summary>Locks open when enough blocks of their colour have gone.</summary>
    public void RecordRemovedInfo(Block block) => obstacleLayer.CountForLocks(block);

    /// <summary>Does nothing: no stage plays itself.</summary>
    public void ProcessAutoPlay() { }

    public string GetWorldTypeAndStageIdForLogging() =>
        $"world : {GameManager.GetCurrWorldType()}, stage : {GameManager.GetCurrStage()}";
}
