/*
 * Lets the player choose whether to bait the pond and leaves a boolean in _param under
 * PARAM_KEY_RESULT for the opener to read. The bait itself is not requested here. The stored key
 * also marks the question as answered, after which any press only exits.
 */
namespace Zemvora2;

/// <summary>Asks whether to bait the pond, for free or for rubies. The first answer holds.</summary>
public sealed partial class PopupFishingEvent_PastBaitConfirm : KzmPopup
{
    public const string PARAM_KEY_RESULT = "result";

    public override void OnButtonEvent(Button button)
    {
        var machine = GameEventMachine_FISHING_KING.Current;
        if (_param.ContainsKey(PARAM_KEY_RESULT))
            Exit();
        else if (button == BTN_No || machine is null)
            Answer(false);
        else if (button == BTN_Yes)
            Answer(machine.HasFreeBait);
        else if (RubyShortage.CanPay(machine.RubyPastBaitCost))
            Answer(true);
        else
            OfferShop();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_FISHING_KING.Current is not { HasFreeBait: var isFree } machine)
        {
            Close();
            return;
        }
        BTN_Yes.SetActive(isFree);
        BTN_RubyYes.SetActive(!isFree);
        TXT_Cost.Text = $"{machine.RubyPastBaitCost}";
        TXT_Message.Text = (
            isFree ? "GAMEEVENT_FISHING_KING_PASTBAIT_MESSAGE_FREE" : "GAMEEVENT_FISHING_KING_PASTBAIT_MESSAGE_RUBY"
        ).Locale();
    }

    void Answer(bool isYes)
    {
        _param[PARAM_KEY_RESULT] = isYes;
        Exit();
    }

    void OfferShop()
    {
        // Set before the shop is offered, so turning the shop down also counts as no.
        _param[PARAM_KEY_RESULT] = false;
        RubyShortage.OfferShop(
            PopupFishingEventMain.AnalyticsSource,
            openShop: () =>
            {
                PopupManager.Instance.Reserve<PopupCashShop>(static shop =>
                    shop.SetInfo(PopupCashShop.EShopState.RUBY)
                );
                Exit();
            }
        );
    }
}
