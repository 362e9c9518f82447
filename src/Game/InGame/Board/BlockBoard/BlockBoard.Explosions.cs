using static Zemvora2.EAnimation;
using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// Blocks that go. A special block that is reached joins the animation queue and fires when its turn comes, so a chain goes on step by step.
partial class BlockBoard
{
    /// <summary>Cells whose block is on its way out.</summary>
    readonly HashSet<int> _explodeList = [];

    /// <summary>Cells whose obstacles took the hit of a random block, which then passes over the block there.</summary>
    public readonly List<int> randomExceptionList = [];
    bool _isWaitAnimationDone;

    /// <summary>The removals of this step still wait for the animation queue; until then no blast that plays there ends the step.</summary>
    bool _hasRemovalsWaiting;

    /// <summary>Each blast of a chain sounds higher than the last, along the scale that the matches climb; in semitones.</summary>
    static readonly int[] _climb = [0, 2, 4, 7, 9, 12];
    int _blasts;

    public void PlayBlastSound(string clip)
    {
        if (SoundManager.Instance.Play(clip, Sounds) is { } channel)
            channel.Pitch = MathF.Pow(2, _climb[Math.Min(_blasts++, _climb.Length - 1)] / 12f);
    }

    /// <summary>Blocks are on their way out, and the end of that is still to be reported.</summary>
    public bool IsExploding => _isWaitAnimationDone || _explodeList.Count > 0;

    public bool IsBlockExploding(int index) => _explodeList.Contains(index);

    /// <summary>Carries out the removals of this step, once the animation queue is idle. The step ends by itself.</summary>
    public void ExplodeBlockList()
    {
        _hasRemovalsWaiting = true;
        _engine.RunTurn(Co_ExplodeBlockList());
    }

    IEnumerator Co_ExplodeBlockList()
    {
        while (!_engine.animController.CheckEmptyQueue())
            yield return null;
        if (_specialLightnings.Count > 0)
            yield return Co_MakeLightnings();
        _hasRemovalsWaiting = false;
        // Handlers that hear of the hits change the list and its records.
        var records = _remBlocksInfo.ToArray();
        var newSpecials = records.SelectMany(static record => record.changeSpIndex).ToHashSet();
        foreach (var record in records)
            if (record.specialMatchType != COMBINE_RANDOM_RANDOM)
                Explode(record, newSpecials);
        PresentEveryColour(
            Array.FindAll(records, static record => record.specialMatchType == COMBINE_RANDOM_RANDOM),
            records.Length
        );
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
        var isPlain = true;
        if (kind is <= ACTION_SPECIAL_BLOCK or >= EXPLODE_SINGLE_STRIPE)
            Water?.AddMatchedIndex(record.indexs, record.changeSpIndex);
        Rainbow?.AddMatchIndex(record.indexs);
        foreach (var index in record.indexs.Distinct().ToArray())
        {
            if (_engine.obstacleLayer.GetObstacle(index) is { Count: > 0 } obstacles)
            {
                if (!obstacles.Exists(static obstacle => obstacle.IsActive))
                    continue;
                _willExplode[index] = EExplodeDamage.DAMAGE_SPECIAL;
                CheckObjectExplode(index, kind);
                randomExceptionList.Add(index);
                continue;
            }
            if (blocksData[index] is not { } block || IsBlockExploding(index))
                continue;
            var isSpecial = InGameTypeHelper.IsSpecialBliv(block);
            if (isSpecial && !record.explodeSpIndex.Contains(index))
            {
                isPlain = false;
                if (RemoveBlocksInfo.IsNormalExplode(kind))
                    ExplodeOtherObject(index, kind);
                if (kind == EXPLODE_SINGLE_RANDOM && newSpecials.Contains(index))
                    continue;
                _engine.SetAnimation(
                    index,
                    EXPLODE_SPECIAL,
                    kind is COMBINE_STRIPE_RANDOM or COMBINE_CIRCLE_RANDOM ? 0.1f : 0
                );
                continue;
            }
            if (isSpecial)
            {
                isPlain = false;
                ShowOwnSpecial(block, record);
            }
            if (
                InGameTypeHelper.IsFireCracker(block)
                || InGameTypeHelper.IsSteelBlock(block) && RemoveBlocksInfo.IsNormalExplode(kind)
            )
                _engine.SetAnimation(index, EXPLODE_SPECIAL);
            else
            {
                if (kind != EXPLODE_SINGLE_RANDOM)
                    ShowExplosion(block);
                OnBlockExplodeStart(
                    index,
                    _moveToSpBlock[index],
                    kind == EXPLODE_SINGLE_RANDOM ? MATCH_SINGLE_RANDOM : kind
                );
            }
        }
        if (isPlain)
            _engine.inGameScoreController!.ApplyScoreUsingRBI(record);
    }

    /// <summary>One of the two swapped specials goes itself.</summary>
    void ShowOwnSpecial(Block block, RemoveBlocksInfo record)
    {
        if (InGameTypeHelper.IsStripeBliv(block))
        {
            SoundManager.Instance.Play("explosion_stripe", Sounds);
            _engine.gameEffector.DisplayScoreEffect(block, 1000);
        }
        else if (InGameTypeHelper.IsCircleBliv(block))
        {
            SoundManager.Instance.Play("explosion_circle", Sounds);
            _engine.gameEffector.DisplayScoreEffect(block, 3750);
        }
        else
            _engine.SetAnimation(
                block.Index,
                EXPLODE_NORMAL_WITH_RANDOM,
                targets: record.indexs.FindAll(index => !record.explodeSpIndex.Contains(index))
            );
    }

    void ShowExplosion(Block block) => _engine.gameEffector.DisplayNormalExplodeEffect(block);

    // --- one block ---------------------------------------------------------

    /// <summary>Starts the removal of a block: it flies to the target cell, or shrinks when that is -1. What is around it feels it.</summary>
    public void OnBlockExplodeStart(int index, int target, ERemoveBlockInfo kind, bool isExplodeOther = true)
    {
        if (blocksData[index] is not { } block)
            return;
        if (block is BlockObstacle)
        {
            CheckObjectExplode(index, kind);
            return;
        }
        if (InGameTypeHelper.IsMatchableMissionBlock(block))
            GrowOrRemove(index, target, block);
        else if (block.IsRemovable)
        {
            if (!_explodeList.Add(index))
            {
                Rainbow?.SetRainbowTileBySpecial(index);
                return;
            }
            NoteLightning(block);
            block.SetBlockState(EBlockState.HIT);
            var way =
                target >= 0
                    ? block.Object.MoveTo(
                        Coordinate.ToPosition(target),
                        EConfig.InGameSetting.BLOCK_MOVE_TO_SP_BLOCK_TIME
                    )
                    // Blocks that a random block takes fly to it as they are.
                    : block.Object.ScaleTo(
                        kind == MATCH_SINGLE_RANDOM ? 1 : 0.5f,
                        EConfig.InGameSetting.BLOCK_EXPLODE_TIME
                    );
            way.Ease(Eases.Linear).OnDone(() => OnBlockExplodeComplete(index));
        }
        else
        {
            HitSteel(index, block, kind);
            return;
        }
        if (isExplodeOther)
            ExplodeOtherObject(index, kind);
    }

    /// <summary>Matched gem stones and ships fly to the one among them that grows.</summary>
    void GrowOrRemove(int index, int target, Block block)
    {
        if (IsBlockExploding(index))
            return;
        if (target >= 0)
        {
            _explodeList.Add(index);
            block.SetBlockState(EBlockState.HIT);
            if (!_upgradeMatchableMisionBlockList.Contains(target))
                _upgradeMatchableMisionBlockList.Add(target);
            block
                .Object.MoveTo(Coordinate.ToPosition(target), EConfig.InGameSetting.MATCHABLE_MISSION_BLOCK_DRIVEN_TIME)
                .Ease(Eases.Linear)
                .OnDone(() => OnBlockExplodeComplete(index));
        }
        else if (block.ConditionValue == BlockMatchableObj.MATCHABLE_OBJ_START_CONDITION)
        {
            if (!_upgradeMatchableMisionBlockList.Contains(index))
                _upgradeMatchableMisionBlockList.Add(index);
        }
        else if (block.IsRemovable)
            RemoveBlock(index, isCheckMission: true);
    }

    /// <summary>Steel stays; every match and every blast of other steel counts.</summary>
    void HitSteel(int index, Block block, ERemoveBlockInfo kind)
    {
        if (
            !InGameTypeHelper.IsSteelBlock(block)
            || !(RemoveBlocksInfo.IsNormalExplode(kind) || kind is EXPLODE_STEEL_STRIPE or EXPLODE_STEEL_CIRCLE)
        )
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
            _explodedLightnings.Count > 0 ? EGameFlow.FLOW_LIGHTNING_ATTACK : EGameFlow.FLOW_EXPLODE_DONE
        );
    }

    // --- blasts ------------------------------------------------------------

    /// <summary>
    /// Fires the special block of a cell; false when it is gone or going. With -1 it fires nothing and explodes only the targets.
    /// The cause is what set it off, where that matters.
    /// </summary>
    public bool ChainExplodeBlockAt(int index, List<int>? targets = null, ERemoveBlockInfo cause = NONE)
    {
        if (index < 0)
        {
            SetExplodeInTargetList(index, targets ?? [], NONE, ECharacterType.RANDOM, cause);
            return true;
        }
        if (blocksData[index] is not { } block || IsBlockExploding(index))
            return false;
        var (kind, colour) = (KindOf(block.Type), block.CharacterType);
        switch (kind)
        {
            case MATCH_SINGLE_THREE:
                break;
            case EXPLODE_SINGLE_RANDOM:
                SoundManager.Instance.Play("explosion_random", Sounds);
                targets = GetListBySpecialBlockExplode(index, isMarking: true);
                _engine.SetAnimation(index, EXPLODE_NORMAL_WITH_RANDOM, targets: targets);
                break;
            default:
                targets =
                    kind == EXPLODE_FIRE_CRACKER
                        ? GetListByFireCrackerExplode(index)
                        : GetListBySpecialBlockExplode(index, isMarking: true);
                ShowBlast(
                    index,
                    kind,
                    isVertical: block.Type is SPECIAL_BLIV_STRIPE_V or STEEL_BLOCK_STRIPE_V or MATCHABLE_SPACESHIP
                );
                break;
        }
        SpreadWater(index, targets ?? [], block.Type);
        if (kind == EXPLODE_SPACE_SHIP)
            _engine.CheckMissionAndDelayCount(block);
        if (kind == EXPLODE_FIRE_CRACKER)
            _engine.boardLayer.NotifyFromBlockBoard(
                EBlockBoardState.StartExplodeBlockDirection,
                index,
                EXPLODE_FIRE_CRACKER
            );
        OnBlockExplodeStart(
            index,
            -1,
            kind == EXPLODE_FIRE_CRACKER ? MATCH_SINGLE_THREE : kind,
            isExplodeOther: kind == EXPLODE_SINGLE_RANDOM
        );
        var (removal, score) = kind switch
        {
            MATCH_SINGLE_THREE => (NONE, cause),
            EXPLODE_SINGLE_RANDOM => (MATCH_SINGLE_RANDOM, cause),
            _ => (kind, kind),
        };
        SetExplodeInTargetList(index, targets ?? [], removal, colour, score);
        return true;
    }

    /// <summary>The removal that a special block makes; <see cref="MATCH_SINGLE_THREE"/> for blocks without a blast.</summary>
    static ERemoveBlockInfo KindOf(EBlockType type) =>
        type switch
        {
            SPECIAL_BLIV_STRIPE_H or SPECIAL_BLIV_STRIPE_V => EXPLODE_SINGLE_STRIPE,
            SPECIAL_BLIV_CIRCLE => EXPLODE_SINGLE_CIRCLE,
            SPECIAL_BLIV_RANDOM => EXPLODE_SINGLE_RANDOM,
            STEEL_BLOCK_STRIPE_H or STEEL_BLOCK_STRIPE_V => EXPLODE_STEEL_STRIPE,
            STEEL_BLOCK_CIRCLE => EXPLODE_STEEL_CIRCLE,
            MATCHABLE_SPACESHIP => EXPLODE_SPACE_SHIP,
            PASSIVE_FIRE_CRACKER => EXPLODE_FIRE_CRACKER,
            _ => MATCH_SINGLE_THREE,
        };

    void ShowBlast(int index, ERemoveBlockInfo kind, bool isVertical)
    {
        switch (kind)
        {
            case EXPLODE_FIRE_CRACKER:
                _engine.gameEffector.DisplayFireCrackerEffect(index);
                break;
            case EXPLODE_SINGLE_CIRCLE or EXPLODE_STEEL_CIRCLE:
                PlayBlastSound("explosion_circle");
                _engine.gameEffector.DisplaySpriteAnimation("sa_circleExplode", index);
                break;
            default:
                PlayBlastSound(kind == EXPLODE_SPACE_SHIP ? "launch_space_ship" : "explosion_sprite");
                _engine.gameEffector.DisplayStripeBulletEffect(index, isVertical, 1);
                break;
        }
    }

    /// <summary>Fires a blast where no special block stands: a laser, a firework, an item. False when the block there is going already.</summary>
    public bool ChainExplodeBlockAtWithRbiType(
        int index,
        ERemoveBlockInfo kind,
        bool isVertical,
        List<int>? excluded = null
    )
    {
        if (IsBlockExploding(index))
            return false;
        var targets =
            kind == EXPLODE_LAZER
                ? _engine.obstacleLayer.GetHandler<LazerHandler>()?.Explode() ?? []
                : GetListBySpecialBlockExplodeWithRbiType(index, kind, isVertical, isMarking: true) ?? [];
        if (excluded is not null)
            targets.RemoveAll(excluded.Contains);
        if (kind is EXPLODE_SINGLE_CIRCLE or EXPLODE_SINGLE_STRIPE)
            ShowBlast(index, kind, isVertical);
        if (index >= 0 && Water is { } water)
        {
            water.AddSpecialIndex(
                index,
                targets,
                kind != EXPLODE_SINGLE_STRIPE ? EMPTY
                    : isVertical ? SPECIAL_BLIV_STRIPE_V
                    : SPECIAL_BLIV_STRIPE_H
            );
            water.ChangeWaterTileImmediately();
        }
        SetExplodeInTargetList(index, targets, kind, ECharacterType.RANDOM, NONE);
        return true;
    }

    /// <summary>Explodes the cells of a blast. The specials among them go to the front of the animation queue.</summary>
    void SetExplodeInTargetList(
        int index,
        List<int> targets,
        ERemoveBlockInfo kind,
        ECharacterType colour,
        ERemoveBlockInfo score
    )
    {
        var count = 0;
        foreach (var target in targets)
        {
            if (target == index)
            {
                ExplodeOtherObject(target, ACTION_SPECIAL_BLOCK);
                continue;
            }
            if (target < 0)
                continue;
            var block = blocksData[target];
            if (_engine.obstacleLayer.IsExist(target))
                CheckObjectExplode(target, kind);
            else if (InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsFireCracker(block))
            {
                if (index < 0)
                    ChainExplodeBlockAt(target);
                else if (block.IsActive)
                    _engine.SetAnimation(target, EXPLODE_SPECIAL, asFirst: true);
                else
                    CheckObjectExplode(target, kind);
            }
            else if (block is BlockObstacle { IsActive: true })
            {
                CheckObjectExplode(target, kind);
                count++;
            }
            else if (block is { IsAffectBySpecial: true })
            {
                ShowExplosion(block);
                count++;
                OnBlockExplodeStart(target, _moveToSpBlock[target], kind);
            }
        }
        CheckExplodeListDone();
        _engine.inGameScoreController!.ApplyScore(
            index,
            colour,
            _engine.inGameScoreController.GetScore(score, count),
            score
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
        ShowExplosion(block);
        RemoveBlock(index, isCheckMission: false);
    }
}
