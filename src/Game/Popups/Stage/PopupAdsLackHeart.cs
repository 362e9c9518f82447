/*
 * Leads a player without hearts either to a rewarded video or to the heart shop. Both ways reserve
 * the popup that follows and then exit: OnRewardVideoShown after a successful video, the close
 * button at once. A video that fails changes nothing, so the player can try again or close.
 */
using KZMAds;

namespace Zemvora2;

/// <summary>Offers a short film for a heart to a player who has none. Whoever closes it may buy some instead.</summary>
public sealed partial class PopupAdsLackHeart : KzmPopup
{
    public const AdsManager.ERewardVideoPlacementId VideoPlacement = AdsManager.ERewardVideoPlacementId.BUY_HEART;

    protected override void PrevOpen()
    {
        base.PrevOpen();
        AdsManager.Instance.LogExposure(VideoPlacement);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnAds)
            RewardVideo.Play(this, BTN_btnAds, VideoPlacement, OnRewardVideoShown);
        else if (button == BTN_btnClose)
        {
            Zemvora2Analytics.UpdateFrom("/popup/lack_heart");
            PopupManager.Instance.Reserve<PopupCashShop>(static shop => shop.SetInfo(PopupCashShop.EShopState.HEART));
            Exit();
        }
    }

    void OnRewardVideoShown(bool isSuccess)
    {
        if (!isSuccess)
            return;
        // When no rewards can be taken the reward popup is left out, but this one still exits.
        if (RewardVideo.TakeRewards(VideoPlacement, out var items))
            PopupManager.Instance.Reserve<PopupAdsReward>(popup => popup.SetInfo(items));
        Exit();
    }
}
