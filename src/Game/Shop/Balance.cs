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
        ABC_money.GotoAndStop(money == EItemType.COIN ? 1 : 0);
        TXT_amount.Text = Me.Instance.GetMoney(money).ToCommaString();
    }
}
