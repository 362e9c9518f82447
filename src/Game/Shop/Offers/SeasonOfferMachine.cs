namespace KZMGameEventMachine;

/// <summary>An offer that can be bought once in a season; it leaves the map then.</summary>
public abstract class SeasonOfferMachine : BaseGameEventMachine
{
    /// <summary>The id of its row in the table of its kind.</summary>
    protected int OfferId => gameEvent?.GetConnDataId() ?? 0;

    protected override void Reset() =>
        GetOrAddComponent<GameEventSeasonDataComponent>().Reset(gameEventId, gameEvent?.season ?? 0);
}
