/*
 * Decides whether an offer is still open by comparing the season last given to Reset with that of
 * the stored entry; no entry means purchasable.
 */
using KZMComponent;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>For offers that can be bought once a season.</summary>
public sealed class GameEventSeasonDataComponent : Component
{
    EGameEventId _gameEventId;
    int _season;

    public bool CheckPurchasable =>
        !ServerModel.Instance.event_info_set.TryGetValue(_gameEventId.ConvertToStrId(), out var bought)
        || bought.season.ToInt() != _season;

    public void Reset(EGameEventId kind, int season)
    {
        _gameEventId = kind;
        _season = season;
    }
}
