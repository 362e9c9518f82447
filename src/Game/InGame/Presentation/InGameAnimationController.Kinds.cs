/*
 * Turns a queued item into the coroutine that plays it. DisplayAnimaions takes the item off the
 * queue, asks Play for its coroutine and runs that under Co_Hold, so the kind stays marked and the
 * queue rests until the coroutine ends. Some coroutines hand the work to the board and end at
 * once; others count the effects they start and wait until the count is back at zero. The hammer
 * moves its wait to GoOnBeside, which frees the queue but keeps the turn waiting. Items carry
 * their cells in indexs and targetIndexs, whose meaning depends on the kind.
 */
using Zemvora2.InGame;
using static Zemvora2.EAnimation;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// What each kind of item does. A sequence holds the queue until it ends.
partial class InGameAnimationController
{
    const string Sounds = "ingame";

    /// <summary>
    /// The board may be null between games; DisplayAnimaions starts no item then, which is what the
    /// ! relies on.
    /// </summary>
    BlockBoard Board => gameEngine.blockBoard!;
    GameEffectController Effects => gameEngine.gameEffector;

    /// <summary>None for the kinds that show nothing.</summary>
    IEnumerator? Play(InGameAnimationInfo item) =>
        item.id switch
        {
            EXPLODE_NORMAL_WITH_RANDOM => SweepColour(item),
            CREATE_STRIPE => MultiplySpecial(item, 20000),
            CREATE_CIRCLE => MultiplySpecial(item, 25000),
            EXPLODE_SPECIAL => FireSpecial(item),
            EXPLODE_RANDOMBLIV_RANDOMBLIV => JoinRandomBlocks(item),
            EXPLODE_RANDOMBLIV_ANOTHER => SweepToCentre(item),
            EXPLODE_STRIPE_STRIPE or EXPLODE_STRIPE_CIRCLE or EXPLODE_CIRCLE_CIRCLE => Combine(item),
            EXPLODE_BY_RBITYPE => FireBlast(item),
            EXPLODE_BY_LIGHTNING => StrikeWithLightning(item),
            UPGRADE_MATCHABLE_BLOCK => UpgradeBlocks(item),
            CREATE_WATER_BLOCK_BY_CLOUD or CREATE_SNOW_BLOCK_BY_SNOWMAN => DropBlocks(item),
            ATTACK_HAMMER => StrikeMinions(item),
            QEP_HAMMER => StrikeHammer(item),
            _ => null,
        };

    // --- special blocks ------------------------------------------------------

    IEnumerator FireSpecial(InGameAnimationInfo item)
    {
        // item.param goes in twice: as a flag, which only a boxed true sets, and unchanged.
        // CheckExplodeListDone is called from here only when the chain call returns false.
        if (!Board.ChainExplodeBlockAt(item.indexs[0], item.targetIndexs, item.param is true, item.param))
            Board.CheckExplodeListDone();
        yield break;
    }

    IEnumerator StrikeWithLightning(InGameAnimationInfo item)
    {
        Board.ExplodeByLightning(item.targetIndexs);
        Board.CheckExplodeListDone();
        yield break;
    }

    IEnumerator Combine(InGameAnimationInfo item)
    {
        Board.PlaySpecialCombine(item);
        yield break;
    }

    /// <summary>The targets name the kind of removal and, with 0, that the blast goes along the column.</summary>
    IEnumerator FireBlast(InGameAnimationInfo item)
    {
        // The first target is no cell but a number cast to ERemoveBlockInfo, so the list must not
        // be empty.
        var kind = (ERemoveBlockInfo)item.targetIndexs[0];
        // Needs at least two entries with 0 as the second: [k, 0] is vertical, while [k] and [k,
        // 1] are not.
        var isVertical = item.targetIndexs is [_, 0, ..];
        if (!Board.ChainExplodeBlockAtWithRbiType(item.indexs[0], kind, isVertical, item.param as List<int>))
            Board.CheckExplodeListDone();
        yield break;
    }

    /// <summary>Both swapped blocks go, and every block of the colour becomes a stripe or a circle, to be fired next.</summary>
    IEnumerator MultiplySpecial(InGameAnimationInfo item, int score)
    {
        // Vanish starts the shrinking as soon as it is called, so the score is given while the
        // blocks shrink and not after.
        var vanishing = Vanish(item.indexs, Eases.Linear);
        gameEngine.inGameScoreController!.ApplyScore(item.indexs[0], ECharacterType.RANDOM, score);
        yield return vanishing;
        // Set to the full count before any effect starts, because each trigger takes one off. With
        // three targets it goes 3, 2, 1, 0, and the wait below ends with the last conversion.
        var waiting = item.targetIndexs.Count;
        foreach (var index in item.targetIndexs)
            Effects.DisplaySpriteAnimation(
                SA_EXPLODE_RANDOM_BLIV,
                index,
                onTrigger: (_, _) =>
                {
                    BecomeSpecial(index, item.id);
                    waiting--;
                }
            );
        if (waiting > 0)
            yield return Wait.For(() => waiting == 0);
        // Without targets nothing has been converted, so there is no pause and the board is asked
        // at once whether its explosions are done.
        if (item.targetIndexs.Count > 0)
            yield return Wait.Seconds(0.3);
        else
            Board.CheckExplodeListDone();
    }

    void BecomeSpecial(int index, EAnimation kind)
    {
        // The block may have gone or become special since the targets were chosen. It is then left
        // alone, but the caller still counts the trigger, so its wait can end.
        if (Board.GetBlock(index) is not { } block || InGameTypeHelper.IsSpecialBliv(block))
            return;
        Board.ChangeBlockType(index, kind == CREATE_CIRCLE ? EBlockType.SPECIAL_BLIV_CIRCLE : DrawStripe());
        // A block under an obstacle with CanMatchBlock, such as a jail, also hits what holds it.
        // Null and an empty list both mean there is no such obstacle.
        if (gameEngine.obstacleLayer.GetObstacle(index, EObstacleAttributeType.CanMatchBlock) is not { Count: > 0 })
            return;
        Board.SetWillExplode(index, EExplodeDamage.DAMAGE_NORMAL);
        Board.ExplodeOtherObject(index, ERemoveBlockInfo.NONE);
    }

    /// <summary>
    /// Takes one draw from Rand.Game for each new stripe; circles take none.
    /// </summary>
    static EBlockType DrawStripe() =>
        Rand.Game.Range(0, 2) == 0 ? EBlockType.SPECIAL_BLIV_STRIPE_H : EBlockType.SPECIAL_BLIV_STRIPE_V;

    /// <summary>Shrinks blocks and takes them off the board; done when the last has gone.</summary>
    IWait Vanish(List<int> cells, Ease ease)
    {
        // Counts only cells that hold a block: for two cells of which one is empty it reaches 1.
        // If all are empty it stays 0 and the returned wait is already over.
        var left = 0;
        foreach (var index in cells)
        {
            if (Board.GetBlock(index) is not { } block)
                continue;
            left++;
            Effects.DisplayNormalBlockExplodeEffect(index);
            block
                .Object.ScaleTo(0.5f, EConfig.InGameSetting.BLOCK_EXPLODE_TIME)
                .Ease(ease)
                .OnDone(() =>
                {
                    Board.RemoveBlock(index, isCheckMission: true);
                    left--;
                });
        }
        return Wait.For(() => left == 0);
    }

    // --- mission blocks and qep ------------------------------------------------

    IEnumerator UpgradeBlocks(InGameAnimationInfo item)
    {
        var waiting = 0;
        foreach (var index in item.indexs)
        {
            if (Board.GetBlock(index) is not BlockMatchableObj block)
                continue;
            // Counted before the effect starts, so that its callback always finds its own block in
            // the count.
            waiting++;
            block.UpgradeBlock();
            Effects.DisplayMatchableObjUpgrade(Coordinate.ToPosition(index), block, _ => waiting--);
        }
        // The blocks are upgraded by now and only their effects still run, so both lists can be
        // emptied before the wait.
        Board.ClearUpgradeMatchableMissionBlockList();
        Board.LightningHandler?.ClearHitedMatchableObj();
        yield return Wait.For(() => waiting == 0);
    }

    IEnumerator StrikeHammer(InGameAnimationInfo item)
    {
        // This item ends at once and lets the queue go on, while Strike holds its own entry for
        // the same kind, so the mark lasts until the blow is over.
        GoOnBeside(item.id, Strike(item));
        yield break;
    }

    IEnumerator Strike(InGameAnimationInfo item)
    {
        var hasHit = false;
        // param must hold a RemoveBlocksInfo here, as it decides with the cells where the hammer
        // appears. The effects on the cells wait for its hit.
        Effects.DisplayQepHammerAnimation(
            Coordinate.GetQepHammerPosition((RemoveBlocksInfo)item.param!, item.indexs),
            () => hasHit = true
        );
        yield return Wait.For(() => hasHit);
        foreach (var index in item.indexs)
            Effects.DisplayQepSingleExplodeEffect(Coordinate.ToPosition(index));
    }
}
