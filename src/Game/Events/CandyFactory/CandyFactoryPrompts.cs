/*
 * Gathers the checks and dialogs that stand before an action. CheckContestPeriod and
 * CheckEnoughRubyOrGotoCashShop return false after telling the player or offering the shop, so a
 * caller only has to stop. OfferAdvert decides whether an advert button is on offer, and
 * PlayAdvert takes the player through film and reward popup to the earned action.
 */
using ServerStatics;
using Placement = KZMAds.AdsManager.ERewardVideoPlacementId;

namespace Zemvora2;

/// <summary>What the popups of the candy factory tell, ask and offer alike.</summary>
static class CandyFactoryPrompts
{
    static GameEventMachine_CANDY_FACTORY? Machine => GameEventMachine_CANDY_FACTORY.Current;

    public static bool IsContestPeriod => Machine is { IsContestPeriod: true };

    public static void Alert(string text, Action? read = null) =>
        SimplePopup.Alert<PopupManager>("TITLE_ALARM", text, inCenterButtonClick: read);

    public static void Confirm(string text, Action yes) =>
        SimplePopup.Confirm<PopupManager>("TITLE_ALARM", text, inYesCallback: yes);

    public static void ConfirmPayment(string text, Action yes) =>
        SimplePopup.Confirm<PopupManager>("TITLE_ALARM", text, SimplePopup.Spends, yes);

    /// <summary>Who comes too late is told so.</summary>
    public static bool CheckContestPeriod(Action? whenTold = null)
    {
        if (IsContestPeriod)
            return true;
        Alert("FINISH_CONTEST_PERIOD_MESSAGE", whenTold);
        return false;
    }

    public static bool CheckEnoughRubyOrGotoCashShop(int price)
    {
        if (RubyShortage.CanPay(price))
            return true;
        RubyShortage.OfferShop("/popup/candy_factory_event");
        return false;
    }

    /// <summary>
    /// A missing machine gives null, which does not equal true, so nothing is offered then.
    /// </summary>
    public static void OfferAdvert(Button button, Placement placement, bool isWanted) =>
        RewardVideo.Offer(button, placement, isWanted && Machine?.CheckAdsEnable(placement) == true);

    /// <summary>Plays the film and tells what it has earned, before that happens.</summary>
    public static void PlayAdvert(KzmPopup popup, Button button, Placement placement, string reason, Action earned)
    {
        RewardVideo.Play(popup, button, placement, OnShown);

        void OnShown(bool isWatched)
        {
            if (!isWatched || !IsOpen())
                return;
            // Hidden before the reward popup opens, so this button can't start the same advert
            // again meanwhile.
            button.SetActive(false);
            PopupManager.Instance.Show<PopupAdsReward>(reward => reward.SetInfo(reason), OnTold);
        }

        void OnTold(Hashtable _)
        {
            // Checked a second time, because the popup may have closed while the reward was being
            // shown.
            if (IsOpen())
                earned();
        }

        bool IsOpen() => popup.IsAlive && !popup.isClosed;
    }
}
