namespace KZMGameEventMachine;

/// <summary>A short time in which a contest gives more.</summary>
public abstract class HotTimeContestGameEventMachineBase : BaseGameEventMachine
{
    GameEventMultipleComponent? _multipleComponent;
    GameEventSeasonOwnerComponent? _seasonOwnerComponent;

    public float mulitple => _multipleComponent?.GetMulitple() ?? 1;

    /// <summary>The kind of the contest that it belongs to; -1 for none.</summary>
    public int OwnerEventId => _seasonOwnerComponent?.GetOwnerEventId() ?? -1;

    protected override void Reset()
    {
        _multipleComponent ??= AddEventComponent(new GameEventMultipleComponent());
        _seasonOwnerComponent ??= AddEventComponent(new GameEventSeasonOwnerComponent());
    }

    /// <summary>True once for each season of its contest: then the hot time is to be announced.</summary>
    internal bool TakeAnnouncement(ContestGameEventMachineBase owner)
    {
        if (owner.JoinComponent.ContestSeason is not { } season || ShowedLastSeason == season)
            return false;
        ShowedLastSeason = season;
        return true;
    }
}
