using ServerStatics;
using static Zemvora2.EItemSubType;

namespace Zemvora2;

/// <summary>The last turn is over and the goal is not met: does the player go on, for rubies?</summary>
public abstract class PopupPlusTurnBase : KzmPopup
{
    /// <summary>The <see cref="GameContinueBonus"/> among the parameters, once it is paid.</summary>
    public const string PARAM_KEY_BONUS = GameContinueController.PARAM_BONUS;

    const int TurnsOfItem = 5;

    public Button BTN_buy = null!;
    public Label TXT_price = null!;
    public Label TXT_discount = null!;
    public Image IMG_discount = null!;
    public Label TXT_turns = null!;

    /// <summary>None in the fake game scene, where there is no stage to go on with.</summary>
    protected ItemPackage? _itemPackage;
    protected GameContinueBonus _bonus = new(0);

    /// <summary>Draws the items anew. The package must have its row in the table of continues.</summary>
    public virtual void SetInfo(ItemPackage package, bool isFirst)
    {
        _itemPackage = package;
        var row = Statics.Instance.game_continue.Values.First(row => row.item_package_id == package.id);
        var items = ParseRandomItemIds(row.item_ids);
        SetRandomStripeBliv(items);
        _bonus = new(row.extra_turn, items);
        UpdateItemPackage(package);
        TXT_turns.Text = "POPUP_PLUS_TURN_MOVES".Locale(row.extra_turn);
        SetPrice(package.cash, isFirst);
    }

    /// <summary>"3:2:1|3:11:1,3:13:2": one of the first two items, and the third.</summary>
    static ItemIdsData[] ParseRandomItemIds(string itemIds) =>
        [
            .. from slot in itemIds.Split(',', StringSplitOptions.RemoveEmptyEntries)
            select new ItemIdsData(RandomHelper.Range(slot.Split('|').ToList())),
        ];

    /// <summary>A stripe in the first place gets its direction here, so that the player sees it.</summary>
    static void SetRandomStripeBliv(ItemIdsData[] items)
    {
        if (items is [{ item_subId: (int)ACTIVE_STRIPE_BLIV } stripe, ..])
            items[0] = stripe with { item_subId = (int)GetRandomStripeBliv() };
    }

    static EItemSubType GetRandomStripeBliv() =>
        RandomHelper.Half() ? ACTIVE_STRIPE_BLIV_HORIZONTAL : ACTIVE_STRIPE_BLIV_VERTICAL;

    /// <summary>The question before the purchase shows the package, so the package must hold what was drawn.</summary>
    void UpdateItemPackage(ItemPackage package)
    {
        var turns = $"{(int)EItemType.ITEM}:{(int)ADD_5TURNS}:{_bonus.extraTurn / TurnsOfItem}";
        var items = _bonus.additionalItemList.Select(static item => item.GetItemIds());
        package.UpdateItemIds(string.Join(',', items.Prepend(turns)));
    }

    void SetPrice(int rubies, bool isFirst)
    {
        TXT_price.Text = $"{rubies}";
        TXT_discount.Text = $"{rubies + 1}";
        TXT_discount.SetActive(!isFirst);
        IMG_discount.SetActive(!isFirst);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_buy && _itemPackage is not null)
            CheckRubyForBuy(_itemPackage);
        else
            Exit();
    }

    void CheckRubyForBuy(ItemPackage package)
    {
        if (PackageBuying.HasMoney(EItemType.RUBY, package.cash, "/popup/plus_turn"))
            PackageBuying.Confirm(package, yes: () => PackageBuying.Pay(package.id, shopType: "", OnPaid));
    }

    void OnPaid(bool isPaid)
    {
        if (isPaid)
            OnCompleteBuy();
        else if (ServerRequestManager.Instance.CountOnLostRequest())
            Run(Co_GoOnBeforeAnswer());
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "TITLE_BUY_FAIL");
    }

    /// <summary>The purchase will be settled in any case, so the moves come now: later there is no stage that could take them.</summary>
    IEnumerator Co_GoOnBeforeAnswer()
    {
        yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", "PLUS_TURN_BEFORE_ANSWER");
        OnCompleteBuy();
    }

    void OnCompleteBuy()
    {
        _param[PARAM_KEY_BONUS] = _bonus;
        Close();
    }

    protected static void ShowSample<T>(ItemPackage.ECategory category)
        where T : PopupPlusTurnBase
    {
        var package = Statics.Instance.item_package.Values.Last(package => package.category == (int)category);
        PopupManager.Instance.Show<T>(popup => popup.SetInfo(package, isFirst: false));
    }
}
