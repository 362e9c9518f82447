/*
 * Plays the sweeps of random blocks. SweepColour takes the blocks of one colour off the board at
 * once and leaves their flight to DrawIn, which runs beside the queue. For two random blocks,
 * JoinRandomBlocks sets IS_RANDOM_RANDOM, SweepToCentre handles one colour per item, and
 * Co_EndSweeps clears the flag. SweepToCentre leaves the screen dimmed, so the end item must
 * follow the last sweep. Taken blocks are no longer on the board: the local lists hold them until
 * PlayRandomBlivAnimation returns them to the pool.
 */
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// A random block draws in the blocks of one colour; two of them take all colours, one after the other.
partial class InGameAnimationController
{
    const int SwingBack = 5;

    /// <summary>Blocks that wait lie under the dimming, those that fly over it.</summary>
    const int WaitingOrder = 1,
        FlyingOrder = 5;

    /// <summary>The score of the last sweep, on its way.</summary>
    Step? _sweepScore;

    void Dim(bool isDark) => Effects.DisplayDimmedEffect(new(EConfig.Screen.CENTER_POS, 0), isDark);

    /// <summary>Takes a block off the board, to fly away.</summary>
    void TakeBlock(Block block, int sortingOrder)
    {
        // The effect needs the cell of the block, so it is shown while the block still stands
        // there.
        if (block is BlockTurn)
            Effects.DisplayNormalExplodeEffect(Coordinate.ToPosition(block.Index));
        Board.SetBlock(block.Index, null);
        block.SetBlockState(EBlockState.HIT);
        block.SetSortingOrder(sortingOrder);
    }

    /// <summary>A taken block swings back a little, then spins into the target and is gone.</summary>
    public static void PlayRandomBlivAnimation(Block block, Vector2 start, Vector2 end, int swingBack, double seconds)
    {
        block.SetBlockState(EBlockState.SLIDING);
        // Each axis steps away from the target. From (100, 100) to (300, 50) with a swing of 5, X
        // goes down and Y goes up, so back is (95, 105).
        var back = start + swingBack * new Vector2(start.X < end.X ? -1 : 1, start.Y < end.Y ? -1 : 1);
        block.Object.ScaleTo(0.6f, seconds).Ease(Eases.InCubic);
        block.Object.RotateTo(-360, seconds).Ease(Eases.InCubic);
        // All three motions take the same time, and only this one returns the block to the pool.
        // The block must not be used by the caller after that.
        block.Object.MoveAlong([back, end], seconds).Ease(Eases.InCubic).OnDone(() => BlockPool.ReturnToPool(block));
    }

    // --- one random block ----------------------------------------------------

    IEnumerator SweepColour(InGameAnimationInfo item)
    {
        Dim(true);
        var random = item.indexs[0];
        List<Block> taken = [];
        // Compared with true because a board without water gives null, which counts as not on
        // water.
        var isOnWater = Board.Water?.CheckSpecial(random) == true;
        foreach (var index in item.targetIndexs)
        {
            if (Board.GetBlock(index) is not { } block || Board.randomExceptionList.Contains(index))
                continue;
            // Asked before the obstacle check, so lightning goes off even in a covered cell, while
            // other covered blocks stay.
            if (block is BlockLightning)
            {
                Board.SetOffLightning(block); // it goes where it stands
                continue;
            }
            if (gameEngine.obstacleLayer.IsExist(index))
                continue;
            Effects.DisplaySpriteAnimation(SA_EXPLODE_RANDOM_BLIV, index);
            if (InGameTypeHelper.IsSpecialBliv(block))
                continue; // it counts when it fires
            TakeBlock(block, FlyingOrder);
            taken.Add(block);
            if (isOnWater)
                Board.Water!.ChangeWaterTileToGround(index, EBoardType.WATER_TILE, showEffect: false);
            Board.CountBlockMission(block);
        }
        // The exceptions hold for one sweep only; left in, they would spare the same cells in the
        // next.
        Board.randomExceptionList.Clear();
        if (Board.HasLightningWaiting)
            gameEngine.AttackLightning();
        if (isOnWater)
            Board.Water!.ChangeWaterTileImmediately();
        SoundManager.Instance.Play("explosion_random", Sounds);
        // The cells are already empty here, so the queue may go on while the taken blocks still
        // fly.
        GoOnBeside(item.id, DrawIn(random, taken));
        yield break;
    }

    IEnumerator DrawIn(int random, List<Block> taken)
    {
        var (isReady, isOver) = (false, false);
        // The callback can come more than once. Any call makes it ready, but only one with a null
        // param ends it, so a single null call satisfies both waits.
        Effects.DisplayRandomBlivExplodeEffect(random, "ready", 0, param => (isReady, isOver) = (true, param is null));
        yield return Wait.For(() => isReady);
        foreach (var block in taken)
            PlayRandomBlivAnimation(block, block.Object.Position2, Coordinate.ToPosition(random), SwingBack, 1);
        // Only blocks that were taken count: with eight targets, of which one is special and one
        // is lightning, at most six are scored.
        var score = gameEngine.inGameScoreController!.GetScore(ERemoveBlockInfo.EXPLODE_SINGLE_RANDOM, taken.Count);
        _sweepScore?.Stop();
        // The delay of 1 second matches the flight, so the score comes as the blocks arrive. A
        // score step still kept from an earlier sweep is stopped first.
        _sweepScore = Run(Co_ApplyScoreInDelay(random, ECharacterType.RANDOM, score, 1));
        yield return Wait.For(() => isOver);
        Dim(false);
        Board.CheckExplodeListDone();
    }

    public IEnumerator Co_ApplyScoreInDelay(int index, ECharacterType character, int score, float delay)
    {
        yield return Wait.Seconds(delay);
        // Looked up after the delay; if there is no controller by then, no score is given.
        gameEngine.inGameScoreController?.ApplyScore(index, character, score);
    }

    // --- two random blocks ---------------------------------------------------

    /// <summary>Both vanish into one.</summary>
    IEnumerator JoinRandomBlocks(InGameAnimationInfo item)
    {
        GameEngine.IS_RANDOM_RANDOM = true;
        // FindAll finishes its checks before the loop starts, so the cells added in the loop
        // cannot change which ones are found.
        if (Board.Water is { } water)
            foreach (var index in item.indexs.FindAll(water.CheckSpecial))
            {
                water.randomRandomOnTheWater = true;
                water.AddSpecialIndex(index);
            }
        // Runs beside the vanishing and sets no mark, so this item ends with Vanish and does not
        // wait for the double effect.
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
        Dim(true);
        if (Board.Water is { isRandomOnTheWater: false } water)
        {
            water.AddMatchedIndex(item.targetIndexs);
            water.ChangeWaterTileImmediately();
        }
        List<int> reached = [];
        List<Block> taken = [];
        foreach (var index in item.targetIndexs)
        {
            if (Board.GetBlock(index) is not { } block)
                continue;
            // Marked before the obstacle check, so covered cells count as hit too, although their
            // blocks stay where they are.
            Board.SetWillExplode(index, EExplodeDamage.DAMAGE_NORMAL);
            if (gameEngine.obstacleLayer.IsExist(index))
            {
                Board.CheckObjectExplode(index, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM);
                continue;
            }
            // Holds every uncovered cell with a block, including lightning and special blocks,
            // whereas taken gets only those that will fly.
            reached.Add(index);
            if (block is BlockLightning)
            {
                Board.SetOffLightning(block);
                continue;
            }
            Board.ExplodeOtherObject(index, ERemoveBlockInfo.COMBINE_RANDOM_RANDOM);
            // Those who heard of the hit may have taken the block or covered it.
            var isFree = Board.GetBlock(index) == block && !gameEngine.obstacleLayer.IsExist(index);
            if (!isFree || InGameTypeHelper.IsSpecialBliv(block))
                continue;
            // With the flood on, each taken cell is passed to the water one by one, before the
            // block leaves the board.
            if (Board.Water is { randomRandomOnTheWater: true } flood)
            {
                flood.AddSpecialIndex(index);
                flood.ChangeWaterTileImmediately();
            }
            TakeBlock(block, WaitingOrder);
            taken.Add(block);
        }
        // Runs after the loop, when the plain blocks are already off the board. The -1 stands
        // where other calls pass the cell of the block that fires.
        if (reached.Count > 0)
            Board.ChainExplodeBlockAt(-1, reached);
        // The taken blocks lie still under the dimming for item.time, then all leave together.
        yield return Wait.Seconds(item.time);
        taken.ForEach(FlyToCentre);
    }

    void FlyToCentre(Block block)
    {
        // Kept before the motion starts, since the effect and the flight both begin at this point.
        var start = block.Object.Position2;
        block.SetSortingOrder(FlyingOrder);
        Effects.DisplaySpriteAnimation(SA_EXPLODE_RANDOM_BLIV, start);
        Board.CountBlockMission(block);
        PlayRandomBlivAnimation(block, start, EConfig.Screen.CENTER_POS, SwingBack, 0.75);
    }

    /// <summary>Holds back the items behind it, but not the turn.</summary>
    IEnumerator Co_EndSweeps()
    {
        yield return Wait.Seconds(0.4);
        // Cleared before StartAnimations, so the next item does not start with the flag still set.
        GameEngine.IS_RANDOM_RANDOM = false;
        Dim(false);
        StartAnimations();
    }
}
