using Zemvora2.InGame;

namespace Zemvora2;

// The steps of a turn that happen on the board: match, explode, fall, refill, and again until nothing matches.
public sealed partial class GameEngine
{
    /// <summary>A full board refills over several frames.</summary>
    const int NewBlocksPerFrame = 32;

    /// <summary>The rules for one turn's first new block were asked in this turn.</summary>
    bool _checkedCreationByTurn,
        _checkedCreationByTerm;

    internal void FLOW_CHECK_MATCH()
    {
        if (blockBoard!.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL))
        {
            GameInfo.COMBO_COUNT++;
            gameFlowController!.AddFlow(EGameFlow.FLOW_CHANGE_SPECIAL_BLOCK);
        }
        else
            gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_EXIST_BLOCK);
    }

    internal void FLOW_CHANGE_SPECIAL_BLOCK()
    {
        if (!animController.CheckEmptyQueue())
        {
            gameFlowController!.AddFlow(EGameFlow.FLOW_CHANGE_SPECIAL_BLOCK);
            return;
        }
        blockBoard!.CheckChangeToSpecialBlock(_srcIndex, _dstIndex);
        _srcIndex = _dstIndex = -1;
        gameFlowController!.AddFlow(EGameFlow.FLOW_EXPLODE_BLOCK);
    }

    internal void FLOW_EXPLODE_BLOCK()
    {
        // Specials that changed the board before may have reported their end already; this step has an end of its own.
        gameFlowController!.RemoveFlow(EGameFlow.FLOW_EXPLODE_DONE);
        gameFlowController.RemoveFlow(EGameFlow.FLOW_LIGHTNING_ATTACK);
        if (blockBoard!.LightningHandler is { delayedExplosion: true })
            return; // the special lightning explodes in its own step
        blockBoard.ExplodeBlockList();
        DisplayComboSound(false);
    }

    internal void FLOW_EXPLODE_DONE() => RunTurn(Co_ExplodeDone());

    IEnumerator Co_ExplodeDone()
    {
        blockBoard!.UpgradeMatchableBlockObject();
        var snowMen = obstacleLayer.GetHandler<InGame.Handlers.Obstacles.SnowManHandler>();
        while (!animController.CheckEmptyQueue() || snowMen is { IsWorking: true })
            yield return null;
        if (blockBoard.IsExploding)
            yield break; // what was set off meanwhile comes back here at its end
        obstacleLayer.CheckActionInExplodeDoneStep();
        blockBoard.ClearRandomBlivTypeList();
        gameFlowController!.AddFlow(
            blockBoard.HasLightningWaiting ? EGameFlow.FLOW_LIGHTNING_ATTACK : EGameFlow.FLOW_SLIDING_EXIST_BLOCK
        );
    }

    // --- falling and refill ------------------------------------------------------

    internal void FLOW_SLIDING_EXIST_BLOCK()
    {
        blockBoard!.SlidingExistBlockData_Step1ByVertical();
        gameFlowController!.AddFlow(EGameFlow.FLOW_MAKE_NEW_BLOCK);
    }

    internal void FLOW_MAKE_NEW_BLOCK() => RunTurn(Co_MakeNewBlocks());

    IEnumerator Co_MakeNewBlocks()
    {
        HashSet<int> impossible = [];
        var made = 0;
        while (blockBoard!.GetEmptyBlockIndexs().FindAll(cell => !impossible.Contains(cell)) is { Count: > 0 } cells)
        {
            if (MakeNewBlock(cells) is >= 0 and var unfed)
                impossible.Add(unfed);
            else if (++made % NewBlocksPerFrame == 0)
                yield return null;
        }
        gameFlowController!.AddFlow(
            BlockBoard.IS_SLIDING_STEP2 ? EGameFlow.FLOW_SLIDING_ANIMATION : EGameFlow.FLOW_SLIDING_ALL_BLOCK
        );
    }

    /// <summary>Takes the first cell off the list, makes a block there and lets it fall. The answer is -1, or that cell when no rule gives one.</summary>
    public int MakeNewBlock(List<int> cells)
    {
        var (board, cell) = (blockBoard!, cells[0]);
        cells.RemoveAt(0);
        if (NextNewBlock(cell) is not { } record)
            return cell;
        record.index = cell;
        if (board.CreateSingleBlock(record) is not { } block)
            return cell;
        if (InGameTypeHelper.IsTriggerBlock(block))
            SoundManager.Instance.Play("create_energy", Sounds);
        if (gameFlowController!.isMissionComplete && block.Type != EBlockType.NORMAL)
        {
            board.RemoveBlock(block, isCheckMission: false);
            block = board.CreateSingleBlock(BlockData.CreateNormalRandomData(cell))!;
        }
        board.OfferToLightning(block);
        board.SlidingNewBlockData(cell, block);
        _checkedCreationByTurn = _checkedCreationByTerm = true;
        return -1;
    }

    /// <summary>The first rule that has a block for the cell gives it.</summary>
    BlockData? NextNewBlock(int cell)
    {
        var rules = StageData.GetStage()!.blockCreationInfo;
        if (NextTaughtBlock(cell) is { } taught)
            return taught;
        if (!_checkedCreationByTurn && rules.GetCreationDataByTurn(GameInfo.INDEX_MOVED) is { } byTurn)
            return byTurn;
        var isFed = cell < EConfig.Screen.HORIZONTAL;
        if (rules.GetCreationDataByIndex(cell) is { } byIndex)
        {
            // A point that makes nothing but plain blocks leaves the choice to the rules below.
            if (
                rules.GetCreationDataByIndexCount(cell) > 1
                || byIndex is not { Kind: EBlockType.NORMAL, character_type: ECharacterType.RANDOM }
            )
                return byIndex;
            isFed = true;
        }
        if (!_checkedCreationByTerm && rules.GetCreationDataByTerm() is { } byTerm)
            return byTerm;
        return rules.GetCreationDataByCount() ?? (isFed ? BlockData.CreateNormalRandomData(cell) : null);
    }

    /// <summary>A step of a lesson may say what falls in: colours, or from 10 on the stage files' codes of other blocks.</summary>
    BlockData? NextTaughtBlock(int cell)
    {
        if (RunningTutorial?.GetCurrentCreateTypeList() is not [var code, ..] codes)
            return null;
        codes.RemoveAt(0);
        if (GameInfo.IsQepEnable() && code == (int)GameInfo.QEP_BLOCK_TYPE)
            return new(cell, EBlockType.NORMAL, ECharacterType.QEP);
        return code >= 10
            ? new(cell, LegacyConvertHelper.GetBlockTypeByLegacyBlockType(code), ECharacterType.NONE)
            : new(cell, EBlockType.NORMAL, (ECharacterType)code);
    }

    internal void FLOW_SLIDING_ALL_BLOCK()
    {
        if (blockBoard!.GetMovingPathCount() > 0)
            gameFlowController!.AddFlow(EGameFlow.FLOW_SLIDING_ANIMATION);
        else
            SlidingStepCompleted();
    }

    internal void FLOW_SLIDING_ANIMATION() => RunTurn(blockBoard!.SlidingBlockAnimation());

    /// <summary>A fall could not start: the blocks are simply put where they belong, and the turn goes on.</summary>
    public void DetectSlidingError()
    {
        blockBoard!.PutBlocksOnTheirCells();
        blockBoard.ClearSlidingInfo();
        InGameDataManager.it.ClearBlockMovingDuration();
        SlidingStepCompleted();
    }

    /// <summary>Every block has come to rest: the next match goes on with the cascade, none ends it.</summary>
    public void SlidingStepCompleted()
    {
        BlockBoard.IS_SLIDING_STEP2 = false;
        obstacleLayer.ResetHandlerAfterSliding();
        boardLayer.ResetHandlerAfterSliding();
        blockBoard!.ResetAfterSliding();
        var hasMatch = blockBoard.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL);
        if (hasMatch && !triggerLayer.IsTriggerRunnigOneMore)
        {
            GameInfo.COMBO_COUNT++;
            gameFlowController!.AddFlow(EGameFlow.FLOW_CHANGE_SPECIAL_BLOCK);
        }
        else if (IsLastBlivRunning)
            gameFlowController!.AddFlow(EGameFlow.FLOW_LAST_BLIV_STEP1);
        else
        {
            DisplayComboSound(true);
            if (!AddFlowAfterSlidingComplete())
                gameFlowController!.AddFlow(EGameFlow.FLOW_OBSTACLE_START);
        }
    }

    /// <summary>True when grown mission blocks act, whose explosions then carry the turn on.</summary>
    public bool AddFlowAfterSlidingComplete() => blockBoard!.MatchableMissionBlockAction();

    public void CompleteWaterwayAction() => gameFlowController!.AddFlow(EGameFlow.FLOW_CHECK_MATCH);
}
