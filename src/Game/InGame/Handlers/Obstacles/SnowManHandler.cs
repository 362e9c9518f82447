using Zemvora2.InGame.Data.Obstacles;
using Zemvora2.InGame.Object.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A match of his colour, or a blast, makes a snow man drop a ball on the cell below. The balls melt by one each turn.</summary>
public sealed class SnowManHandler : ObstacleHandler
{
    /// <summary>Where those stand that are about to drop a ball.</summary>
    readonly List<int> activeSnowManIndexList = [];
    bool _alreadyMelted;

    public SnowManHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    /// <summary>From when one is set off until his ball lies.</summary>
    public bool IsWorking { get; set; }

    // --- dropping --------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        CheckSnowManHit(GetObstacle<ObstacleSnowMan>(index), kind, character);
        foreach (var neighbour in around ?? [])
            CheckSnowManHit(GetObstacle<ObstacleSnowMan>(neighbour), kind, character);
    }

    public void CheckSnowManHit(ObstacleSnowMan? snowMan, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (snowMan?.Data is not SnowManData data)
            return;
        if (RemoveBlocksInfo.IsNormalExplode(kind) && character != (ECharacterType)data.block_type)
            return;
        var drops = !activeSnowManIndexList.Contains(data.index) && CanReplace(IndexChecker.GetBottomIndex(data.index));
        if (drops)
        {
            IsWorking = true;
            activeSnowManIndexList.Add(data.index);
        }
        if (kind != ERemoveBlockInfo.ACTIVE_CLICK_BLIV)
            return;
        // Nobody else goes on after the item.
        if (drops)
            MakeSnowBall(() => GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK));
        else
            GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
    }

    bool CanReplace(int cell) =>
        cell >= 0
        && GameEngine.GetBlock(cell) is var block and not BlockObstacle
        && !InGameTypeHelper.IsSteelBlock(block);

    /// <summary>Whether a ball of his would be a gain; lightning strikes him only then.</summary>
    public bool CheckEnableMakeSnowBallIndex(ObstacleSnowMan snowMan) =>
        GameEngine.animController.CanDrop(snowMan.Index)
        && GameEngine.GetBlock(IndexChecker.GetBottomIndex(snowMan.Index)) is not (BlockSnowBall or BlockBilliardBall);

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    /// <summary>It is asked after every explosion.</summary>
    public override bool CheckFlowToStart() => IsExist();

    /// <summary>With an argument it is asked before the end of an explosion; its own step of the turn has nothing to do.</summary>
    protected override void RunFlow()
    {
        alreadyWorked = false;
        if (Params is null)
            CheckFlowComplete(false);
        else if (activeSnowManIndexList.Count > 0)
            MakeSnowBall(null);
    }

    /// <summary>All that were set off drop their balls; the callback comes when the board's animations are over.</summary>
    public void MakeSnowBall(Action? callback)
    {
        GameEngine.animController.QueueDrops(EAnimation.CREATE_SNOW_BLOCK_BY_SNOWMAN, activeSnowManIndexList);
        activeSnowManIndexList.Clear();
        GameEngine.RunTurn(Co_WaitForBalls(callback), Layer);
    }

    IEnumerator Co_WaitForBalls(Action? callback)
    {
        while (!GameEngine.animController.CheckEmptyQueue())
            yield return null;
        IsWorking = false;
        callback?.Invoke();
    }

    // --- melting ---------------------------------------------------------------

    public override void Reset()
    {
        base.Reset();
        _alreadyMelted = IsWorking = false;
    }

    /// <summary>Lets the balls melt, once a turn. True when one has gone: the blocks fall when its puddle has.</summary>
    public bool CheckSnowBall()
    {
        if (_alreadyMelted)
            return false;
        _alreadyMelted = true;

        List<IWait> puddles = [];
        foreach (var ball in LayerBlock!.blocksData.OfType<BlockSnowBall>().ToArray())
        {
            if (Layer.CheckObstacleIncludingObject(ball.Index) || !Melt(ball))
                continue;
            puddles.Add(GameEngine.gameEffector.PlayToEnd(EInGameEffect.DB_SNOW_BALL_MELT, "play", ball.Index));
            LayerBlock.RemoveBlock(ball, isCheckMission: false);
        }
        if (puddles.Count > 0)
            GameEngine.RunTurn(Co_FallAfter(puddles), Layer);
        return puddles.Count > 0;
    }

    /// <summary>True when nothing is left of it. New balls keep for a turn, and so do all while an item is used.</summary>
    bool Melt(BlockSnowBall ball)
    {
        var isNew = ball.IsMadeAtThisStep;
        ball.IsMadeAtThisStep = false;
        if (isNew || GameEngine.IsItemUsed())
            return false;
        Play("snow_disappear");
        ball.ConditionValue--;
        ball.RefreshHp();
        return ball.ConditionValue <= 0;
    }

    IEnumerator Co_FallAfter(List<IWait> puddles)
    {
        foreach (var puddle in puddles)
            yield return puddle;
        GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
    }
}
