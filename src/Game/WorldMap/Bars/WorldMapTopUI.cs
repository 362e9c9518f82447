using KzmGameService;
using R3;
using Zemvora2.WorldMap.TopUI;

namespace Zemvora2.WorldMap;

/// <summary>Hearts, coins and rubies over the map. They follow the server's answers.</summary>
public sealed partial class WorldMapTopUI : KzmUI
{
    IDisposable? _listening;

    protected override void OnCreate()
    {
        UpdateAllMoneys(withDirecting: false);
        _listening = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key =>
                key
                    is KzmServerModel.EServerModelUpdateEventKey.user_attr
                        or KzmServerModel.EServerModelUpdateEventKey.item_set
            )
            .Subscribe(_ => UpdateAllMoneys(withDirecting: true));
    }

    protected override void OnDestroy() => _listening?.Dispose();

    public void UpdateAllMoneys(bool withDirecting)
    {
        _cash.RefreshValue(withDirecting);
        _coin.RefreshValue(withDirecting);
        _heart.RefreshValue();
    }
}
