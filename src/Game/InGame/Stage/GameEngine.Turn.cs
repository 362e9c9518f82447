using Zemvora2.InGame;
using static Zemvora2.EGameFlow;

namespace Zemvora2;

// The steps of a turn that happen on the board: match, explode, fall, refill, and again until nothing matches.
public sealed partial class GameEngine
{
    /// <summary>A full board refills over several frames.</summary>
    const int NewBlocksPerFrame = 32;

    /// <summary>The rules for one turn's first new block were asked in this turn.</summary>
    bool _checkedCreationByTurn,
        _checkedCreationByTerm;

    /// <summary>The steps that the engine itself carries out.</summary>
    internal IEnumerable<(EGameFlow Step, Action Run)> FlowOperations =>
        [
            (FLOW_CHECK_MATCH, CheckMatch),
            (FLOW_CHANGE_SPECIAL_BLOCK, ChangeSpecialBlock),
            (FLOW_LAST_BLIV_STEP1, StartLastBliv),
            (FLOW_EXPLODE_BLOCK, ExplodeBlock),
            (FLOW_LIGHTNING_ATTACK, () => RunTurn(blockBoard!.Co_AttackLightning())),
            (FLOW_EXPLODE_DONE, () => RunTurn(Co_ExplodeDone())),
            (FLOW_SLIDING_EXIST_BLOCK, SlideExistingBlocks),
            (FLOW_MAKE_NEW_BLOCK, () => RunTurn(Co_MakeNewBlocks())),
            (FLOW_SLIDING_ALL_BLOCK, SlideAllBlocks),
            (FLOW_SLIDING_ANIMATION, () => blockBoard!.SlidingBlockAnimation()),
            (FLOW_OBSTACLE_START, StartObstacles),
            (FLOW_BOARD_WATERWAY, () => StartWaterway(EBoardType.WATERWAY)),
            (FLOW_BOARD_CONVEYOR_BELT_CIRCULAR, () => StartWaterway(EBoardType.CONVEYOR_BELT_CIRCULAR)),
            (FLOW_BOARD_START, () => gameFlowController!.FlowBoardStart()),
            (FLOW_OTHER_START, () => gameFlowController!.FlowOtherStart()),
            (FLOW_CHECK_BLOCK_AND_OTHERS_EXECUTE, CheckExecute),
            (FLOW_CHECK_MISSION, () => RunTurn(Co_CheckMission())),
            (FLOW_CHECK_SHUFFLE, CheckNoMoreMove),
            (FLOW_SHUFFLE, () => ShuffleBlock(false)),
            (FLOW_COMPLETE, () => RunTurn(Co_OneFlowCycleComplete())),
            (FLOW_END, EndStage),
        ];

    void CheckMatch()
    {
        if (blockBoard!.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL))
        {
            GameInfo.COMBO_COUNT++;
            gameFlowController!.AddFlow(FLOW_CHANGE_SPECIAL_BLOCK);
        }
        else
            gameFlowController!.AddFlow(FLOW_SLIDING_EXIST_BLOCK);
    }

    void ChangeSpecialBlock()
    {
        if (!animController.CheckEmptyQueue())
        {
            gameFlowController!.AddFlow(FLOW_CHANGE_SPECIAL_BLOCK);
            return;
        }
        blockBoard!.CheckChangeToSpecialBlock(_srcIndex, _dstIndex);
        _srcIndex = _dstIndex = -1;
        gameFlowController!.AddFlow(FLOW_EXPLODE_BLOCK);
    }

    void ExplodeBlock()
    {
        // Specials that changed the board before may have reported their end already; this step has an end of its own.
        gameFlowController!.RemoveFlow(FLOW_EXPLODE_DONE);
        gameFlowController.RemoveFlow(FLOW_LIGHTNING_ATTACK);
        blockBoard!.ExplodeBlockList();
        DisplayComboSound(false);
    }

    IEnumerator Co_ExplodeDone()
    {
        blockBoard!.UpgradeMatchableBlockObject();
        while (!animController.CheckEmptyQueue())
            yield return null;
        if (blockBoard.IsExploding)
            yield break; // what was set off meanwhile comes back here at its end
        obstacleLayer.CheckActionInExplodeDoneStep();
        blockBoard.ClearRandomBlivTypeList();
        gameFlowController!.AddFlow(FLOW_SLIDING_EXIST_BLOCK);
    }

    // --- falling and refill ------------------------------------------------------

    void SlideExistingBlocks()
    {
        blockBoard!.SlidingExistBlockData_Step1ByVertical();
        gameFlowController!.AddFlow(FLOW_MAKE_NEW_BLOCK);
    }

    IEnumerator Co_MakeNewBlocks()
    {
        HashSet<int> impossible = [];
        for (
            int made = 0, cell;
            (cell = blockBoard!.GetEmptyBlockIndexs().FirstOrDefault(cell => !impossible.Contains(cell), -1)) >= 0;

        )
        {
            if (!MakeNewBlock(cell))
                impossible.Add(cell);
            else if (++made % NewBlocksPerFrame == 0)
                yield return null;
        }
        gameFlowController!.AddFlow(FLOW_SLIDING_ALL_BLOCK);
    }

    /// <summary>Makes a block for an entry cell and lets it fall; false when no rule gives one there.</summary>
    bool MakeNewBlock(int cell)
    {
        if (NextNewBlock(cell) is not { } record)
            return false;
        if (gameFlowController!.isMissionComplete && record.Kind != EBlockType.NORMAL)
            record = BlockData.CreateNormalRandomData(cell);
        record.index = cell;
        if (blockBoard!.CreateSingleBlock(record) is not { } block)
            return false;
        if (InGameTypeHelper.IsTriggerBlock(block))
            SoundManager.Instance.Play("create_energy", Sounds);

        block.Color = block.Color.WithAlpha(0);
        block.Object.Position2 = Coordinate.ToPosition(cell) + new Vector2(0, EConfig.TileObject.HEIGHT);
        block.isCatchInSlidingObstacle = false;
        blockBoard.SlidingNewBlockData(cell, block);
        _checkedCreationByTurn = _checkedCreationByTerm = true;
        return true;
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

    void SlideAllBlocks()
    {
        if (blockBoard!.GetMovingPathCount() > 0)
            gameFlowController!.AddFlow(FLOW_SLIDING_ANIMATION);
        else
            SlidingStepCompleted();
    }

    /// <summary>Every block has come to rest: the next match goes on with the cascade, none ends it.</summary>
    public void SlidingStepCompleted()
    {
        obstacleLayer.ResetHandlerAfterSliding();
        boardLayer.ResetHandlerAfterSliding();
        blockBoard!.ResetAfterSliding();
        if (blockBoard.CheckMatchedBlock(-1, -1, BlockBoard.EMatchCheckType.NORMAL))
        {
            GameInfo.COMBO_COUNT++;
            gameFlowController!.AddFlow(FLOW_CHANGE_SPECIAL_BLOCK);
        }
        else if (IsLastBlivRunning)
            gameFlowController!.AddFlow(FLOW_LAST_BLIV_STEP1);
        else
        {
            DisplayComboSound(true);
            if (!blockBoard.MatchableMissionBlockAction())
                gameFlowController!.AddFlow(FLOW_OBSTACLE_START);
        }
    }
}
