using KZMFramework;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>What the popups of the dice board tell and ask alike.</summary>
static class WonderlandPrompts
{
    public static void Alert(string text) => SimplePopup.Alert<PopupManager>("TITLE_ALARM", text);

    /// <summary>The text for a failure: who comes too late reads that.</summary>
    public static string ReasonOf(string failure) =>
        GameEventMachine_WONDER.Current is { IsContestPeriod: true } ? failure : "FINISH_CONTEST_PERIOD_MESSAGE";

    /// <summary>Above everything; done when the player has read it.</summary>
    public static Reply SystemAlert(string text) =>
        SimplePopup.AlertUntilClosed<SystemPopupManager>("TITLE_ALARM", text);

    /// <summary>Asks whether to pay; "[now]" in the question is the balance. Who has fewer rubies than needed is offered the shop.</summary>
    public static void OfferForRubies(int needed, string question, Action yes)
    {
        if (!RubyShortage.CanPay(needed))
            RubyShortage.OfferShop("/popup/wonderland_event");
        else
            SimplePopup.Confirm<PopupManager>(
                "TITLE_ALARM",
                question.Replace("[now]", Me.Instance.GetMoney(EItemType.RUBY).ToCommaString()),
                SimplePopup.Spends,
                inYesCallback: yes
            );
    }

    /// <summary>Shows what the last answer gave for that reason; false when it gave nothing.</summary>
    public static bool ShowReward(string reason, Action closed)
    {
        if (ServerModel.Instance.reward_list.FirstOrDefault(reward => reward.reason == reason) is not { } given)
            return false;
        PopupManager.Instance.Show<PopupReward>(
            popup => popup.SetInfo(ItemIdsData.ParseItemIDs(given.item_ids)),
            _ => closed()
        );
        return true;
    }

    public static void ShowIcon(AtlasImage icon, ItemIdsData item) =>
        icon.SetSprite($"item_{item.item_type}_{item.item_subId}", "item_5_0");
}
