/*
 * Paints one goal box from the static goal data. Initialize sets the item, its icon and the goal
 * text once; later repaints need only the paid flag, looked up by InviteRewardId.
 */
namespace Zemvora2;

/// <summary>One goal of the invitation campaign: how many friends, what it pays, and whether it has.</summary>
public sealed partial class PopupInviteEventRewardBox : KzmUI
{
    public int InviteRewardId { get; private set; }

    /// <summary>A box can show one item, of money, hearts or boosters.</summary>
    public void Initialize(int rewardId, Sprite? icon)
    {
        if (!Statics.Instance.invite_reward.TryGetValue(rewardId, out var goal))
            return;
        // Kept before the item is checked, so the paid state can still be looked up for a box
        // whose item can't be shown.
        InviteRewardId = rewardId;
        if (ItemIdsData.ParseItemIDs(goal.item_ids) is not [var item])
            return;
        var type = (EItemType)item.item_type;
        if (type is not (EItemType.RUBY or EItemType.COIN or EItemType.HEART or EItemType.ITEM))
            return;

        // Only a booster has its count in a separate text. 1500 coins read "1,500" and the name
        // here, while three boosters read the name here and "X3" below.
        TXT_itemName.Text =
            type == EItemType.ITEM ? item.name : FormattableString.Invariant($"{item.item_count:N0} {item.name}");
        TXT_itemCount.SetActive(type == EItemType.ITEM);
        TXT_itemCount.Text = $"X{item.item_count}";
        SetRewardStateUI(PopupInviteEvent.IsPaid(rewardId), goal.goal_count);
        IMG_itemIcon.SetActive(icon is not null);
        IMG_itemIcon.Sprite = icon;
    }

    public void SetRewardStateUI(bool isPaid)
    {
        IMG_checkItem.SetActive(isPaid);
        ABC_inviteItemBack.GotoAndStop(isPaid ? 1 : 0);
    }

    public void SetRewardStateUI(bool isPaid, int goalCount)
    {
        SetRewardStateUI(isPaid);
        TXT_inviteDesc.Text = "INVITE_REWARD_GOAL".Locale(goalCount);
    }
}
