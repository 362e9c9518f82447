/*
 * Shuffles the board when the player has a shuffle left, and otherwise explains the item for a
 * short time. Init must come first, since the counts and the engine are reached through the
 * manager. The stored step marks an explanation in progress and keeps a second from starting.
 */
namespace Zemvora2;

/// <summary>The button that shuffles the board, beside the items.</summary>
public sealed partial class InGameExtraItemUI : KzmUI
{
    const double InfoSeconds = 2;

    GameManager _gameManager = null!;
    Step? _infoCoroutine;

    public void Init(GameManager manager) => _gameManager = manager;

    /// <summary>Play opens: the button arrives.</summary>
    public void DisplayShuffleButton()
    {
        RefreshItemCount();
        DB_item5.SetActive(true);
        OBJ_itemCount.SetActive(true);
        DB_item5.ChangeBoneDisplay("text", OBJ_itemCount);
        DB_item5.GotoAndPlay("play");
    }

    /// <summary>
    /// Shows 0 as long as the engine has no item controller.
    /// </summary>
    public void RefreshItemCount() =>
        TXT_txtItemCount.Text = (
            _gameManager.gameEngine.ActiveItemController?.GetItemCount(EItemSubType.ACTIVE_SHUFFLE) ?? 0
        ).ToString();

    public override void OnButtonEvent(Button button)
    {
        var engine = _gameManager.gameEngine;
        if (!engine.AcceptsBarButtons)
            return;
        // Refuses both without a controller and while the change item waits for its second cell,
        // as a shuffle would move the blocks in between.
        if (engine.ActiveItemController is not { IsWaitingForSecondChangeBliv: false } items)
            return;
        if (items.GetItemCount(EItemSubType.ACTIVE_SHUFFLE) > 0)
            engine.ShuffleBlock(byItem: true);
        else if (_infoCoroutine is null)
            _infoCoroutine = Run(Co_ShowInfo(EItemSubType.ACTIVE_SHUFFLE));
    }

    IEnumerator Co_ShowInfo(EItemSubType item)
    {
        OBJ_TinyActiveItemInfo.SetActive(true);
        BTN_item5.IsInteractable = false;
        TXT_txtItemName.Text = Statics.Instance.item[(int)item].name.Locale();
        TXT_txtItemComment.Text = $"ACTIVE_ITEM_DESC_{(int)item}".Locale();
        yield return Wait.Seconds(InfoSeconds);
        BTN_item5.IsInteractable = true;
        OBJ_TinyActiveItemInfo.SetActive(false);
        // Cleared last, so that a later press can show the explanation again.
        _infoCoroutine = null;
    }
}
