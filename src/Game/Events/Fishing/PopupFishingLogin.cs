/*
 * Shows how many lures the attendance reward holds and clears that reward from RewardManager.
 * PrevOpen reads the rewards before it removes them, and closes without a message when there were
 * none.
 */
using KzmGameService;

namespace Zemvora2;

/// <summary>Tells of the lures that today's visit has brought.</summary>
public sealed partial class PopupFishingLogin : KzmPopup
{
    [GallerySample]
    internal static void ShowSample()
    {
        // The reward is put in place before the popup opens, since PrevOpen would otherwise close
        // at once.
        ServerModel.Instance.reward_list.Add(
            new() { reason = RewardReason.GAMEEVENT_FISHING_ATTENDANCE, item_ids = "15:1:5" }
        );
        Broker.Publish(KzmServerModel.EServerModelUpdateEventKey.reward_list);
        PopupManager.Instance.Show<PopupFishingLogin>();
    }

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        var hasRewards = RewardManager.Instance.GetRewards(RewardReason.GAMEEVENT_FISHING_ATTENDANCE, out var items);
        RewardManager.Instance.RemoveRewards(RewardReason.GAMEEVENT_FISHING_ATTENDANCE);
        if (!hasRewards)
        {
            Close();
            return;
        }
        // Other goods in the same reward are left out of the sum.
        var lures = items.Where(item =>
            item is { item_type: (int)EItemType.EVENT_GOOD, item_subId: (int)EEventGoodType.LURE }
        );
        TXT_Message.Text = "POPUP_FISHING_LOGIN_REWARD".Locale(lures.Sum(item => item.item_count));
    }
}
