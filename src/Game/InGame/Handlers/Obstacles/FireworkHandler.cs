using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;
using static Zemvora2.InGame.Data.Obstacles.FireworkData;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A hit makes a firework ready; one in the next turn sets it off, and it clears its row, its column or both. Else it goes out again.</summary>
public sealed class FireworkHandler : ObstacleHandler
{
    const int BURST_COUNT = 2;

    static FireworkData DataOf(Obstacle firework) => (FireworkData)firework.Data!;

    /// <summary>Two random blocks that are swapped reach only what stands on a cell, not what is beside it.</summary>
    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character) =>
        CheckHitAround(
            index,
            kind == ERemoveBlockInfo.COMBINE_RANDOM_RANDOM && character == ECharacterType.NONE ? null : around,
            kind
        );

    /// <summary>One hit a turn counts, but the player's own always does.</summary>
    public override void CheckHit(Obstacle firework, ERemoveBlockInfo kind)
    {
        var (data, isClicked) = (DataOf(firework), kind == ERemoveBlockInfo.ACTIVE_CLICK_BLIV);
        if (data.isHitAtThisTurn && !isClicked)
            return;
        data.isHitAtThisTurn = true;
        Play("firework_hit");
        if (++data.hitCount < BURST_COUNT)
        {
            PlayOnce(firework, "hit");
            if (isClicked)
                GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
            return;
        }
        data.hitCount = 0;
        PlayOnce(firework, "explode");
        Play("firework_play");
        if (data.Shape != FireworkType.Horizontal)
            Explode(firework.Index, isVertical: true);
        if (data.Shape != FireworkType.Vertical)
            Explode(firework.Index, isVertical: false);
    }

    static void PlayOnce(Obstacle firework, string label) => ((ObstacleFirework)firework).PlayOnce(label);

    void Explode(int index, bool isVertical) =>
        GameEngine.SetAnimation(
            index,
            EAnimation.EXPLODE_BY_RBITYPE,
            targets: [(int)ERemoveBlockInfo.EXPLODE_SINGLE_STRIPE, isVertical ? 0 : 1],
            ignoreExist: true,
            param: new List<int> { index },
            asFirst: true
        );

    // --- its turn --------------------------------------------------------------

    public override bool CheckFlowToStart() => base.CheckFlowToStart() && !GameEngine.IsItemUsed();

    /// <summary>Those that are ready and were not hit again go out.</summary>
    protected override void RunFlow()
    {
        foreach (var firework in GetObstacleList())
        {
            var data = DataOf(firework);
            if (!firework.IsActive || data.isHitAtThisTurn || data.hitCount == 0)
                continue;
            data.hitCount = 0;
            PlayOnce(firework, "misfire");
        }
        CheckFlowComplete(false);
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var firework in GetObstacleList())
            DataOf(firework).isHitAtThisTurn = false;
    }
}
