using Zemvora2.InGame.Data.Obstacles;
using static Zemvora2.EAnimation;

namespace Zemvora2;

// What obstacles do to the board.
partial class InGameAnimationController
{
    const float SecondsToMakeRoom = 0.1f;

    /// <summary>Clouds or snow men, by their cells, drop a block on the cell below.</summary>
    public void QueueDrops(EAnimation kind, IEnumerable<int> makers)
    {
        List<int> able = [.. makers.Where(CanDrop)];
        if (able.Count == 0)
            return;
        AddAnimationList(new() { id = kind, indexs = able });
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
        var waiting = 0;
        foreach (var maker in item.indexs)
        {
            if (gameEngine.obstacleLayer.GetSingleObstacle(maker) is not AnimatedObstacle obstacle || !CanDrop(maker))
                continue;
            var below = IndexChecker.GetBottomIndex(maker);
            waiting++;
            if (Board.GetBlock(below) is { } old)
                Effects.DisplaySpriteAnimation(
                    old.Type == EBlockType.TRIGGER_WATER ? "sa_explodeWater" : "sa_no_more_move",
                    below
                );
            Board.RemoveBlockWithScaleAnimation(
                below,
                () =>
                    obstacle.PlayOnce(
                        "hit",
                        () =>
                        {
                            Board.CheckTriggerBlockArrived(
                                item.id == CREATE_SNOW_BLOCK_BY_SNOWMAN
                                    ? MakeSnowBall(below, ((SnowManData)obstacle.Data!).turn_count)
                                    : MakeWater(below)
                            );
                            waiting--;
                        }
                    ),
                SecondsToMakeRoom
            );
        }
        yield return Wait.For(() => waiting == 0);
    }

    Block? MakeWater(int cell)
    {
        SoundManager.Instance.Play("create_energy", Sounds);
        return Board.CreateBlock(cell, EBlockType.TRIGGER_WATER, ECharacterType.NONE);
    }

    Block? MakeSnowBall(int cell, int turns)
    {
        SoundManager.Instance.Play("snow_appear", Sounds);
        var ball = Board.CreateBlock(cell, EBlockType.TRIGGER_SNOW_BALL, ECharacterType.NONE, turns);
        if (ball is BlockSnowBall snow)
            snow.IsMadeAtThisStep = true;
        return ball;
    }

    /// <summary>All hammers that wait strike in one blow, each with its pause before it.</summary>
    IEnumerator StrikeMinions(InGameAnimationInfo item)
    {
        var blows = 1;
        for (
            var other = _animQueue.FindLastIndex(IsBlow);
            other >= 0;
            other = _animQueue.FindLastIndex(IsBlow), blows++
        )
        {
            _animQueue.RemoveAt(other);
            if (other > 0 && _animQueue[other - 1].id == IDLE)
                _animQueue.RemoveAt(other - 1);
        }
        SoundManager.Instance.Play("hammer_attack", Sounds);
        gameEngine.obstacleLayer.AttackAllMinionByHammer(blows * (int)item.param!);
        yield break;

        static bool IsBlow(InGameAnimationInfo other) => other.id == ATTACK_HAMMER;
    }
}
