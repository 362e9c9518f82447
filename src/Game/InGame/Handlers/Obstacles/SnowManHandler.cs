using Zemvora2.InGame.Data.Obstacles;

namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>A match of his colour, or a blast, makes a snow man drop a ball on the cell below. The balls melt by one each turn.</summary>
public sealed class SnowManHandler : ObstacleHandler
{
    /// <summary>Where those stand that are about to drop a ball.</summary>
    readonly List<int> _activeSnowMen = [];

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

    /// <summary>It is asked after every explosion, and once a turn for the balls.</summary>
    public override bool CheckFlowToStart() => IsExist();

    protected override void RunFlow()
    {
        if (Params is [ESubscribeType.Before])
        {
            GameEngine.animController.QueueDrops(EAnimation.CREATE_SNOW_BLOCK_BY_SNOWMAN, _activeSnowMen);
            _activeSnowMen.Clear();
            return;
        }
        NextFlow = MeltSnowBalls() ? EGameFlow.FLOW_SLIDING_EXIST_BLOCK : EGameFlow.FLOW_OBSTACLE_START;
        CheckFlowComplete(false);
    }

    // --- melting ---------------------------------------------------------------

    /// <summary>True when one has gone. New balls keep for a turn, and so do all while an item is used.</summary>
    bool MeltSnowBalls()
    {
        var isGone = false;
        foreach (var ball in LayerBlock!.blocksData.OfType<BlockSnowBall>().ToArray())
        {
            var isNew = ball.IsMadeAtThisStep;
            ball.IsMadeAtThisStep = false;
            if (isNew || GameEngine.IsItemUsed() || Layer.CheckObstacleIncludingObject(ball.Index))
                continue;
            Play("snow_disappear");
            ball.ConditionValue--;
            ball.RefreshHp();
            if (ball.ConditionValue > 0)
                continue;
            GameEngine.gameEffector.DisplaySpriteAnimation("db_snow_ball_melt", ball.Index);
            LayerBlock.RemoveBlock(ball, isCheckMission: false);
            isGone = true;
        }
        return isGone;
    }
}
