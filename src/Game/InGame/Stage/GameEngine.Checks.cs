using Zemvora2.InGame;

namespace Zemvora2;

// The end of a turn: obstacles, floor and others act, the mission is judged, the board shuffled if need be, and touch comes back.
public sealed partial class GameEngine
{
    /// <summary>This turn's steps of the obstacles are listed.</summary>
    bool _isObstacleFlowAdded;

    /// <summary>Something is on its way to a counter, so the mission can't be judged yet.</summary>
    public bool IsMissionCounting
    {
        get => field || gameEffector.IsCounting;
        set;
    }

    /// <summary>Lets the obstacles act again: their next start lists them anew.</summary>
    public void ClearActionFlag() => _isObstacleFlowAdded = false;

    internal void FLOW_OBSTACLE_START()
    {
        if (!_isObstacleFlowAdded)
        {
            _isObstacleFlowAdded = true;
            gameFlowController!.AddObstacleFlow(obstacleLayer.GetAllObstacleType());
        }
        gameFlowController!.FlowObstacleNext();
    }

    public void ExecuteObstacleBasicAction(EGameFlow step)
    {
        if (!ExecuteBoardExceptionAction(step))
            obstacleLayer.StartFlow(FlowSteps.ObstacleOf(step), false);
    }

    /// <summary>Starts a kind of floor that acts among the obstacles; false for any other step.</summary>
    public bool ExecuteBoardExceptionAction(EGameFlow step)
    {
        if (step is not (EGameFlow.FLOW_BOARD_WATERWAY or EGameFlow.FLOW_BOARD_CONVEYOR_BELT_CIRCULAR))
            return false;
        ExecuteBoardBasicAction(step);
        return true;
    }

    public void ExecuteBoardBasicAction(EGameFlow step) => boardLayer.StartFlow(FlowSteps.BoardOf(step), false);

    public void ExecuteOtherBasicAction(EGameFlow step) => OthersLayer.StartFlow(FlowSteps.OtherOf(step));

    internal void FLOW_BOARD_START() => gameFlowController!.FlowBoardStart();

    internal void FLOW_OTHER_START() => gameFlowController!.FlowOtherStart();

    internal void FLOW_BOARD_WATERWAY() => StartWaterway(EBoardType.WATERWAY);

    internal void FLOW_BOARD_CONVEYOR_BELT_CIRCULAR() => StartWaterway(EBoardType.CONVEYOR_BELT_CIRCULAR);

    /// <summary>Waterways and round belts move along the same paths.</summary>
    void StartWaterway(EBoardType kind) => boardLayer.StartFlow(kind, false, StageData.GetWaterwayPathLists());

    // The next three are no values of EGameFlow, so no turn runs them by itself.
    internal void FLOW_KING_MINION_CREATE() => obstacleLayer.StartFlow(EObstacleType.KING_MINION, true, true);

    internal void FLOW_OBJECT_CREATOR_ACTIVITY() => boardLayer.StartFlow(EBoardType.OBJECT_CREATOR, false);

    internal void FLOW_CLOUD_SIWTCH_RESET() =>
        gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE);

    /// <summary>Whoever still has work starts it here and queues its own next step.</summary>
    internal void FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE()
    {
        if (blockBoard!.GetRemoveBlocksInfo().Count > 0)
            gameFlowController!.AddFlow(EGameFlow.FLOW_EXPLODE_BLOCK);
        else if (!blockBoard.IsNeedExecute() && !OthersLayer.IsNeedExecute() && !obstacleLayer.IsNeedExecute())
            gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_MISSION);
    }

    internal void FLOW_CHECK_MISSION() => RunTurn(Co_CheckMission());

    IEnumerator Co_CheckMission()
    {
        while (IsMissionCounting)
            yield return null;
        yield return null;
        var flow = gameFlowController!;
        switch (MissionController!.CheckMissionState())
        {
            case MissionController.EMissionState.Playing:
                flow.AddFlow(EGameFlow.FLOW_CHECK_SHUFFLE);
                break;
            case MissionController.EMissionState.Complete when flow.isMissionComplete:
                flow.AddFlow(EGameFlow.FLOW_LAST_BLIV_STEP1);
                break;
            case MissionController.EMissionState.Complete:
                flow.isMissionComplete = true;
                KeepWin();
                gameEffector.DisplayStageResultEffect(_ => flow.AddFlow(EGameFlow.FLOW_LAST_BLIV_STEP1));
                break;
            case MissionController.EMissionState.Fail:
                flow.AddFlow(EGameFlow.FLOW_END);
                break;
        }
    }

    internal void FLOW_CHECK_SHUFFLE() => CheckNoMoreMove();

    /// <summary>Closes the turn, by way of a shuffle when no move is left.</summary>
    public void CheckNoMoreMove() =>
        gameFlowController!.AddFlow(
            blockBoard!.FindHintBlocks(false) ? EGameFlow.FLOW_COMPLETE : EGameFlow.FLOW_SHUFFLE
        );

    /// <summary>Cells were shut between two turns: the hint may be void, and no move may be left.</summary>
    public void RecheckMoves()
    {
        if (IS_RUNNING || IS_SWAPING || blockBoard!.FindHintBlocks(false))
            return;
        IS_RUNNING = true;
        gameFlowController!.AddFlow(EGameFlow.FLOW_SHUFFLE);
    }

    internal void FLOW_SHUFFLE() => ShuffleBlock(byItem: false);

    public void ShuffleBlock(bool byItem) => ActiveItemController!.Shuffle(byItem);

    internal void FLOW_COMPLETE() => RunTurn(Co_OneFlowCycleComplete());

    public IEnumerator Co_OneFlowCycleComplete()
    {
        ClearActionFlag();
        obstacleLayer.ResetHandler();
        boardLayer.ResetHandler();
        OthersLayer.ResetHandler();
        triggerLayer.ResetHandler();
        PassiveItemController!.ResetExplodedFIreCrackerIndex();
        blockBoard!.ResetAfterFlowComplete();

        yield return PassiveItemController.Co_SummonStripeBliv();
        yield return PassiveItemController.Co_MakeFireCrackerBliv();
        yield return Co_Support();

        ActiveItemController!.ClearIsItemUsed();
        blockBoard.FindHintBlocks(false);
        IS_RUNNING = false;
        RunningTutorial?.Next();
        StartHintEffect();
#if DEBUG
        KzmDebug.Log("[GameEngine] ----------- ONE_FLOW_CYCLE_COMPLETE");
#endif
    }
}
