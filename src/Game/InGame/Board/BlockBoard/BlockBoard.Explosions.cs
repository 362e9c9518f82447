using static Zemvora2.EAnimation;
using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// Blocks that go. A special block that is reached joins the animation queue and fires when its turn comes, so a chain goes on step by step.
partial class BlockBoard
{
    const float DelayOfMultipliedSpecial = 0.1f,
        ScaleOfExplodedBlock = 0.5f;

    /// <summary>Cells whose block is on its way out.</summary>
    readonly HashSet<int> _explodeList = [];

    /// <summary>Cells whose obstacles took the hit of a random block, which then passes over the block there.</summary>
    public readonly List<int> randomExceptionList = [];
    bool _isWaitAnimationDone;

    /// <summary>The removals of this step still wait for the animation queue; until then no blast that plays there ends the step.</summary>
    bool _hasRemovalsWaiting;

    const int HighestBlast = 5;
    int _blasts;

    /// <summary>Each blast of a chain sounds higher than the last, up to an octave.</summary>
    public void PlayBlastSound(string clip) =>
        SoundManager.Instance.Play(clip, Sounds).Raise(Math.Min(_blasts++, HighestBlast));

    /// <summary>Blocks are on their way out, and the end of that is still to be reported.</summary>
    public bool IsExploding => _isWaitAnimationDone || _explodeList.Count > 0;

    public bool IsBlockExploding(int index) => _explodeList.Contains(index);

    /// <summary>Carries out the given removals, or else those of this step, once the animation queue is idle. The step ends by itself.</summary>
    public void ExplodeBlockList(List<RemoveBlocksInfo>? removals = null)
    {
        _hasRemovalsWaiting = true;
        _engine.RunTurn(Co_ExplodeBlockList(removals is { Count: > 0 } ? removals : _remBlocksInfo));
    }

    IEnumerator Co_ExplodeBlockList(List<RemoveBlocksInfo> removals)
    {
        while (!_engine.animController.CheckEmptyQueue())
            yield return null;
        // Handlers that hear of the hits change the list and its records.
        var records = removals.ToArray();
        var newSpecials = records.SelectMany(static record => record.changeSpIndex).ToHashSet();
        foreach (var record in records)
            if (record.specialMatchType != COMBINE_RANDOM_RANDOM)
                Explode(record, newSpecials);
        PresentEveryColour(
            Array.FindAll(records, static record => record.specialMatchType == COMBINE_RANDOM_RANDOM),
            records.Length
        );
        _hasRemovalsWaiting = false;
        CheckExplodeListDone();
    }

    /// <summary>Two random blocks: the animation queue takes one colour after the other.</summary>
    void PresentEveryColour(RemoveBlocksInfo[] colours, int count)
    {
        if (colours.Length == 0)
            return;
        Queue(new() { id = EXPLODE_RANDOMBLIV_RANDOMBLIV, indexs = [.. colours[0].explodeSpIndex] });
        var seconds = EConfig.InGameSetting.DOUBLE_RNADOM_EFFECT_PLAY_TIME / Math.Max(1, count - 1);
        foreach (var colour in colours)
            _engine.animController.AddAnimationList(
                new()
                {
                    id = EXPLODE_RANDOMBLIV_ANOTHER,
                    targetIndexs = [.. colour.indexs],
                    time = seconds,
                },
                false
            );
        _engine.animController.AddAnimationList(new() { id = EXPLODE_RANDOMBLIV_RANDOMBLIV_END }, false);
    }

    void Explode(RemoveBlocksInfo record, HashSet<int> newSpecials)
    {
        var kind = record.specialMatchType;
        if (kind is <= ACTION_SPECIAL_BLOCK or >= EXPLODE_SINGLE_STRIPE)
            Water?.AddMatchedIndex(record.indexs, record.changeSpIndex);
        record.indexs = [.. record.indexs.Distinct()];
        Rainbow?.AddMatchIndex(record.indexs);
        var isPlain = true;
        foreach (var index in record.indexs.ToArray())
        {
            if (_engine.obstacleLayer.IsExist(index))
                HitObstaclesOfRecord(index, kind);
            else if (blocksData[index] is not { } block || IsBlockExploding(index))
                continue;
            else if (!InGameTypeHelper.IsSpecialBliv(block))
                ExplodeBlockOfRecord(block, kind);
            else if (kind == ACTIVE_CLICK_BLIV)
                _engine.SetAnimation(index, EXPLODE_SPECIAL);
            else
            {
                isPlain = false;
                ExplodeSpecialOfRecord(block, record, isNew: newSpecials.Contains(index));
            }
        }
        if (isPlain)
            _engine.inGameScoreController!.ApplyScoreUsingRBI(record);
    }

    /// <summary>The cell takes a hit for each obstacle on it that is in play; its block stays.</summary>
    void HitObstaclesOfRecord(int index, ERemoveBlockInfo kind)
    {
        var hits = _engine.obstacleLayer.GetObstacle(index).Count(static obstacle => obstacle.IsActive);
        for (var hit = 0; hit < hits; hit++)
        {
            HitObstaclesAt(index, kind);
            randomExceptionList.Add(index);
        }
    }

    /// <summary>A swapped special has fired with the record and only goes; any other fires next. A random block spares those made in this step.</summary>
    void ExplodeSpecialOfRecord(Block block, RemoveBlocksInfo record, bool isNew)
    {
        var (index, kind) = (block.Index, record.specialMatchType);
        if (record.explodeSpIndex.Contains(index))
        {
            ShowOwnSpecial(block, record);
            ExplodeBlockOfRecord(block, kind);
            return;
        }
        if (RemoveBlocksInfo.IsNormalExplode(kind))
            ExplodeOtherObject(index, kind);
        if (kind == EXPLODE_SINGLE_RANDOM && isNew)
            return;
        var delay = kind is COMBINE_STRIPE_RANDOM or COMBINE_CIRCLE_RANDOM ? DelayOfMultipliedSpecial : 0;
        _engine.SetAnimation(index, EXPLODE_SPECIAL, delay);
    }

    void ExplodeBlockOfRecord(Block block, ERemoveBlockInfo kind)
    {
        var index = block.Index;
        if (block is BlockFireCracker || block is BlockSteel && RemoveBlocksInfo.IsNormalExplode(kind))
        {
            _engine.SetAnimation(index, EXPLODE_SPECIAL);
            return;
        }
        var isSwept = kind == EXPLODE_SINGLE_RANDOM; // the random block's sweep shows those
        if (SetOffLightning(block))
            Water?.ChangeWaterTileImmediately();
        else if (!isSwept)
            _engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(block.Index));
        OnBlockExplodeStart(index, _moveToSpBlock[index], isSwept ? MATCH_SINGLE_RANDOM : kind);
    }

    /// <summary>One of the two swapped specials goes itself.</summary>
    void ShowOwnSpecial(Block block, RemoveBlocksInfo record)
    {
        if (InGameTypeHelper.IsStripeBliv(block))
        {
            SoundManager.Instance.Play("explosion_stripe", Sounds);
            _engine.gameEffector.DisplayScoreEffect(Coordinate.ToPosition(block.Index), block.CharacterType, 1000);
        }
        else if (InGameTypeHelper.IsCircleBliv(block))
        {
            SoundManager.Instance.Play("explosion_circle", Sounds);
            _engine.gameEffector.DisplayScoreEffect(Coordinate.ToPosition(block.Index), block.CharacterType, 3750);
        }
        else
            _engine.SetAnimation(
                block.Index,
                EXPLODE_NORMAL_WITH_RANDOM,
                targets: record.indexs.FindAll(index => !record.explodeSpIndex.Contains(index))
            );
    }

    void ShowExplosion(Block block)
    {
        if (!SetOffLightning(block))
            _engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(block.Index));
    }

    // --- one block ---------------------------------------------------------

    /// <summary>Starts the removal of a block: it flies to the target cell, or shrinks when that is -1. What is around it feels it.</summary>
    public void OnBlockExplodeStart(int index, int target, ERemoveBlockInfo kind, bool isExplodeOther = true)
    {
        switch (blocksData[index])
        {
            case null:
                CheckExplodeListDone();
                break;
            case BlockObstacle:
                CheckObjectExplode(index, kind);
                return;
            case { IsRemovable: false } standing and not BlockMatchableObj:
                HitSteel(index, standing, kind);
                return;
            case not null when IsBlockExploding(index):
                Rainbow?.SetRainbowTileBySpecial(index);
                return;
            case BlockMatchableObj mission when target < 0:
                GrowOrRemove(mission);
                break;
            case var block:
                StartRemoval(block, target);
                break;
        }
        if (isExplodeOther)
            ExplodeOtherObject(index, kind);
    }

    /// <summary>Matched gem stones and ships fly to the one among them that grows, other blocks to their new special.</summary>
    void StartRemoval(Block block, int target)
    {
        var index = block.Index;
        _explodeList.Add(index);
        LightningHandler?.CheckAndAddExplodedLightningIndex(index);
        block.SetBlockState(EBlockState.HIT);
        var seconds = EConfig.InGameSetting.BLOCK_MOVE_TO_SP_BLOCK_TIME;
        if (block is BlockMatchableObj)
        {
            LetGrow(target);
            seconds = EConfig.InGameSetting.MATCHABLE_MISSION_BLOCK_DRIVEN_TIME;
        }
        var way =
            target >= 0
                ? block.Object.MoveTo(Coordinate.ToPosition(target), seconds)
                : block.Object.ScaleTo(ScaleOfExplodedBlock, EConfig.InGameSetting.BLOCK_EXPLODE_TIME);
        way.Ease(Eases.Linear).OnDone(() => OnBlockExplodeComplete(index));
    }

    /// <summary>A gem stone or ship is hit where it stands.</summary>
    void GrowOrRemove(BlockMatchableObj block)
    {
        if (block.ConditionValue == BlockMatchableObj.MATCHABLE_OBJ_START_CONDITION)
            LetGrow(block.Index);
        else if (block.IsRemovable)
            RemoveBlock(block, isCheckMission: true);
    }

    void LetGrow(int index)
    {
        if (_upgradeMatchableMisionBlockList.Contains(index))
            return;
        _upgradeMatchableMisionBlockList.Add(index);
        LightningHandler?.AddHitedMatchableObj(index);
    }

    /// <summary>Steel stays; every match and every blast of other steel counts.</summary>
    void HitSteel(int index, Block block, ERemoveBlockInfo kind)
    {
        var counts = RemoveBlocksInfo.IsNormalExplode(kind) || kind is EXPLODE_STEEL_STRIPE or EXPLODE_STEEL_CIRCLE;
        if (!counts || !InGameTypeHelper.IsSteelBlock(block))
            return;
        _engine.gameEffector.DisplayExplodeEffectByType(block);
        _engine.CheckMissionAndDelayCount(block);
        ExplodeOtherObject(index, NONE);
    }

    public void OnBlockExplodeComplete(int index)
    {
        _explodeList.Remove(index);
        if (!_upgradeMatchableMisionBlockList.Contains(index))
            RemoveBlock(index, isCheckMission: true);
        CheckExplodeListDone();
    }

    /// <summary>Ends the explosion step once nothing is on its way any more. It may be called as often as one likes.</summary>
    public void CheckExplodeListDone()
    {
        if (_isWaitAnimationDone || _explodeList.Count > 0)
            return;
        _isWaitAnimationDone = true;
        _engine.RunTurn(Co_ExplodeListDone());
    }

    IEnumerator Co_ExplodeListDone()
    {
        while (!_engine.animController.CheckEmptyQueue() || _explodeList.Count > 0 || _hasRemovalsWaiting)
            yield return null;
        _isWaitAnimationDone = false;
        _blasts = 0;
        _engine.gameFlowController!.AddFlow(
            HasLightningWaiting ? EGameFlow.FLOW_LIGHTNING_ATTACK : EGameFlow.FLOW_EXPLODE_DONE
        );
    }

    // --- removals for others -----------------------------------------------

    /// <summary>A block shrinks away without counting for the goals; an empty cell calls back at once.</summary>
    public void RemoveBlockWithScaleAnimation(int index, Action? callback, float seconds)
    {
        if (!IsVaildArea(index) || blocksData[index] is not { } block)
        {
            callback?.Invoke();
            return;
        }
        block
            .Object.ScaleTo(0.1f, seconds)
            .OnDone(() =>
            {
                RemoveBlock(index, isCheckMission: false);
                callback?.Invoke();
            });
    }

    public void RemoveBlockWithExplodeAnimation(int index)
    {
        if (!IsVaildArea(index) || blocksData[index] is not { } block)
            return;
        _engine.gameEffector.DisplayNormalBlockExplodeEffect(index);
        RemoveBlock(index, isCheckMission: false);
    }
}
