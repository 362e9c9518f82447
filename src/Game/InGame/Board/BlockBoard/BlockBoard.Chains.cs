/*
 * Sets off blasts and passes them on to the cells they reach. ChainExplodeBlockAt starts from the
 * block on a cell, ChainExplodeBlockAtWithRbiType from a given kind of removal; both gather the
 * targets, show the effects and end in SetExplodeInTargetList. That method deals with obstacles
 * itself, hands specials to ReachSpecial and other blocks to ReachBlock, then applies one score. A
 * special hit by an ordinary blast is queued in the engine, so the chain goes on later; only a
 * blast from -1, or one that spares the blocks, fires it by a direct call.
 */
using System.Diagnostics.CodeAnalysis;
using static Zemvora2.EAnimation;
using static Zemvora2.EBlockType;
using static Zemvora2.ERemoveBlockInfo;

namespace Zemvora2.InGame;

// Blasts that go off. The specials that one reaches go to the front of the animation queue and fire next.
partial class BlockBoard
{
    static bool FiresWhenHit([NotNullWhen(true)] Block? block) =>
        InGameTypeHelper.IsSpecialBliv(block) || InGameTypeHelper.IsFireCracker(block);

    /// <summary>The removal that the special block of a cell makes; <see cref="MATCH_SINGLE_THREE"/> for any other block.</summary>
    public ERemoveBlockInfo GetRemoveBlockInfoTypeWhileChain(int index) =>
        GetRemoveBlockInfoTypeWhileChain(blocksData[index]?.Type ?? EMPTY);

    /// <summary>
    /// MATCH_SINGLE_THREE doubles as the sign for "no blast of its own", and ChainExplodeBlockAt
    /// tests for it. A new special type needs an entry here, or it explodes only the targets passed
    /// in.
    /// </summary>
    static ERemoveBlockInfo GetRemoveBlockInfoTypeWhileChain(EBlockType type) =>
        type switch
        {
            SPECIAL_BLIV_STRIPE_H or SPECIAL_BLIV_STRIPE_V => EXPLODE_SINGLE_STRIPE,
            SPECIAL_BLIV_CIRCLE => EXPLODE_SINGLE_CIRCLE,
            SPECIAL_BLIV_RANDOM => EXPLODE_SINGLE_RANDOM,
            STEEL_BLOCK_STRIPE_H or STEEL_BLOCK_STRIPE_V => EXPLODE_STEEL_STRIPE,
            STEEL_BLOCK_CIRCLE => EXPLODE_STEEL_CIRCLE,
            MATCHABLE_SPACESHIP => EXPLODE_SPACE_SHIP,
            _ => MATCH_SINGLE_THREE,
        };

    /// <summary>
    /// Fires the special block of a cell; false when it is gone or going. With -1 it fires nothing and explodes only the targets.
    /// With isExceptBlock the blast leaves the blocks standing. The param may be the kind of removal that set it off.
    /// </summary>
    public bool ChainExplodeBlockAt(
        int index,
        List<int>? targets = null,
        bool isExceptBlock = false,
        object? param = null
    )
    {
        targets ??= [];
        // A param of another type, or null, counts as NONE.
        var cause = param as ERemoveBlockInfo? ?? NONE;
        if (index < 0)
        {
            // Must come before blocksData is read, as -1 is no index of it. Specials among the
            // targets fire at once here instead of being queued.
            SetExplodeInTargetList(index, targets, NONE, isExceptBlock, ECharacterType.RANDOM, cause);
            return true;
        }
        if (param is ERemoveBlockInfo)
            Water?.AddSpecialIndex(index);
        if (blocksData[index] is not { } block || IsBlockExploding(index))
            return false;

        // Both are read before the blast starts, so that later steps score by the block as it
        // stood.
        var (own, colour) = (GetRemoveBlockInfoTypeWhileChain(index), block.CharacterType);
        // removal is how the targets are hit, scored is what they are paid as. A vertical stripe
        // sets both to EXPLODE_SINGLE_STRIPE; a random block or a plain one keeps NONE and the
        // cause passed in.
        var (removal, scored) = (NONE, cause);
        if (block is BlockFireCracker)
        {
            targets = FireCracker(index);
            removal = scored = EXPLODE_FIRE_CRACKER;
        }
        else if (own == EXPLODE_SINGLE_RANDOM)
            targets = FireRandom(index);
        else if (own != MATCH_SINGLE_THREE)
        {
            targets = FireStripeOrCircle(block, own);
            removal = scored = own;
        }
        SpreadWater(index, targets, block.Type);
        // The firing block's own removal starts here, even with isExceptBlock, because the loop
        // over the targets only explodes other objects on that cell.
        OnBlockExplodeStart(index, -1, own, isExplodeOther: own == EXPLODE_SINGLE_RANDOM);
        SetExplodeInTargetList(index, targets, removal, isExceptBlock, colour, scored);
        return true;
    }

    List<int> FireCracker(int index)
    {
        _engine.gameEffector.DisplayFireCrackerEffect(index);
        // Besides marking the damage, this flags the plain blocks around as removed by a
        // firecracker, and it does so before the board layer is told.
        var targets = GetListByFireCrackerExplode(index, isMarking: true);
        _engine.boardLayer.NotifyFromBlockBoard(
            EBlockBoardState.StartExplodeBlockDirection,
            index,
            EXPLODE_FIRE_CRACKER
        );
        return targets;
    }

    List<int> FireRandom(int index)
    {
        SoundManager.Instance.Play("explosion_random", Sounds);
        // Marking keeps the drawn colour on the used list, so the next random block takes another.
        // With no colour left the list is empty.
        var targets = GetListBySpecialBlockExplode(index, isMarking: true);
        _engine.SetAnimation(index, EXPLODE_NORMAL_WITH_RANDOM, targets: targets);
        return targets;
    }

    List<int> FireStripeOrCircle(Block block, ERemoveBlockInfo kind)
    {
        PlayBlastSound(
            kind switch
            {
                EXPLODE_SINGLE_CIRCLE or EXPLODE_STEEL_CIRCLE => "explosion_circle",
                EXPLODE_SPACE_SHIP => "launch_space_ship",
                _ => "explosion_sprite",
            }
        );
        if (kind == EXPLODE_SPACE_SHIP)
            _engine.CheckMissionAndDelayCount(block);
        var targets = GetListBySpecialBlockExplode(block.Index, isMarking: true);
        // The types named here must be those that GetListBySpecialBlockExplode sends along the
        // column; otherwise the bullet flies across the cells that explode.
        ShowBlast(
            block.Index,
            kind,
            block.Type is SPECIAL_BLIV_STRIPE_V or STEEL_BLOCK_STRIPE_V or MATCHABLE_SPACESHIP
        );
        return targets;
    }

    void ShowBlast(int index, ERemoveBlockInfo kind, bool isVertical)
    {
        if (kind is EXPLODE_SINGLE_CIRCLE or EXPLODE_STEEL_CIRCLE)
            _engine.gameEffector.DisplaySpriteAnimation(EInGameEffect.SA_EXPLODE_CIRCLE, index);
        else
            _engine.gameEffector.DisplayStripeBulletEffect(index, "play", isVertical, 1);
    }

    /// <summary>Fires a blast where no special block stands: a laser, a firework, an item. False when the block there is going already.</summary>
    public bool ChainExplodeBlockAtWithRbiType(
        int index,
        ERemoveBlockInfo kind,
        bool isVertical,
        List<int>? excluded = null
    )
    {
        // An empty cell is no obstacle to this blast, so only a block already going stops it.
        if (IsBlockExploding(index))
            return false;
        // The laser's cells come from its handler, not from index and isVertical. A kind without a
        // blast gives an empty list: nothing is hit, but the steps below still run.
        var targets =
            kind == EXPLODE_LAZER
                ? _engine.obstacleLayer.GetHandler<LazerHandler>()?.Explode() ?? []
                : GetListBySpecialBlockExplodeWithRbiType(index, kind, isVertical, isMarking: true) ?? [];
        if (excluded is not null)
            targets.RemoveAll(excluded.Contains);
        if (kind is EXPLODE_SINGLE_CIRCLE or EXPLODE_SINGLE_STRIPE)
            ShowBlast(index, kind, isVertical);
        var stripe = isVertical ? SPECIAL_BLIV_STRIPE_V : SPECIAL_BLIV_STRIPE_H;
        // Only a single stripe passes on its direction; other kinds pass EMPTY.
        Water?.AddSpecialIndex(index, targets, kind == EXPLODE_SINGLE_STRIPE ? stripe : EMPTY);
        Water?.ChangeWaterTileImmediately();
        // The cells are hit as by kind but scored as NONE, with no colour of a block to go by.
        SetExplodeInTargetList(index, targets, kind, isExceptBlock: false, ECharacterType.RANDOM, NONE);
        return true;
    }

    /// <summary>Explodes the cells of a blast from a cell, or from none (-1). They are hit as by one kind of removal and scored as by another.</summary>
    public void SetExplodeInTargetList(
        int index,
        List<int> targets,
        ERemoveBlockInfo kind,
        bool isExceptBlock,
        ECharacterType colour,
        ERemoveBlockInfo scored
    )
    {
        // Counts only blocks for which ReachBlock answers true. A stripe over its own cell, one
        // obstacle, one special and four plain blocks that specials affect gives 4.
        var count = 0;
        // FindAll drops cells off the board and makes a new list, so nested blasts may change
        // targets while the loop runs.
        foreach (var target in targets.FindAll(IsVaildArea))
        {
            var block = blocksData[target];
            // The order decides: the firing cell comes first since its block is already going,
            // then an obstacle, which takes the hit in place of the block on its cell.
            if (target == index)
                ExplodeOtherObject(target, ACTION_SPECIAL_BLOCK);
            else if (_engine.obstacleLayer.IsExist(target))
            {
                // The next queued removal must not hit this obstacle again.
                _remBlocksInfo.FirstOrDefault()?.indexs.Remove(target);
                CheckObjectExplode(target, kind);
            }
            else if (FiresWhenHit(block) && index < 0)
                ChainExplodeBlockAt(target);
            else if (FiresWhenHit(block))
                ReachSpecial(block, kind, isExceptBlock);
            else if (block is not null && ReachBlock(block, kind, isExceptBlock))
                count++;
        }
        if (!isExceptBlock)
            CheckExplodeListDone();
        // Applied even when count is 0, and after any nested blast has applied its own.
        var score = _engine.inGameScoreController!;
        score.ApplyScore(index, colour, score.GetScore(scored, count), scored);
    }

    /// <summary>True when the block counts for the blast's score.</summary>
    bool ReachBlock(Block block, ERemoveBlockInfo kind, bool isExceptBlock)
    {
        var index = block.Index;
        // Comes before the IsAffectBySpecial test, so an active obstacle block is hit and counted
        // whatever that says, also when blocks are to be left standing.
        if (block is BlockObstacle { IsActive: true })
        {
            CheckObjectExplode(index, kind);
            return true;
        }
        if (!block.IsAffectBySpecial)
            return false;
        if (isExceptBlock)
        {
            // The block stays but still counts; only the effect and the other objects on its cell
            // go off.
            _engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(index));
            ExplodeOtherObject(index, kind);
            return true;
        }
        if (block is BlockLightning)
            SetOffLightning(block);
        else
            _engine.gameEffector.DisplayNormalExplodeEffect(Coordinate.ToPosition(index));
        OnBlockExplodeStart(index, _moveToSpBlock[index], kind);
        // Lightning is set off like the rest but adds nothing to the blast's count.
        return block is not BlockLightning;
    }

    void ReachSpecial(Block block, ERemoveBlockInfo kind, bool isExceptBlock)
    {
        var index = block.Index;
        // An inactive special does not fire; it only takes the hit, and not even that when blocks
        // are spared.
        if (!block.IsActive)
        {
            if (!isExceptBlock)
                CheckObjectExplode(index, kind);
            return;
        }
        LightningHandler?.AddHitedMatchableObj(index);
        // When blocks are spared, only a firecracker, or a random block under IS_RANDOM_RANDOM,
        // reacts; other specials are merely reported to the lightning handler.
        if (!isExceptBlock)
            _engine.SetAnimation(index, EXPLODE_SPECIAL, asFirst: true);
        else if (block is BlockFireCracker)
            ChainExplodeBlockAt(index, isExceptBlock: true);
        else if (block is BlockRandomBliv && GameEngine.IS_RANDOM_RANDOM)
        {
            _engine.SetAnimation(index, EXPLODE_NORMAL_WITH_RANDOM);
            RemoveBlock(block, isCheckMission: true);
        }
    }
}
