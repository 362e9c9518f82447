/*
 * Mixes the board in one coroutine, Co_Shuffle, which Shuffle starts at once or Answer starts
 * after the popup. Blocks shrink, trade places while small and grow again. Touch is shut off by
 * Shuffle, and each way out must either open it again or leave the stage ended.
 */
using ServerStatics;

namespace Zemvora2;

// The board is mixed: for an item when the player agrees, by itself when no move is left. Touch and turn stand still meanwhile.
partial class ActiveItemController
{
    const float BLOCK_SCALE_DOWN_VALUE = 0.1f;

    readonly float _speed = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.shuffle);

    /// <summary>
    /// Time of one shrinking or growing: a _speed of 0.5 gives 0.2 seconds.
    /// </summary>
    float BLOCK_SCALE_TIME => 0.4f * _speed;

    public void Shuffle(bool inByItem)
    {
        GameEngine.IS_TOUCHABLE = false;
        if (inByItem)
            PopupManager.Instance.Show<PopupUseShuffleItem>(
                popup => popup.SetInfo(Answer),
                closedCallback: _ => ReopenUnlessUsed(), // also when the popup can't be made
                inIsEnableOpenAnimation: false
            );
        else
            GameEngine.RunTurn(Co_Shuffle(isAsked: false));
    }

    void ReopenUnlessUsed()
    {
        // After a yes the popup closes too, but the shuffle is still to come; Co_Shuffle opens
        // touch at its end.
        if (!IsItemUsed)
            GameEngine.IS_TOUCHABLE = true;
    }

    void Answer(bool isWanted)
    {
        if (!isWanted)
        {
            GameEngine.IS_TOUCHABLE = true;
            return;
        }
        // Set before the popup's closing callback looks at it, or touch would open in the middle
        // of the shuffle.
        IsItemUsed = true;
        SyncItem(EItemSubType.ACTIVE_SHUFFLE);
        GameEngine.RunTurn(Co_Shuffle(isAsked: true));
    }

    IEnumerator Co_Shuffle(bool isAsked)
    {
        GameEngine.StopHintEffect();
        if (isAsked)
            yield return Wait.Seconds(0.3 / _speed);
        else
            GameEngine.gameManager?.TellShuffle();
        List<int> cells = [];
        // Fills the empty list; the same cells are then shrunk, mixed and grown.
        Board.SetShuffleableBlockList(cells);
        yield return Co_ScaleDownBlock(cells);
        // On false touch stays shut, and neither the hint nor the flow is started.
        if (!Board.ShuffleBlock(cells))
            yield break; // the board has ended the stage
        yield return Co_ScaleUpBlock(cells);
        GameEngine.StartHintEffect();
        GameEngine.IS_TOUCHABLE = true;
        GameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_COMPLETE);
    }

    IEnumerator Co_ScaleDownBlock(List<int> cells)
    {
        var running = 0;
        foreach (var cell in cells)
        {
            // Counts effects and shrinking blocks together: three cells, one of them empty, make 3
            // + 2 = 5 to wait for. With no cells the wait is over at once.
            running++;
            Effects.DisplaySpriteAnimation(EInGameEffect.SA_NO_MORE_MOVE, cell, _ => running--);
            if (GameEngine.GetBlock(cell) is not { } block)
                continue;
            running++;
            block.Object.ScaleTo(BLOCK_SCALE_DOWN_VALUE, BLOCK_SCALE_TIME).OnDone(() => running--);
        }
        yield return Wait.For(() => running == 0);
    }

    IEnumerator Co_ScaleUpBlock(List<int> cells)
    {
        foreach (var cell in cells)
        {
            // Looked up again by cell, as another block may stand there after the mixing.
            if (GameEngine.GetBlock(cell) is not { } block)
                continue;
            block.OnUpdateData();
            // Set to the small size first, so that each block grows from the same scale.
            block.Object.SetScale(BLOCK_SCALE_DOWN_VALUE);
            block.Object.ScaleTo(1, BLOCK_SCALE_TIME);
        }
        // All grow for the same time, so one fixed wait covers them and no count is needed.
        yield return Wait.Seconds(BLOCK_SCALE_TIME);
    }
}
