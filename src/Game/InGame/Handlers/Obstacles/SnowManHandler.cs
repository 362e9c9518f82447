using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A match of his colour, or a blast, makes a snow man drop a ball on the cell below. The balls melt by one each turn.</summary>
public sealed class SnowManHandler : ObstacleHandler
{
    /// <summary>Where those stand that are about to drop a ball.</summary>
    readonly List<int> _activeSnowMen = [];
    bool _alreadyMelted;

    public SnowManHandler() => NextFlow = EGameFlow.FLOW_OBSTACLE_START;

    // --- dropping --------------------------------------------------------------

    public override void Hit(int index, List<int>? around, ERemoveBlockInfo kind, ECharacterType character)
    {
        CheckSnowManHit(index, kind, character);
        foreach (var neighbour in around ?? [])
            CheckSnowManHit(neighbour, kind, character);
    }

    void CheckSnowManHit(int index, ERemoveBlockInfo kind, ECharacterType character)
    {
        if (GetObstacle(index) is not { IsActive: true } snowMan)
            return;
        if (
            RemoveBlocksInfo.IsNormalExplode(kind)
            && character != (ECharacterType)((SnowManData)snowMan.Data!).block_type
        )
            return;
        var drops = !_activeSnowMen.Contains(index) && CheckEnableMakeSnowBallIndex(index);
        if (drops)
            _activeSnowMen.Add(index);
        // Nobody else goes on after the item.
        if (kind == ERemoveBlockInfo.ACTIVE_CLICK_BLIV)
            GameEngine.gameFlowController!.AddFlow(drops ? EGameFlow.FLOW_EXPLODE_DONE : EGameFlow.FLOW_COMPLETE);
    }

    public bool CheckEnableMakeSnowBallIndex(int index) =>
        GameEngine.animController.CanDrop(index)
        && GameEngine.GetBlock(IndexChecker.GetBottomIndex(index)) is not BlockObstacle;

    public override EProcessResult IsProcess(EGameFlow flow, ESubscribeType type) =>
        flow == EGameFlow.FLOW_EXPLODE_DONE && type == ESubscribeType.Before ? EProcessResult.Yes : EProcessResult.No;

    /// <summary>It is asked after every explosion.</summary>
    public override bool CheckFlowToStart() => IsExist();

    protected override void RunFlow()
    {
        alreadyWorked = false;
        if (_activeSnowMen.Count > 0)
            GameEngine.animController.QueueDrops(EAnimation.CREATE_SNOW_BLOCK_BY_SNOWMAN, _activeSnowMen);
        _activeSnowMen.Clear();
        CheckFlowComplete(false);
    }

    // --- melting ---------------------------------------------------------------

    public override void Reset()
    {
        base.Reset();
        _alreadyMelted = false;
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
            puddles.Add(GameEngine.gameEffector.PlayToEnd("db_snow_ball_melt", "play", ball.Index));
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
