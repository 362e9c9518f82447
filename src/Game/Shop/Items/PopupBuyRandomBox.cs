/*
 * Sells the box in two states, read from StageReadyHelper: with no booster held it offers the
 * first purchase, with one held it offers to use it or draw again. Refresh reads the state and
 * either calls ShowHeld or runs Co_Directing, which ends in ShowHeld. Both purchases end in Draw,
 * whose successful answer refreshes with the animation. New purchases wait for the animation, the
 * confirm popup and the server, while closing stays possible.
 */
using KZMFramework;
using Zemvora2.Popup.StageReady;

namespace Zemvora2;

/// <summary>
/// Sells the box that holds one booster for the next stage. Who doesn't like it draws again for less; the new one takes its place.
/// What the player has is in the model when it has closed.
/// </summary>
public sealed partial class PopupBuyRandomBox : KzmPopup
{
    const int UsualRebuyPrice = 800;
    const double OpeningSeconds = 1.5;
    const string Reason = "roulette/randombox";

    ServerDatas.Item? _obtainedItem;
    /// <summary>
    /// Set while the opening animation runs, which also blocks the purchase buttons; null
    /// otherwise.
    /// </summary>
    Step? _directingCo;
    /// <summary>
    /// True while the confirm popup is open, and from a request until its answer.
    /// </summary>
    bool _lockedButtons;

    public static int RebuyPrice => Statics.Instance.systems.Get("randombox_rebuy_cost", UsualRebuyPrice);

    protected override void PrevOpen()
    {
        base.PrevOpen();
        Refresh(withDirecting: false);
    }

    /// <summary>
    /// Stops the animation, so that it doesn't go on to work on the objects of a closed popup.
    /// </summary>
    protected override void PrevClose() => _directingCo?.Stop();

    void Refresh(bool withDirecting)
    {
        ABC_plate.GotoAndStop(ItemPopups.WorldFrame);
        _obtainedItem = StageReadyHelper.GetObtainedItem();
        // An older animation is stopped first; otherwise two would switch the same objects.
        _directingCo?.Stop();
        _directingCo = null;
        if (withDirecting && _obtainedItem is not null)
            _directingCo = Run(Co_Directing());
        else
            ShowHeld();
    }

    void ShowHeld()
    {
        var isHeld = _obtainedItem is not null;
        IMG_item.SetActive(true);
        // With nothing held this is sub id 99, the picture of the box itself.
        IMG_item.Sprite = ItemPopups.PictureOf(_obtainedItem?.item_id ?? (int)EInGameItemType.RANDOMBOX);
        SDB_open.SetActive(false);
        SDB_light.SetActive(isHeld);
        OBJ_priceRow.SetActive(!isHeld);
        OBJ_itemDetail.SetActive(isHeld);
        BTN_buy.SetActive(!isHeld);
        BTN_rebuy.SetActive(isHeld);
        BTN_use.IsInteractable = isHeld;
        TXT_price.Text = PopupItemBuyBase.BoxPrice.ToCommaString();
        TXT_rebuyPrice.Text = RebuyPrice.ToCommaString();
        if (_obtainedItem is null)
            return;
        SDB_light.PlayAnimation("light");
        TXT_name.Text = ItemPopups.NameOf(_obtainedItem.item_id);
        TXT_desc.Text = ItemPopups.DescriptionOf(_obtainedItem.item_id);
    }

    IEnumerator Co_Directing()
    {
        OBJ_priceRow.SetActive(true);
        OBJ_itemDetail.SetActive(false);
        IMG_item.SetActive(false);
        SDB_light.SetActive(false);
        SDB_open.SetActive(true);
        SDB_open.PlayAnimation("randombox_effect", forced: true);
        SoundManager.Instance.Play("random_box_open", ESoundGroup.SFX_UI);
        yield return Wait.Seconds(OpeningSeconds);
        ShowHeld();
        // ShowHeld has just made the picture visible, so it can now grow from 0.3 to full size.
        IMG_item.Object.SetScale(0.3f);
        IMG_item.Object.ScaleTo(1, 0.25).Ease(Eases.OutBack);
        // Cleared at the end, as purchases are refused until this is null.
        _directingCo = null;
    }

    public override void OnButtonEvent(Button button)
    {
        var isIdle = _directingCo is null && !_lockedButtons;
        // Using the booster only closes the popup, because the booster is already in the model.
        if (button == BTN_close || button == BTN_use)
            Close();
        else if (isIdle && button == BTN_buy)
            TryBuy();
        else if (isIdle && button == BTN_rebuy)
            TryRebuy();
    }

    void TryBuy()
    {
        if (HasMoney(rebuy: false))
            Draw(condition: null);
    }

    void TryRebuy()
    {
        // The model is asked again instead of _obtainedItem. If no booster is held any more, the
        // popup shows that and nothing is paid.
        if (StageReadyHelper.GetObtainedItem() is not { } held)
        {
            Refresh(withDirecting: false);
            return;
        }
        if (!HasMoney(rebuy: true))
            return;

        // Locked before the confirm popup opens and released by its callback; after a yes, Draw
        // locks again for the request.
        _lockedButtons = true;
        PopupManager.Instance.Show<PopupBuyRandomBoxConfirm>(closedCallback: answer =>
        {
            _lockedButtons = false;
            if (!answer.CheckAsBoolean(PopupBuyRandomBoxConfirm.PARAM_KEY_RESULT))
                return;
            var condition = JsonNode.Object();
            // A redraw sends the id of the booster that is given up; a first draw sends no
            // condition.
            condition["last_item"] = held.item_id;
            Draw(condition);
        });
    }

    static bool HasMoney(bool rebuy) =>
        PackageBuying.HasMoney(EItemType.COIN, rebuy ? RebuyPrice : PopupItemBuyBase.BoxPrice, "/popup_ingame_start");

    void Draw(JsonNode? condition)
    {
        _lockedButtons = true;
        var overlay = SimpleLoading.Wait();
        Server.Instance.zvroulette_pick(OnAnswer, PopupItemBuyBase.RANDOMBOX_EVENT_ID, condition);

        void OnAnswer(bool isSuccess)
        {
            // The overlay and the lock are released before the result is looked at, so a failed
            // draw can be tried again.
            overlay.Dispose();
            _lockedButtons = false;
            RewardManager.Instance.RemoveRewards(Reason); // it shows here
            if (!isSuccess)
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", "TITLE_BUY_FAIL");
            else if (!isClosed)
                Refresh(withDirecting: true);
        }
    }
}
