using KZMAds;

namespace Zemvora2;

/// <summary>A short film for a reward. It hides while there is none to see.</summary>
public sealed partial class RewardVideoButton : KzmUI
{
    [Word("placement")]
    public AdsManager.ERewardVideoPlacementId Placement { get; set; }

    /// <summary>Its popup closes after a watched film, so the reward shows when that has gone.</summary>
    public bool IsLastStep { get; set; }

    /// <summary>A film has ended, with what it has brought.</summary>
    public event Action<bool, ItemIdsData[]>? Seen;

    /// <summary>isWanted: there is a use for the reward.</summary>
    public void Refresh(bool isWanted = true)
    {
        Object.SetActive(isWanted && AdsManager.Instance.CheckRewardVideoUsable(Placement, inCheckCooltime: true));
        if (Object.ActiveSelf)
            AdsManager.Instance.LogExposure(Placement);
    }

    public override void OnButtonEvent(Button button)
    {
        BTN_self.IsInteractable = false;
        AdsManager.Instance.ShowRewardVideo(
            isSuccess =>
            {
                var reason = $"ads/rwd/{(int)Placement}";
                if (RewardManager.Instance.GetRewards(reason, out var items))
                {
                    RewardManager.Instance.RemoveRewards(reason);
                    if (IsLastStep && IsAlive)
                        PopupManager.Instance.Reserve<PopupAdsReward>(popup => popup.SetInfo(items));
                    else
                        PopupManager.Instance.Show<PopupAdsReward>(popup => popup.SetInfo(items));
                }
                if (!IsAlive)
                    return;
                BTN_self.IsInteractable = true;
                Seen?.Invoke(isSuccess, items);
            },
            Placement
        );
    }
}
