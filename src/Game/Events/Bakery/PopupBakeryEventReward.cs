namespace Zemvora2;

/// <summary>The baker's final rank and what it has brought. A player without a rank is shown nothing.</summary>
public sealed class PopupBakeryEventReward : PopupContestEventReward
{
    protected override void PrevOpen()
    {
        var machine = GameEventMachine_BAKERY.Current;
        SetInfo(machine);
        base.PrevOpen();
        if (machine?.GroupComponent.CurrentRank <= 0)
            Close();
    }
}
