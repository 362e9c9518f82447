namespace Zemvora2;

/// <summary>The prize opens, and shows what now waits in the mailbox.</summary>
public sealed partial class PopupRunningRewardSecond : KzmPopup
{
    /// <summary>The box of every rank without a medal.</summary>
    const int PlainBox = 4;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_RUNNING_END.Current is not { RewardedRank: { } rank } machine)
        {
            Exit();
            return;
        }
        SDB_Box.PlayAnimation($"r{Math.Min(rank, PlainBox)}", forced: true);
        foreach (var item in machine.RewardComponent.GoodsOfRank(rank))
            Layout.Create<CommonRewardCell>(OBJ_Goods).SetItem(item);
    }
}
