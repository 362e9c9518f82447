namespace Zemvora2.InGame;

// What a removal does to the obstacles and tiles at and around its cell. Each removal first marks its cells and spends the marks when it gets there.
partial class BlockBoard
{
    /// <summary>Pending damage of each cell: a sum of <see cref="EExplodeDamage"/> marks.</summary>
    readonly int[] _willExplode;

    /// <summary>Mission blocks that grow by this turn's matches.</summary>
    readonly List<int> _upgradeMatchableMisionBlockList = [];

    /// <summary>A cell that only a match has marked takes nothing more: the match wins over a blast that crosses it.</summary>
    public void SetWillExplode(int index, int damage)
    {
        if (IsVaildArea(index) && _willExplode[index] != EExplodeDamage.DAMAGE_NORMAL)
            _willExplode[index] += damage;
    }

    public void SetWillExplode(List<int> cells, int damage)
    {
        foreach (var index in cells)
            SetWillExplode(index, damage);
    }

    public void ClearWillExplode(int index)
    {
        if (IsVaildArea(index))
            _willExplode[index] = EExplodeDamage.DAMAGE_NONE;
    }

    /// <summary>A block that goes when it is hit stands there.</summary>
    public bool IsWillExplodeBlock(int index) =>
        blocksData[index] is { } block && !(InGameTypeHelper.IsBlockTypeObstacle(block) && block.ConditionValue > 1);

    /// <summary>Spends one mark of each sort: a blast hits what stands on the cell, a match also what stands around it.</summary>
    public void CheckObjectExplode(int index, ERemoveBlockInfo kind)
    {
        if (_willExplode[index] >= EExplodeDamage.DAMAGE_OTHER)
            _willExplode[index] -= EExplodeDamage.DAMAGE_OTHER;
        if (_willExplode[index] >= EExplodeDamage.DAMAGE_SPECIAL)
        {
            _willExplode[index] -= EExplodeDamage.DAMAGE_SPECIAL;
            HitBlockObstacleByBlockExplode(index, null, kind);
            _engine.obstacleLayer.HitObstacle(index, null, kind, ECharacterType.NONE);
        }
        if (_willExplode[index] is < EExplodeDamage.DAMAGE_NORMAL or >= EExplodeDamage.DAMAGE_SPECIAL)
            return;
        _willExplode[index] -= EExplodeDamage.DAMAGE_NORMAL;
        var around = IsIncludingBlockObstacleExist(index) ? null : IndexChecker.GetFourDirectionIndices(index);
        HitBlockObstacleByBlockExplode(index, around, kind);
        _engine.obstacleLayer.HitObstacle(index, around, kind, blocksData[index]?.CharacterType ?? ECharacterType.NONE);
    }

    /// <summary>One hit on what stands on the cell, in place of whatever was pending there.</summary>
    void HitObstaclesAt(int index, ERemoveBlockInfo kind)
    {
        _willExplode[index] = EExplodeDamage.DAMAGE_SPECIAL;
        CheckObjectExplode(index, kind);
    }

    public bool IsIncludingBlockObstacleExist(int index) =>
        _engine.obstacleLayer.GetObstacle(index, EObstacleAttributeType.IncludeBlock).Count > 0;

    /// <summary>The block of a cell goes, and what is at and around the cell feels it.</summary>
    public void ExplodeOtherObject(int index, ERemoveBlockInfo kind)
    {
        if (blocksData[index] is { IsInteractableAtMatch: false } || _engine.obstacleLayer.IsExist(index))
            return;
        CheckObjectExplode(index, kind);
        _engine.boardLayer.NotifyFromBlockBoard(EBlockBoardState.StartExplodeBlockDirection, index, kind);
    }

    /// <summary>Hits the blocks that take hits: those around the cell, or without a list that of the cell itself.</summary>
    public void HitBlockObstacleByBlockExplode(int index, List<int>? around, ERemoveBlockInfo kind)
    {
        foreach (var cell in around ?? [index])
            HitBlockObstacle(cell, kind);
    }

    void HitBlockObstacle(int index, ERemoveBlockInfo kind)
    {
        if (blocksData[index] is not BlockObstacle { IsActive: true } block || _engine.obstacleLayer.IsExist(index))
            return;
        block.Hit(kind);
        _engine.gameEffector.DisplayExplodeEffectByType(block);
        CheckBlockObstacleCondition(block);
    }

    /// <summary>Removes a block that has no hits left.</summary>
    public void CheckBlockObstacleCondition(BlockObstacle block)
    {
        if (block.ConditionValue != 0)
            return;
        if (block is BlockMagnetic)
            SoundManager.Instance.Play("magnetic_explosion", Sounds);
        if (block is BlockBorteki)
            SoundManager.Instance.Play($"borteki_remove_{Rand.Looks.Range(1, 4)}", Sounds);
        var type = block.Type;
        RemoveBlock(block, isCheckMission: true);
        _engine.DecreaseMissionCount(type);
    }

    /// <summary>At the end of the explosions the matched mission blocks grow.</summary>
    public void UpgradeMatchableBlockObject()
    {
        if (_upgradeMatchableMisionBlockList.Count == 0)
            return;
        foreach (var index in _upgradeMatchableMisionBlockList)
            ExplodeOtherObject(index, ERemoveBlockInfo.NONE);
        Queue(new() { id = EAnimation.UPGRADE_MATCHABLE_BLOCK, indexs = [.. _upgradeMatchableMisionBlockList] });
        LightningHandler?.AddHitedMatchableObj(_upgradeMatchableMisionBlockList);
    }

    public void ClearUpgradeMatchableMissionBlockList() => _upgradeMatchableMisionBlockList.Clear();

    /// <summary>Adds an item to the board's animations unless an equal one waits there.</summary>
    void Queue(InGameAnimationInfo item)
    {
        if (!_engine.animController.IsExistAnimation(item))
            _engine.animController.AddAnimationList(item, false);
        _engine.animController.StartAnimations();
    }
}
