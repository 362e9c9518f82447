/*
 * Takes the rewards stored under one reason out of RewardManager and draws them as materials.
 * PrevOpen picks the reason from the popup's parameters, and GetNextPopupType uses it to decide
 * what follows: only attendance rewards lead on to the main popup, and not while the score is 0.
 */
using KzmGameService;

namespace Zemvora2;

/// <summary>Shows materials that have arrived: bought ones, or those for coming today.</summary>
public sealed partial class PopupBakeryPurchase : PopupGameEvent_Base
{
    public const string OPENPARAM_KEY_REWARD_REASON = "p1";

    string _reason = "";

    /// <summary>Who has not baked yet is led to the kitchen by the start popup.</summary>
    public override Type? GetNextPopupType() =>
        _reason == RewardReason.GAMEEVENT_BAKERY_ATTENDANCE
        && GameEventMachine_BAKERY.Current?.ScoreComponent.MyScore != 0
            ? typeof(PopupBakeryEventMain)
            : null;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        // A missing parameter means attendance, which is how ShowSample gets its rewards shown.
        _reason = _param[OPENPARAM_KEY_REWARD_REASON]?.ToString() ?? RewardReason.GAMEEVENT_BAKERY_ATTENDANCE;
        if (!RewardManager.Instance.GetRewards(_reason, out var items))
        {
            Close();
            return;
        }
        // Removed once read, so that the next opening for this reason does not show them again.
        RewardManager.Instance.RemoveRewards(_reason);
        BakeryMaterial.Show(_materials, items);
    }

    [GallerySample]
    internal static void ShowSample()
    {
        ServerModel.Instance.reward_list.Add(
            new() { reason = RewardReason.GAMEEVENT_BAKERY_ATTENDANCE, item_ids = "15:101:3,15:101:2,15:104:1" }
        );
        Broker.Publish(KzmServerModel.EServerModelUpdateEventKey.reward_list);
        PopupManager.Instance.Show<PopupBakeryPurchase>();
    }
}
