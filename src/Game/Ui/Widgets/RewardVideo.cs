using KZMAds;
using Placement = KZMAds.AdsManager.ERewardVideoPlacementId;

namespace Zemvora2;

/// <summary>What the popups do alike that offer a short film for a reward.</summary>
public static class RewardVideo
{
    /// <summary>Shows the button while there is a film to see. isWanted: there is a use for the reward.</summary>
    public static void Offer(Button button, Placement placement, bool isWanted = true)
    {
        var isOffered = isWanted && AdsManager.Instance.CheckRewardVideoUsable(placement, inCheckCooltime: true);
        button.SetActive(isOffered);
        if (isOffered)
            AdsManager.Instance.LogExposure(placement);
    }

    /// <summary>The button takes no press during the film. The callback learns whether it was seen to its end.</summary>
    public static void Play(KzmPopup popup, Button button, Placement placement, Action<bool> shown)
    {
        button.IsEnabled = false;
        AdsManager.Instance.ShowRewardVideo(
            isSuccess =>
            {
                if (button.IsAlive)
                    button.IsEnabled = true;
                else
                    Log.Error($"[ {popup.GetType().Name} ] error detected after ShowRewardVideo");
                shown(isSuccess);
            },
            placement
        );
    }

    /// <summary>What films of the placement have brought and the player was not shown yet.</summary>
    public static bool TakeRewards(Placement placement, out ItemIdsData[] items)
    {
        var reason = $"ads/rwd/{(int)placement}";
        if (!RewardManager.Instance.GetRewards(reason, out items))
            return false;
        RewardManager.Instance.RemoveRewards(reason);
        return items.Length > 0;
    }
}
