using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>For offers that can be bought once a season.</summary>
public sealed class GameEventSeasonDataComponent : GameEventBaseComponent
{
    public bool CheckPurchasable =>
        !ServerModel.Instance.event_info_set.TryGetValue(ServerKey, out var bought)
        || bought.season.ToInt() != GameEvent?.season;
}
