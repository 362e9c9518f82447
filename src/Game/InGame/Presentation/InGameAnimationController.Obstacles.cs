/*
 * Plays what clouds, snow men and hammers do to the board. QueueDrops puts the makers that can
 * drop into one item, and DropBlocks later runs a coroutine for each of them side by side, holding
 * the queue until the slowest is done. CanDrop is asked both times, since items ahead in the queue
 * can change the cell below in between. StrikeMinions works on the queue itself and folds the
 * waiting hammers into the one that plays.
 */
using ServerStatics;
using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EAnimation;
using static Zemvora2.EInGameEffect;

namespace Zemvora2;

// What obstacles do to the board.
partial class InGameAnimationController
{
    const float SecondsToMakeRoom = 0.1f;

    /// <summary>Clouds or snow men, by their cells, drop a block on the cell below.</summary>
    public void QueueDrops(EAnimation kind, IEnumerable<int> makers)
    {
        // Makers that cannot drop are left out first, so the duplicate check compares the first
        // maker that really can. It sees only waiting items, not one that already plays.
        var drops = new InGameAnimationInfo { id = kind, indexs = [.. makers.Where(CanDrop)] };
        if (drops.indexs.Count == 0 || IsExistAnimation(drops))
            return;
        AddAnimationList(drops);
        StartAnimations();
    }

    /// <summary>Below it is a cell of the board with nothing over it and no block that must stay.</summary>
    public bool CanDrop(int maker)
    {
        var below = IndexChecker.GetBottomIndex(maker);
        return gameEngine.StageData.IsStageExist(below, false)
            && !gameEngine.obstacleLayer.IsExist(below)
            && !InGameTypeHelper.IsSteelBlock(gameEngine.GetBlock(below));
    }

    IEnumerator DropBlocks(InGameAnimationInfo item)
    {
        List<Step> drops = [];
        foreach (var index in item.indexs)
        {
            // A maker may be gone or blocked by the time the item plays; it is skipped and the
            // others still drop.
            if (gameEngine.obstacleLayer.GetSingleObstacle(index) is not AnimatedObstacle maker || !CanDrop(index))
                continue;
            var below = IndexChecker.GetBottomIndex(index);
            var drop = item.id == CREATE_SNOW_BLOCK_BY_SNOWMAN ? DropSnowBall(maker, below) : DropWater(maker, below);
            drops.Add(gameEngine.RunTurn(drop, this));
        }
        // TrueForAll holds for an empty list, so the item ends at once when no maker was left.
        yield return Wait.For(() => drops.TrueForAll(static drop => drop.IsDone));
    }

    /// <summary>The block of the cell shrinks away in a puff.</summary>
    IWait MakeRoom(int cell, string puff)
    {
        var isFree = false;
        Effects.DisplaySpriteAnimation(puff, cell);
        Board.RemoveBlockWithScaleAnimation(cell, () => isFree = true, SecondsToMakeRoom);
        return Wait.For(() => isFree);
    }

    IEnumerator DropWater(AnimatedObstacle cloud, int cell)
    {
        if (Board.GetBlock(cell) is { } old)
            yield return MakeRoom(cell, old.Type == EBlockType.TRIGGER_WATER ? SA_EXPLODE_WATER : SA_NO_MORE_MOVE);
        else
            yield return Wait.Seconds(SecondsToMakeRoom);

        // The speed is for the hit alone. PlayOnce returns to the idle label before it calls back,
        // so the time scale must go back to 1 afterwards or the cloud would idle at that speed.
        var speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.cloud_make_water);
        var hasRained = false;
        cloud.dragon_bone_object?.SetTimeScale(speed);
        cloud.PlayOnce("hit", () => hasRained = true);
        yield return Wait.For(() => hasRained);
        cloud.dragon_bone_object?.SetTimeScale(1);
        SoundManager.Instance.Play("create_energy", Sounds);
        Board.CheckTriggerBlockArrived(Board.CreateBlock(cell, EBlockType.TRIGGER_WATER, ECharacterType.NONE));
    }

    IEnumerator DropSnowBall(AnimatedObstacle snowMan, int cell)
    {
        // Read before MakeRoom, which empties the cell; the answer is needed again after the
        // throw.
        var isReplacing = Board.GetBlock(cell) is not null;
        if (isReplacing)
            yield return MakeRoom(cell, SA_NO_MORE_MOVE);

        var hasThrown = false;
        snowMan.PlayOnce("hit");
        Effects.DisplayDragonBoneAnimation(
            DB_SNOW_MAN_HIT_EFFECT,
            "hit",
            snowMan.Index,
            onTrigger: () => hasThrown = true
        );
        yield return Wait.For(() => hasThrown);
        // An empty cell had no shrinking to wait for, so the same 0.1 seconds are spent here
        // instead.
        if (!isReplacing)
            yield return Wait.Seconds(SecondsToMakeRoom);

        SoundManager.Instance.Play("snow_appear", Sounds);
        var turns = ((SnowManData)snowMan.Data!).turn_count;
        var ball = Board.CreateBlock(cell, EBlockType.TRIGGER_SNOW_BALL, ECharacterType.NONE, turns);
        (ball as BlockSnowBall)?.IsMadeAtThisStep = true;
        Board.CheckTriggerBlockArrived(ball);
        var callback = completeCallback;
        // Cleared before the call, so that the callback can set a new one without losing it. When
        // two snow men drop in one item, only the first ball placed finds it.
        completeCallback = null;
        callback?.Invoke();
    }

    /// <summary>All hammers that wait strike in one blow, each with its pause before it.</summary>
    IEnumerator StrikeMinions(InGameAnimationInfo item)
    {
        // Starts at 1 for this item, which has already left the queue. With [IDLE, hammer, IDLE,
        // hammer] waiting, the first pass removes the last pair and the second pass the other, so
        // blows is 3; a damage of 2 then hits with 6.
        var blows = 1;
        for (
            var other = _animQueue.FindLastIndex(IsBlow);
            other >= 0;
            other = _animQueue.FindLastIndex(IsBlow), blows++
        )
        {
            _animQueue.RemoveAt(other);
            // Once the hammer is out, other - 1 is still the item that stood before it. Only an
            // IDLE directly there goes too, and the check for 0 keeps the index in range.
            if (other > 0 && _animQueue[other - 1].id == IDLE)
                _animQueue.RemoveAt(other - 1);
        }
        if (item.param is not int damage)
            yield break;
        SoundManager.Instance.Play("hammer_attack", Sounds);
        gameEngine.obstacleLayer.AttackAllMinionByHammer(blows * damage);

        static bool IsBlow(InGameAnimationInfo other) => other.id == ATTACK_HAMMER;
    }
}
