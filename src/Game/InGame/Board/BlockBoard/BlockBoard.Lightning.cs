using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// With the lightning booster, lightning blocks come in place of one colour. Each that goes strikes something elsewhere on the board.
partial class BlockBoard
{
    const int ScoreOfStruckBlock = 100;

    /// <summary>None without the booster, and before the board is filled.</summary>
    public LightningHandler? LightningHandler { get; private set; }

    bool IsLightningRunning => _engine.PassiveItemController?.IsRunningPassiveLightning() == true;

    /// <summary>Lightning blocks have gone that have not struck yet.</summary>
    public bool HasLightningWaiting => LightningHandler?.CheckExplodeLightning() == true;

    void InitLightning() => LightningHandler = new(this);

    /// <summary>Offers the kinds of the first blocks as targets, and those that the stage will bring.</summary>
    public void SetBlockPriority()
    {
        foreach (var block in blocksData.OfType<Block>())
            OfferToLightning(block);
        LightningHandler?.SetPriorityByCreationInfo();
    }

    public void OfferToLightning(Block block) =>
        LightningHandler?.SetPriority(LightningHandler.LIGHTNING_TARGET_TYPE_BLOCK, (int)block.Type);

    /// <summary>A block is hit. True when it is lightning that will now strike, which shows.</summary>
    public bool SetOffLightning(Block block)
    {
        if (LightningHandler?.CheckAndAddExplodedLightningIndex(block.Index) != true)
            return false;
        _engine.gameEffector.DisplayExplodeEffectByType(block);
        return true;
    }

    // --- strikes ---------------------------------------------------------------

    /// <summary>The bolts arrive; those that found no target (-1) strike nothing.</summary>
    public bool ExplodeByLightning(List<int> targets)
    {
        SetWillExplode(targets, EExplodeDamage.DAMAGE_SPECIAL);
        SoundManager.Instance.Play("lightning_attack", Sounds);
        foreach (var target in targets.Where(IsVaildArea))
        {
            var block = blocksData[target];
            if (block is BlockObstacle || _engine.obstacleLayer.IsExist(target))
                CheckObjectExplode(target, EXPLODE_LIGHTNING);
            else if (block is not null)
                Strike(block);
            else
                continue;
            _engine.gameEffector.DisplayExplodeByLightning(target);
        }
        return true;
    }

    void Strike(Block block)
    {
        var index = block.Index;
        if (FiresWhenHit(block))
        {
            _engine.SetAnimation(index, EAnimation.EXPLODE_SPECIAL);
            ExplodeOtherObject(index, EXPLODE_LIGHTNING);
        }
        else
        {
            if (block.Type is NORMAL or BILLIARD_BALL)
                _engine.inGameScoreController!.ApplyScore(index, block.CharacterType, ScoreOfStruckBlock);
            ShowExplosion(block);
            OnBlockExplodeStart(index, -1, EXPLODE_LIGHTNING);
        }
        _engine.boardLayer.ChangeGroundTileToWaterTile(
            index,
            EBoardType.WATER_TILE,
            showEffect: false,
            countMission: true
        );
    }

    /// <summary>Where lightning may strike for a kind of block; for one that is to leave the board, that is the cell below it.</summary>
    public List<int> GetBlockIndiceForLightning(EBlockType type, int conditionValue)
    {
        List<int> cells = [];
        foreach (var block in blocksData)
        {
            if (block is not { IsActive: true } || IsBlockExploding(block.Index))
                continue;
            if (block.IsAffectBySpecial && CheckBlockType(block, type, conditionValue))
            {
                if (LightningHandler?.CheckHitedMatchableObjIndex(block.Index) != true)
                    cells.Add(block.Index);
            }
            else if (block is BlockTriggerable && block.Type == type && CanClearWayOf(block))
                cells.Add(IndexChecker.GetBottomIndex(block.Index));
        }
        return cells;
    }

    /// <summary>Nothing holds the block, and what lies below it can be struck.</summary>
    bool CanClearWayOf(Block block)
    {
        var below = IndexChecker.GetBottomIndex(block.Index);
        if (below < 0 || _engine.obstacleLayer.IsExist(block.Index))
            return false;
        return blocksData[below] is { IsActive: true, IsAffectBySpecial: true }
            || _engine
                .obstacleLayer.GetObstacle(below)
                .Exists(static obstacle =>
                    obstacle.IsActive && !InGameTypeHelper.CheckNotHittableObstacle(obstacle.Type)
                );
    }

    /// <summary>As plain blocks count also the special ones and those of boosters. A condition of 0 takes any.</summary>
    public static bool CheckBlockType(Block block, EBlockType type, int conditionValue) =>
        type == NORMAL
            ? block.Type is (>= NORMAL and <= SPECIAL_BLIV_MAX) or (>= PASSIVE_START and <= PASSIVE_MAX)
            : block.Type == type && (conditionValue == 0 || block.ConditionValue == conditionValue);

    // --- special lightning -------------------------------------------------------

    /// <summary>Plain blocks go, and count for what they were, to make room for lightning.</summary>
    public void ConvertBlockToLightning(List<int> targets)
    {
        foreach (var index in targets)
        {
            RemoveBlock(index, isCheckMission: true);
            SoundManager.Instance.Play("create_special_lightning", Sounds);
            _engine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_CREATE_SPECIAL_LIGHTNING, "play", index);
        }
    }

    public void CreateLightBlock(List<int> targets)
    {
        foreach (var index in targets)
        {
            var block = CreateBlock<BlockLightning>(
                index,
                PASSIVE_LIGHTNING,
                ECharacterType.LIGHTNING,
                initSprite: false
            )!;
            block.IsConverted = true;
            block.View?.Appear();
        }
    }

    /// <summary>All blocks of the special lightning go at once. Where one is covered, its obstacle takes the hit and no bolt comes of it.</summary>
    public void RemoveAndExplodeSpecialLightning()
    {
        var exploded = LightningHandler!.ExplodedList;
        var cells = exploded.ToArray();
        exploded.Clear();
        foreach (var index in cells)
        {
            if (_engine.obstacleLayer.IsExist(index))
            {
                _explodeList.Remove(index);
                HitObstaclesAt(index, NONE);
                continue;
            }
            exploded.Add(index);
            SoundManager.Instance.Play("create_lightning_bliv", Sounds);
            _engine.gameEffector.DisplayDragonBoneAnimation(EInGameEffect.DB_EXPLODE_LIGHTNING, "play", index);
            ExplodeOtherObject(index, MATCH_SINGLE_THREE);
            RemoveBlock(index, isCheckMission: true);
        }
        Water?.AddMatchedIndex(exploded);
        Water?.ChangeWaterTileImmediately();
        CheckExplodeListDone();
    }
}
