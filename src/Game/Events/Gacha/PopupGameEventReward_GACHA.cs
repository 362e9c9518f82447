/*
 * Ends the event with one of three panels, which PrevOpen picks from the coin count and the
 * rewarded rank, and names the capsule popup as the next.
 */
namespace Zemvora2;

/// <summary>The race is over: the swans have become coins. Leads to the machine.</summary>
public sealed partial class PopupGameEventReward_GACHA : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupGachaEventCapsule);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_GACHA.Current is not { } machine)
        {
            Close();
            return;
        }

        var coins = GameEventMachine_GACHA.Coins ?? 0;
        var rank = machine.RewardedRank;
        // The three conditions exclude each other: 0 coins gives the first whatever the rank, 5
        // coins without a rank the second.
        OBJ_NoReward.SetActive(coins == 0);
        OBJ_WithoutRank.SetActive(coins != 0 && rank is null);
        OBJ_HasReward.SetActive(coins != 0 && rank is not null);
        TXT_CoinCount.Text = $"x{coins}";
        TXT_SubMessage.Text = "POPUP_GACHA_EVENT_COIN_RANK_DESC".Locale(rank ?? 0);
    }
}
