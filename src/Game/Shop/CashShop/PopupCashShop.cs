/*
 * Hosts the three pages of the shop and keeps them in step with the player's data and with events.
 * Every page change meets in OpenShop: a pressed tab comes through OnToggleEvent, SetInfo and
 * Message_SetTab through SelectPage, and event changes through Co_Rebuild. OpenShop shows one
 * panel and builds its content anew from the static tables. Listeners are collected in
 * _subscriptions and end in OnDestroy.
 */
using R3;
using ServerStatics;
using Zemvora2.ClientDatas;
using ModelKey = KzmGameService.KzmServerModel.EServerModelUpdateEventKey;

namespace Zemvora2;

/// <summary>Sells rubies for money, coins and hearts for rubies, on a page each.</summary>
public sealed partial class PopupCashShop : KzmPopup
{
    public enum EShopState
    {
        NONE = 0,
        RUBY = 1,
        COIN = 2,
        HEART = 3,
    }

    /// <summary>Turns an open shop to a page.</summary>
    public readonly record struct Message_SetTab(EShopState ShopState);

    public const int COUNT_RUBY_CELL = 6,
        COUNT_COIN_CELL = 6,
        COUNT_HEART_BTN = 2;

    readonly CompositeDisposable _subscriptions = [];
    Step? _rebuilding;
    string _bannerUrl = "",
        _bannerDetailUrl = "";

    static bool HasNeverPaid => ServerModel.Instance.user_attr.pay_total.IntValue() == 0;

    /// <summary>Leads to the page that sells a kind of money, or hearts; in the shop that is open, if there is one.</summary>
    public static void Open(EItemType wanted, Action? closed = null)
    {
        // Any kind other than coins or hearts leads to the ruby page.
        var page = wanted switch
        {
            EItemType.COIN => EShopState.COIN,
            EItemType.HEART => EShopState.HEART,
            _ => EShopState.RUBY,
        };
        // A shop that is already open only turns its page; the closed callback of this call is
        // then not used.
        if (PopupManager.Instance.GetPopup<PopupCashShop>() is { isClosed: false })
            Broker.Publish(new Message_SetTab(page));
        else
            PopupManager.Instance.Show<PopupCashShop>(popup => popup.SetInfo(page), _ => closed?.Invoke());
    }

    /// <summary>Shows a page; call it in the creation callback.</summary>
    public void SetInfo(EShopState page)
    {
        Follow(ModelKey.user_attr, OnPlayerChanged);
        SelectPage(page);
    }

    protected override void PrevOpen()
    {
        Zemvora2Analytics.CreatePaymentLog(KzmVYQAnalytics.EventName.PCSHPOPN).SetFrom().SendLog();
        base.PrevOpen();
        _subscriptions.Add(Broker.Receive<Message_SetTab>().Subscribe(message => SelectPage(message.ShopState)));
        _subscriptions.Add(Broker.Receive<GameEventScheduler.Message>().Subscribe(_ => RebuildSoon()));
        // The scheduler begins each reset with it, as at midnight, and then tells only of what goes on.
        _subscriptions.Add(Broker.Receive<WorldMapBannerUI.MessageDestroyAllBanners>().Subscribe(_ => RebuildSoon()));
        // Free time can come from an item the player owns, so changed records may start, prolong
        // or end it. Only a visible heart page is refreshed, since opening the page builds it
        // anyway.
        Follow(ModelKey.user_info, RefreshFreeHeartsIfShown);
        Follow(ModelKey.item_set, RefreshFreeHeartsIfShown);
    }

    protected override void OnDestroy() => _subscriptions.Dispose();

    void Follow(ModelKey record, Action changed) =>
        _subscriptions.Add(Broker.Receive<ModelKey>().Where(key => key == record).Subscribe(_ => changed()));

    /// <summary>The bundle can be the first payment too; the doubled rubies are then no longer on sale.</summary>
    void OnPlayerChanged()
    {
        // The visible tooltip means that the page was built with the first payment bonus. Once the
        // player has paid, the rebuild hides it, so later changes of the record pass without
        // another rebuild.
        if (TOG_tab3Ruby.IsOn && IMG_firstPaymentTooltip.Object.ActiveSelf && !HasNeverPaid)
            BuildRubyPage();
    }

    /// <summary>An event that begins or ends changes what is on sale. The scheduler often tells of several in one frame.</summary>
    void RebuildSoon()
    {
        // Messages that arrive while a rebuild is waiting share it; only a finished one is
        // replaced.
        if (_rebuilding is null or { IsDone: true })
            _rebuilding = Run(Co_Rebuild());
    }

    IEnumerator Co_Rebuild()
    {
        // Waits a frame so that the other messages of this one are covered too. The open tab is
        // read afterwards, so a page chosen in the meantime is the one rebuilt.
        yield return null;
        if (Array.Find(Tabs, static tab => tab.IsOn) is { } open)
            OpenShop(PageOf(open));
    }

    /// <summary>
    /// The heart buttons come last because their index in the list serves as the package position.
    /// A banner without a detail address matches nothing and does nothing.
    /// </summary>
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnHeartRequest)
            PopupManager.Instance.Show<PopupRequestHeart>();
        else if (button == BTN_subscriptionWithdrawal)
            StorePurchase.OpenWithdrawalTerms();
        else if (button == BTN_banner && _bannerDetailUrl.Length > 0)
            PopupManager.Instance.Show<PopupNotice99000>(popup => popup.SetInfo(_bannerDetailUrl));
        else if (BTN_btnHeartBuy.IndexOf(button) is >= 0 and var position)
            BuyHearts(position);
    }

    // --- pages -----------------------------------------------------------------

    Toggle[] Tabs => [TOG_tab3Ruby, TOG_tab3Coin, TOG_tab3Heart];

    /// <summary>
    /// Brings the tabs in line with the page and then opens it directly. NONE matches no tab, so
    /// all go off and OpenShop hides all three panels.
    /// </summary>
    void SelectPage(EShopState page)
    {
        foreach (var tab in Tabs)
            tab.SetSilently(PageOf(tab) == page);
        OpenShop(page);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        // The tab that goes off is ignored; only the one that goes on opens a page.
        if (toggle.IsOn)
            OpenShop(PageOf(toggle));
    }

    /// <summary>
    /// Every toggle that is neither the ruby nor the coin tab counts as the heart tab, so only
    /// members of Tabs belong here.
    /// </summary>
    EShopState PageOf(Toggle tab) =>
        tab == TOG_tab3Ruby ? EShopState.RUBY
        : tab == TOG_tab3Coin ? EShopState.COIN
        : EShopState.HEART;

    void OpenShop(EShopState page)
    {
        OBJ_shopRuby.SetActive(page == EShopState.RUBY);
        OBJ_shopCoin.SetActive(page == EShopState.COIN);
        OBJ_shopHeart.SetActive(page == EShopState.HEART);
        switch (page)
        {
            case EShopState.RUBY:
                BuildRubyPage();
                break;
            case EShopState.COIN:
                BuildCoinPage();
                break;
            case EShopState.HEART:
                BuildHeartPage();
                break;
        }
    }

    // --- rubies ----------------------------------------------------------------

    void BuildRubyPage()
    {
        if (!IsAlive)
            return; // the shop has gone while a purchase ran
        var bonus = LiveBonus();
        IMG_firstPaymentTooltip.SetActive(bonus == EGameEventId.RUBY_PLUS_FIRST_PAYMENT);
        // Rows name the bonus they belong to, and the regular ones carry the text "null". A bonus
        // numbered 12 would select "ge_12", so its rows replace the regular ones rather than join
        // them.
        var eventId = bonus == EGameEventId.UNKNOWN ? "null" : $"ge_{(int)bonus}";
        var rows = Products(EShopCategory.CASH_SHOP)
            .Where(row => row.event_id.Equals(eventId, StringComparison.OrdinalIgnoreCase));
        OBJ_rubyBot.DestroyChildren();
        // Each cell is given BuildRubyPage as a callback, which may therefore run after the shop
        // is gone; that is why the method first checks IsAlive.
        foreach (var (position, row) in rows.Take(COUNT_RUBY_CELL).Index())
            Layout.Create<ShopRubyCell>(OBJ_rubyBot).SetInfo(row, position, bonus, BuildRubyPage);

        // Only the first bundle in table order is offered; without one the banner is hidden.
        var premium = Products(EShopCategory.CASH_SHOP_PREMIUM).FirstOrDefault();
        _premiumBanner.SetActive(premium is not null);
        if (premium is not null)
            _premiumBanner.SetInfo(premium.id, isNew: true);
        BuildEventBanner();
    }

    static IEnumerable<Payment> Products(EShopCategory category) =>
        Statics.Instance.payment.Values.Where(row => row.IsOfThisMarket && row.shop_category == (int)category);

    static EGameEventId LiveBonus()
    {
        // The first payment bonus comes before the 30 percent one, so a player who has never paid
        // sees only the former while both run.
        if (HasNeverPaid && IsOn(EGameEventId.RUBY_PLUS_FIRST_PAYMENT))
            return EGameEventId.RUBY_PLUS_FIRST_PAYMENT;
        return IsOn(EGameEventId.RUBY_PLUS_30PERCENTS) ? EGameEventId.RUBY_PLUS_30PERCENTS : EGameEventId.UNKNOWN;

        static bool IsOn(EGameEventId kind) => GameEventScheduler.Instance.GetEventMachine(kind) is { IsUsable: true };
    }

    /// <summary>The picture of the ruby bonus wins over those of gifts, and among gifts that of the highest product.</summary>
    void BuildEventBanner()
    {
        // The descending order carries over to both lists below, so the first address found
        // belongs to the highest StandardId that has one.
        var events = GameEventMachine_PAYMENT_BASE.Usable().OrderByDescending(machine => machine.StandardId).ToList();
        var bonuses = events.OfType<GameEventMachine_RUBY_PLUS_30PERCENTS>().Select(machine => machine.Bonus);
        var gifts = events.Select(machine => machine.Gift).OfType<Gift>().ToList();
        _bannerUrl = FirstGiven([
            .. bonuses.Select(bonus => bonus?.banner_img_url),
            .. gifts.Select(gift => gift.banner_img_url),
        ]);
        // Only gifts supply a detail page. With a ruby bonus alone this is empty, and pressing the
        // banner opens nothing.
        _bannerDetailUrl = FirstGiven(gifts.Select(gift => gift.popup_img_url));
        UMG_banner.SetImage(_bannerUrl);

        // Skips empty addresses as well as null ones, and gives an empty text when none is left.
        static string FirstGiven(IEnumerable<string?> urls) =>
            urls.FirstOrDefault(url => !string.IsNullOrEmpty(url)) ?? "";
    }

    // --- coins -----------------------------------------------------------------

    void BuildCoinPage()
    {
        OBJ_coinMid.DestroyChildren();
        // The position is passed on because the cell picks its icon and its recommended mark by
        // it.
        foreach (var (position, package) in PackagesOf(EItemType.COIN).Take(COUNT_COIN_CELL).Index())
            Layout.Create<ShopCoinCell>(OBJ_coinMid).SetInfo(package, position);
        TXT_txtName.Text = "SHOP_WELCOME".Locale(Me.Instance.SpokenName);
    }

    /// <summary>
    /// A package is judged by its first item alone, and one without items is left out. The heart
    /// page relies on this when it reads Items[0].
    /// </summary>
    static IEnumerable<ItemPackage> PackagesOf(EItemType goods) =>
        Statics.Instance.item_package.Values.Where(row =>
            row.Items is [var first, ..] && first.item_type == (int)goods
        );

    [GallerySample]
    internal static void ShowSample() => Open(EItemType.RUBY);
}
