using ServerStatics;

namespace Zemvora2;

/// <summary>What the player spends on the board during play, and the shuffle, which also comes by itself when no move is left.</summary>
public sealed class ActiveItemController : ItemController
{
    const float ShrunkScale = 0.1f;

    readonly float _scaleSeconds = Statics.Instance.GetIngameAnimationValue(IngameAnimation.EKey.shuffle) * 0.4f;

    /// <summary>An item was used in this turn.</summary>
    public bool IsItemUsed { get; private set; }
    /// <summary>The next touch on the board belongs to an item.</summary>
    public bool IsItemSelected => false;

    /// <summary>Gives a touched cell to the item that waits for one; false when none does.</summary>
    public bool TakeTouch(int index) => false;
    /// <summary>How many the player has left.</summary>
    public int GetItemCount(EItemSubType item) => ServerModel.Instance.GetItemCount(item);
    /// <summary>The item that swaps two blocks has its first one.</summary>
    public bool IsWaitingForSecondChangeBliv => false;
    public void StopWaitingForSecondChangeBliv() { }
    public void ClearIsItemUsed() => IsItemUsed = false;
    public void Clear() { }

    /// <summary>Mixes the board: at once when no move is left, or when the player says so who uses an item for it. Touch and turn stand still meanwhile.</summary>
    public void Shuffle(bool inByItem)
    {
        GameEngine.IS_TOUCHABLE = false;
        if (inByItem)
        {
            PopupManager.Instance.Show<PopupUseShuffleItem>(popup => popup.SetInfo(wanted =>
            {
                if (wanted) GameEngine.RunTurn(Co_Shuffle());
                else GameEngine.IS_TOUCHABLE = true;
            }));
            return;
        }
        if (GameEngine.gameManager?.IGCamera is not null) PopupManager.Instance.Show<PopupUseShuffleItem>(param: new() { [PopupUseShuffleItem.INSTANT] = true });
        GameEngine.RunTurn(Co_Shuffle());
    }

    IEnumerator Co_Shuffle()
    {
        GameEngine.StopHintEffect();
        List<int> cells = [];
        var board = GameEngine.blockBoard!;
        board.SetShuffleableBlockList(cells);
        yield return Co_ScaleDownBlock(cells);
        if (!board.ShuffleBlock(cells)) yield break; // the board has ended the stage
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
            running++;
            GameEngine.gameEffector.DisplaySpriteAnimation("sa_no_more_move", cell, () => running--);
            if (GameEngine.GetBlock(cell) is not { } block) continue;
            running++;
            block.Object.ScaleTo(ShrunkScale, _scaleSeconds).OnDone(() => running--);
        }
        yield return Wait.For(() => running == 0);
    }

    IEnumerator Co_ScaleUpBlock(List<int> cells)
    {
        foreach (var cell in cells)
        {
            if (GameEngine.GetBlock(cell) is not { } block) continue;
            block.OnUpdateData();
            block.Object.SetScale(ShrunkScale);
            block.Object.ScaleTo(1, _scaleSeconds).Ease(Eases.OutBack);
        }
        yield return Wait.Seconds(_scaleSeconds);
    }
}
