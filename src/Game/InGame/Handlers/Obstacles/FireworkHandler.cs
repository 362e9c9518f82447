using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Object.Obstacles.ObstacleFirework;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit makes a firework ready; one in the next turn sets it off, and it clears its row, its column or both. Else it goes out again.</summary>
public sealed class FireworkHandler : ObstacleHandler
{
    const int BURST_COUNT = 2;
    const ERemoveBlockInfo Blast = ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE;

    /// <summary>Two random blocks that are swapped don't reach what is beside themselves.</summary>
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        CheckFireworkHit(index, kind);
        if (kind == ERemoveBlockInfo.COMBINE_RANDOM_RANDOM && InGameTypeHelper.IsRandomBliv(GameEngine.GetBlock(index)))
            return;
        foreach (var neighbour in around ?? [])
            CheckFireworkHit(neighbour, kind);
    }

    /// <summary>One hit a turn counts, but the player's own always does.</summary>
    public void CheckFireworkHit(int index, ERemoveBlockInfo kind)
    {
        var isClicked = kind == ERemoveBlockInfo.ACTIVE_CLICK_BLIV;
        if (GetActiveObstacle<ObstacleFirework>(index) is not { } firework || firework.HitAtThisTurn && !isClicked)
            return;
        firework.HitAtThisTurn = true;
        firework.HitCount++;
        Play("firework_hit");
        if (firework.HitCount < BURST_COUNT)
        {
            firework.PlayOnce(firework.mainType + "hit");
            if (isClicked)
                GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
            return;
        }
        firework.PlayOnce(firework.mainType + "explode");
        Play("firework_play");
        if (kind == ERemoveBlockInfo.COMBINE_RANDOM_RANDOM)
            ExplodeImmediately(firework);
        else
            SetExplodeAnimation(firework);
        // Without a blast nothing would end the item's turn.
        if (isClicked && LinesOf(firework) is [])
            GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
    }

    /// <summary>For each line that it clears, whether that is the column.</summary>
    static bool[] LinesOf(ObstacleFirework firework) =>
        firework.Shape switch
        {
            FireworkType.Horizontal => [false],
            FireworkType.Vertical => [true],
            FireworkType.Cross => [true, false],
            _ => [],
        };

    /// <summary>Its blasts go to the head of the queue, so that of a cross the row comes first.</summary>
    public void SetExplodeAnimation(ObstacleFirework firework)
    {
        firework.HitCount = 0;
        foreach (var isVertical in LinesOf(firework))
            GameEngine.SetAnimation(
                firework.Index,
                EAnimation.EXPLODE_BY_RBITYPE,
                targets: [(int)Blast, isVertical ? 0 : 1],
                ignoreExist: true,
                param: new List<int> { firework.Index },
                asFirst: true
            );
    }

    /// <summary>For a hit from an explosion that holds the queue until its end.</summary>
    public void ExplodeImmediately(ObstacleFirework firework)
    {
        firework.HitCount = 0;
        foreach (var isVertical in LinesOf(firework))
            if (!LayerBlock!.ChainExplodeBlockAtWithRbiType(firework.Index, Blast, isVertical, [firework.Index]))
                LayerBlock.CheckExplodeListDone();
    }

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    /// <summary>Those that are ready and were not hit again go out.</summary>
    protected override void RunFlow()
    {
        foreach (var firework in GetActiveObstacles<ObstacleFirework>())
        {
            if (firework is { HitAtThisTurn: false, HitCount: > 0 })
            {
                firework.HitCount = 0;
                firework.PlayOnce(firework.mainType + "misfire");
            }
            firework.HitAtThisTurn = false;
        }
        CheckFlowComplete(false);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var firework in GetActiveObstacles<ObstacleFirework>())
            firework.HitAtThisTurn = false;
    }
}
