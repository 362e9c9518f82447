/*
 * Plays the light and the box of the player's rewarded rank, then adds one cell for each of that
 * rank's goods. It needs a festival machine with a RewardedRank; without one it closes before
 * anything is played.
 */
namespace Zemvora2;

/// <summary>The festival's prize bursts, and shows what now waits in the mailbox.</summary>
public sealed partial class PopupBlivBlivRewardSecond : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current is not { RewardedRank: { } rank } festival)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        SDB_Light.PlayAnimation("play", forced: true);
        SDB_Box.PlayAnimation($"r{rank}", forced: true);
        foreach (var item in festival.RewardComponent.GoodsOfRank(rank))
            Layout.Create<CommonRewardCell>(OBJ_Goods).SetItem(item);
    }
}
