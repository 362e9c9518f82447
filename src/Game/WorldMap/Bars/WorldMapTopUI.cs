using R3;
using Zemvora2.WorldMap.TopUI;
using static KzmGameService.KzmServerModel;

namespace Zemvora2.WorldMap;

/// <summary>Hearts, coins and rubies over the map. They follow the server's answers.</summary>
public sealed partial class WorldMapTopUI : KzmUI
{
    IDisposable? _listening;

    protected override void OnCreate() =>
        _listening = Broker.Receive<EServerModelUpdateEventKey>().Subscribe(ReceiveEvent);

    protected override void OnDestroy() => _listening?.Dispose();

    public void ReceiveEvent(EServerModelUpdateEventKey key)
    {
        if (key is EServerModelUpdateEventKey.user_attr or EServerModelUpdateEventKey.item_set)
            UpdateAllMoneys(withDirecting: false);
    }

    public void UpdateAllMoneys(bool withDirecting)
    {
        UpdateMoney(EItemType.RUBY, withDirecting);
        UpdateMoney(EItemType.COIN, withDirecting);
        UpdateMoney(EItemType.HEART, withDirecting);
    }

    public void UpdateMoney(EItemType kind, bool withDirecting)
    {
        if (kind == EItemType.RUBY)
            _cash.RefreshValue(withDirecting);
        else if (kind == EItemType.COIN)
            _coin.RefreshValue(withDirecting);
        else if (kind == EItemType.HEART)
            _heart.RefreshValue(withDirecting);
        else
            Log.Warning(
                $"[WorldMapTopUI.UpdateMoney] The param is not MoneyType. You can use to CASH or COIN or HEART only. param:{kind}"
            );
    }

    public void SetCashNewBadge() =>
        SDB_newBadge.SetActive(Statics.Instance.systems.Get("top_ui_cash_new_badge", 0) == 1);
}
