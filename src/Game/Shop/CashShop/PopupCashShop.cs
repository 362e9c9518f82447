using ServerStatics;
using Zemvora2.ClientDatas;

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

    const string From = "/popup/cash_shop";

    /// <summary>Leads to the page that sells a kind of money, or hearts; in the shop that is open, if there is one.</summary>
    public static void Open(EItemType wanted)
    {
        var page = wanted switch
        {
            EItemType.COIN => EShopState.COIN,
            EItemType.HEART => EShopState.HEART,
            _ => EShopState.RUBY,
        };
        if (PopupManager.Instance.GetPopup<PopupCashShop>() is { isClosed: false } shop)
            shop.SetInfo(page);
        else
            PopupManager.Instance.Show<PopupCashShop>(popup => popup.SetInfo(page));
    }

    /// <summary>Shows a page; call it in the creation callback.</summary>
    public void SetInfo(EShopState page)
    {
        TOG_tab3Ruby.IsOn = page == EShopState.RUBY;
        TOG_tab3Coin.IsOn = page == EShopState.COIN;
        TOG_tab3Heart.IsOn = page == EShopState.HEART;
    }

    protected override void PrevOpen()
    {
        Zemvora2Analytics.CreatePaymentLog(KzmVYQAnalytics.EventName.PCSHPOPN).SetFrom().SendLog();
        base.PrevOpen();
        ShowRubies();
        ShowPackages(ItemPackage.ECategory.COIN, _coins, "coin_packs");
        ShowPackages(ItemPackage.ECategory.HEART, _hearts, "heart_packs");
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        OBJ_shopRuby.SetActive(TOG_tab3Ruby.IsOn);
        OBJ_shopCoin.SetActive(TOG_tab3Coin.IsOn);
        OBJ_shopHeart.SetActive(TOG_tab3Heart.IsOn);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_premium)
            BuyRubies(Products(EShopCategory.CASH_SHOP_PREMIUM)[0]);
        else
            Exit();
    }

    // --- for money -------------------------------------------------------------

    static List<Payment> Products(EShopCategory category) =>
        [
            .. Statics.Instance.payment.Values.Where(row =>
                row.IsOfThisMarket && row.shop_category == (int)category && row.event_id is "" or "null"
            ),
        ];

    void ShowRubies()
    {
        var products = Products(EShopCategory.CASH_SHOP);
        Fill(
            _rubies,
            products,
            "ruby_packs",
            (cell, product, picture) => cell.SetView(product, picture, () => BuyRubies(product))
        );

        var premium = Products(EShopCategory.CASH_SHOP_PREMIUM).FirstOrDefault();
        OBJ_premium.SetActive(premium is not null);
        if (premium is null)
            return;
        TXT_premiumPrice.Text = premium.PriceText;
        foreach (var item in premium.Items)
        {
            var cell = Layout.Create<CommonRewardCell>(OBJ_premiumItems);
            cell.Object.SetScale(0.5f);
            cell._suffixUsable = item.IsUnlimited;
            cell.SetItem(item);
        }
    }

    static void BuyRubies(Payment product)
    {
        var question = "SHOP_QUESTION_MONEY".Locale(PopupReward.Sentence(product.Items), product.PriceText);
        SimplePopup.Confirm<PopupManager>(
            "POPUP_BUY_ITEM_TITLE",
            question,
            inYesCallback: () =>
            {
                Zemvora2Analytics.SendChosen(KzmVYQAnalytics.EventName.PCSHPSEL, product);
                PaymentManager.Instance.Purchase(
                    product,
                    isBought =>
                    {
                        if (!isBought)
                            return;
                        Zemvora2Analytics.SendBought(KzmVYQAnalytics.EventName.PCSHPBUY, product);
                        PopupManager.Instance.Show<PopupBuyItemResult>(popup => popup.SetInfo(product.Items));
                    }
                );
            }
        );
    }

    // --- for rubies --------------------------------------------------------------

    static void ShowPackages(ItemPackage.ECategory category, IReadOnlyList<ShopCell> cells, string pictures)
    {
        var packages = Statics
            .Instance.item_package.Values.Where(package => package.category == (int)category && package.IsForSale)
            .ToList();
        Fill(
            cells,
            packages,
            pictures,
            static (cell, package, picture) => cell.SetView(package, picture, () => PackageBuying.Buy(package, From))
        );
    }

    /// <summary>The pictures are in order, from a little to a lot.</summary>
    static void Fill<T>(IReadOnlyList<ShopCell> cells, List<T> goods, string pictures, Action<ShopCell, T, Sprite> show)
    {
        var sprites = Assets.Find<SpriteSet>(pictures)?.Sprites ?? [];
        foreach (var (i, cell) in cells.Index())
            if (i < goods.Count)
                show(cell, goods[i], i < sprites.Count ? sprites[i] : Assets.Sprite(pictures));
            else
                cell.SetActive(false);
    }
}
