using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>Balls come into play one number after the other: as blocks of their colour, as soon as the blocks of the number before are gone.</summary>
public sealed class BilliardBallHandler : UnhurtHandler
{
    const int LastNumber = 12;
    const double SecondsToLook = 0.2;

    static BilliardBallData DataOf(Obstacle ball) => (BilliardBallData)ball.Data!;

    public override bool CheckFlowToStart() =>
        GetObstacleList().Any(static ball => DataOf(ball).num <= LastNumber)
        && LayerBlock!.GetBlockCount(EBlockType.BILLIARD_BALL) == 0;

    /// <summary>The lowest number that waits, but no more than the last that can come into play.</summary>
    public int FindMinNum() => GetObstacleList().Select(static ball => DataOf(ball).num).Append(LastNumber).Min();

    protected override void RunFlow()
    {
        alreadyWorked = false;
        StartCoroutineFlow();
    }

    protected override IEnumerator Co_Running(object[] args)
    {
        var number = FindMinNum();
        var turning = 0;
        foreach (var ball in GetObstacleList().Where(ball => DataOf(ball).num == number).ToArray())
        {
            var (cell, colour) = (ball.Index, (ECharacterType)DataOf(ball).blockType);
            Destroy(ball);
            if (colour == ECharacterType.KETRAB && GameEngine.PassiveItemController!.IsRunningPassiveLightning())
                colour = ECharacterType.RANDOM; // no other block of that colour would ever come
            var block = LayerBlock!.CreateBlock<BlockBilliardBall>(cell, EBlockType.BILLIARD_BALL, colour, number)!;
            turning++;
            block.DisplayTransformAnimation(() => turning--);
            block.Refresh();
        }
        Play("billard_ball_activate");
        if (turning > 0)
            yield return null;
        yield return Wait.Seconds(SecondsToLook);
    }
}
