using Zemvora2.InGame;
using static Zemvora2.EAnimation;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// What each kind of item does. A sequence holds the queue until it ends.
partial class InGameAnimationController
{
    const string Sounds = "ingame";

    /// <summary>The score of the last sweep, on its way.</summary>
    Step? _sweepScore;

    BlockBoard Board => gameEngine.blockBoard!;
    GameEffectController Effects => gameEngine.gameEffector;

    IEnumerator Play(InGameAnimationInfo item) =>
        item.id switch
        {
            EXPLODE_NORMAL_WITH_RANDOM => SweepColour(item),
            CREATE_STRIPE => MultiplySpecial(item, 20000),
            CREATE_CIRCLE => MultiplySpecial(item, 25000),
            EXPLODE_SPECIAL => FireSpecial(item),
            EXPLODE_RANDOMBLIV_RANDOMBLIV => JoinRandomBlocks(item),
            EXPLODE_RANDOMBLIV_ANOTHER => SweepToCentre(item),
            EXPLODE_RANDOMBLIV_RANDOMBLIV_END => EndSweeps(),
            EXPLODE_STRIPE_STRIPE or EXPLODE_STRIPE_CIRCLE or EXPLODE_CIRCLE_CIRCLE => Combine(item),
            EXPLODE_BY_RBITYPE => FireBlast(item),
            EXPLODE_BY_LIGHTNING => StrikeWithLightning(item),
            UPGRADE_MATCHABLE_BLOCK => UpgradeBlocks(item),
            CREATE_WATER_BLOCK_BY_CLOUD or CREATE_SNOW_BLOCK_BY_SNOWMAN => DropBlocks(item),
            ATTACK_HAMMER => StrikeMinions(item),
            QEP_HAMMER => StrikeHammer(item),
            _ => Pause(0),
        };

    static IEnumerator Pause(double seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    // --- special blocks ------------------------------------------------------

    IEnumerator FireSpecial(InGameAnimationInfo item)
    {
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
        var isVertical = item.targetIndexs is [_, 0, ..];
        if (
            !Board.ChainExplodeBlockAtWithRbiType(
                item.indexs[0],
                (ERemoveBlockInfo)item.targetIndexs[0],
                isVertical,
                item.param as List<int>
            )
        )
            Board.CheckExplodeListDone();
        yield break;
    }

    /// <summary>Both swapped blocks go, and every block of the colour becomes a stripe or a circle, to be fired next.</summary>
    IEnumerator MultiplySpecial(InGameAnimationInfo item, int score)
    {
        var vanishing = Vanish(item.indexs, Eases.Linear);
        gameEngine.inGameScoreController!.ApplyScore(item.indexs[0], ECharacterType.RANDOM, score);
        yield return vanishing;
        var waiting = item.targetIndexs.Count;
        foreach (var index in item.targetIndexs)
            Effects.DisplaySpriteAnimation(
                SA_EXPLODE_RANDOM_BLIV,
                index,
                onTrigger: () =>
                {
                    BecomeSpecial(index, item.id);
                    waiting--;
                }
            );
        if (waiting > 0)
            yield return Wait.For(() => waiting == 0);
        if (item.targetIndexs.Count > 0)
            yield return Wait.Seconds(0.3);
        else
            Board.CheckExplodeListDone();
    }

    void BecomeSpecial(int index, EAnimation kind)
    {
        if (Board.GetBlock(index) is not { } block || InGameTypeHelper.IsSpecialBliv(block))
            return;
        Board.ChangeBlockType(
            index,
            kind == CREATE_CIRCLE ? EBlockType.SPECIAL_BLIV_CIRCLE
                : Rand.Game.Range(0, 2) == 0 ? EBlockType.SPECIAL_BLIV_STRIPE_H
                : EBlockType.SPECIAL_BLIV_STRIPE_V
        );
        if (gameEngine.obstacleLayer.GetObstacle(index, EObstacleAttributeType.CanMatchBlock) is not { Count: > 0 })
            return;
        Board.SetWillExplode(index, EExplodeDamage.DAMAGE_NORMAL);
        Board.ExplodeOtherObject(index, ERemoveBlockInfo.NONE);
    }

    /// <summary>Shrinks blocks and takes them off the board; done when the last has gone.</summary>
    IWait Vanish(List<int> cells, Ease ease)
    {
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

    // --- random blocks -------------------------------------------------------

    /// <summary>Takes a plain block off the board, to fly away; none when something stands over it or it is a special.</summary>
    Block? TakeBlock(int index, int sortingOrder)
    {
        if (
            Board.GetBlock(index) is not { } block
            || InGameTypeHelper.IsSpecialBliv(block)
            || gameEngine.obstacleLayer.IsExist(index)
        )
            return null;
        if (block is BlockLightning)
        {
            Board.SetOffLightning(block); // it goes where it stands
            return null;
        }
        if (block is BlockTurn)
            Effects.DisplayNormalExplodeEffect(block);
        Board.SetBlock(index, null);
        block.SetBlockState(EBlockState.HIT);
        block.SetSortingOrder(sortingOrder);
        return block;
    }

    /// <summary>A random block draws in every block of a colour.</summary>
    IEnumerator SweepColour(InGameAnimationInfo item)
    {
        Effects.DisplayDimmedEffect(true);
        var random = item.indexs[0];
        List<Block> taken = [];
        var isOnWater = Board.Water?.CheckSpecial(random) == true;
        foreach (var index in item.targetIndexs)
        {
            if (Board.randomExceptionList.Contains(index) || TakeBlock(index, sortingOrder: 5) is not { } block)
                continue;
            taken.Add(block);
            if (isOnWater)
                Board.Water!.ChangeWaterTileToGround(index, EBoardType.WATER_TILE, showEffect: false);
            Board.CountBlockMission(block);
            Effects.DisplaySpriteAnimation(SA_EXPLODE_RANDOM_BLIV, index);
        }
        Board.randomExceptionList.Clear();
        if (Board.HasLightningWaiting)
            gameEngine.AttackLightning();
        if (isOnWater)
            Board.Water!.ChangeWaterTileImmediately();
        SoundManager.Instance.Play("explosion_random", Sounds);
        GoOnBeside(item.id, DrawIn(random, taken));
        yield break;
    }

    IEnumerator DrawIn(int random, List<Block> taken)
    {
        var (isReady, isOver) = (false, false);
        Effects.DisplayRandomBlivExplodeEffect(random, "ready", 0, () => isReady = true, () => isOver = true);
        yield return Wait.For(() => isReady);
        foreach (var block in taken)
            PlayRandomBlivAnimation(block, Coordinate.ToPosition(random), 1);
        var score = gameEngine.inGameScoreController!.GetScore(ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM, taken.Count);
        _sweepScore?.Stop();
        _sweepScore = Run(Co_ApplyScoreInDelay(random, ECharacterType.RANDOM, score, 1));
        yield return Wait.For(() => isOver);
        Effects.DisplayDimmedEffect(false);
        Board.CheckExplodeListDone();
    }

    public IEnumerator Co_ApplyScoreInDelay(int index, ECharacterType character, int score, float delay)
    {
        yield return Wait.Seconds(delay);
        gameEngine.inGameScoreController?.ApplyScore(index, character, score);
    }

    /// <summary>Two random blocks vanish into one.</summary>
    IEnumerator JoinRandomBlocks(InGameAnimationInfo item)
    {
        GameEngine.IS_RANDOM_RANDOM = true;
        if (Board.Water is { } water)
            foreach (var index in item.indexs.FindAll(water.CheckSpecial))
            {
                water.randomRandomOnTheWater = true;
                water.AddSpecialIndex(index);
            }
        Run(ShowDoubleRandom());
        yield return Vanish(item.indexs, Eases.Default);
    }

    IEnumerator ShowDoubleRandom()
    {
        yield return Wait.Seconds(0.6);
        Effects.DisplayRandomBlivExplodeEffect(-1, "double_play", 2);
    }

    /// <summary>One colour of the whole board flies to the middle of the screen.</summary>
    IEnumerator SweepToCentre(InGameAnimationInfo item)
    {
        Effects.DisplayDimmedEffect(true);
        Board.PlayBlastSound("explosion_random");
        if (Board.Water is { isRandomOnTheWater: false } water)
            water.AddMatchedIndex(item.targetIndexs);
        List<int> reached = [];
        List<(int Index, Block Block)> taken = [];
        foreach (var index in item.targetIndexs)
        {
            if (Board.GetBlock(index) is null)
                continue;
            Board.SetWillExplode(index, EExplodeDamage.DAMAGE_NORMAL);
            if (gameEngine.obstacleLayer.IsExist(index))
            {
                Board.CheckObjectExplode(index, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM);
                continue;
            }
            reached.Add(index);
            Board.ExplodeOtherObject(index, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM);
            if (TakeBlock(index, sortingOrder: 1) is not { } block)
                continue;
            taken.Add((index, block));
            if (Board.Water is { randomRandomOnTheWater: true } flood)
                flood.AddSpecialIndex(index);
        }
        gameEngine.boardLayer.ChangeIntoWaterTileThroughHandler();
        if (reached.Count > 0)
            Board.ChainExplodeBlockAt(-1, reached);
        yield return Wait.Seconds(item.time);
        foreach (var (index, block) in taken)
        {
            block.SetSortingOrder(5);
            Effects.DisplaySpriteAnimation(SA_EXPLODE_RANDOM_BLIV, index);
            Board.CountBlockMission(block);
            PlayRandomBlivAnimation(block, EConfig.Screen.CENTER_POS, 0.75);
        }
    }

    IEnumerator EndSweeps()
    {
        yield return Wait.Seconds(0.4);
        SoundManager.Instance.Play("explosion_circle", Sounds);
        var score = gameEngine.inGameScoreController!;
        score.ApplyScoreImmediately(
            Coordinate.ToIndex(EConfig.Screen.CENTER_POS.X, EConfig.Screen.CENTER_POS.Y),
            ECharacterType.RANDOM,
            score.GetScore(ERemoveBlockInfo.COMBINE_RANDOM_RANDOM, 0)
        );
        GameEngine.IS_RANDOM_RANDOM = false;
        Effects.DisplayDimmedEffect(false);
    }

    /// <summary>A taken block swings back a little, then spins into the target and is gone.</summary>
    public static void PlayRandomBlivAnimation(Block block, Vector2 target, double seconds, int swingBack = 5)
    {
        block.SetBlockState(EBlockState.SLIDING);
        var start = block.Object.Position2;
        var back =
            start
            + new Vector2(start.X < target.X ? -swingBack : swingBack, start.Y < target.Y ? -swingBack : swingBack);
        block.Object.ScaleTo(0.6f, seconds).Ease(Eases.InCubic);
        block.Object.RotateTo(-360, seconds).Ease(Eases.InCubic);
        block.Object.MoveAlong([back, target], seconds).Ease(Eases.InCubic).OnDone(() => BlockPool.ReturnToPool(block));
    }

    // --- mission blocks and qep ------------------------------------------------

    IEnumerator UpgradeBlocks(InGameAnimationInfo item)
    {
        var waiting = 0;
        foreach (var index in item.indexs)
        {
            if (Board.GetBlock(index) is not BlockMatchableObj block)
                continue;
            waiting++;
            block.UpgradeBlock();
            Effects.DisplayMatchableObjUpgrade(block, () => waiting--);
        }
        Board.ClearUpgradeMatchableMissionBlockList();
        Board.LightningHandler?.ClearHitedMatchableObj();
        yield return Wait.For(() => waiting == 0);
    }

    IEnumerator StrikeHammer(InGameAnimationInfo item)
    {
        GoOnBeside(item.id, Strike(item));
        yield break;
    }

    IEnumerator Strike(InGameAnimationInfo item)
    {
        var hasHit = false;
        Effects.DisplayQepHammerAnimation(
            Coordinate.GetQepHammerPosition((RemoveBlocksInfo)item.param!, item.indexs),
            () => hasHit = true
        );
        yield return Wait.For(() => hasHit);
        foreach (var index in item.indexs)
            Effects.DisplayQepSingleExplodeEffect(index);
    }
}
