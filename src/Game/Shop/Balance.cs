using KZMFramework;
using KzmGameService;
using R3;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>How many rubies or coins the player has, as long as it is seen.</summary>
public sealed partial class Balance : KzmUI
{
    IDisposable? _listening;

    [Word("money")]
    public EItemType MoneyType { get; set; }

    /// <summary>"You have 100 rubies" in place of the bare number.</summary>
    [Word("inWords")]
    public bool IsInWords { get; set; }

    protected override void OnStart()
    {
        Show(MoneyType);
        _listening = Broker
            .Receive<KzmServerModel.EServerModelUpdateEventKey>()
            .Where(static key => key == KzmServerModel.EServerModelUpdateEventKey.user_attr)
            .Subscribe(_ => Show(MoneyType));
    }

    protected override void OnDestroy() => _listening?.Dispose();

    public void Show(EItemType money)
    {
        MoneyType = money;
        var isCoin = money == EItemType.COIN;
        var amount = Me.Instance.GetMoney(money).ToCommaString();
        ABC_money.GotoAndStop(isCoin ? 1 : 0);
        TXT_amount.Text = IsInWords ? (isCoin ? "ITEM_COIN_COUNT" : "ITEM_RUBY_COUNT").Locale(amount) : amount;
    }
}
