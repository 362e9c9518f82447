/*
 * Fills one cell from a package or a store product. Both public SetView methods go through the
 * private one, which resets the cell and shows it, and then add their own currency sign and mark.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Something for sale: a picture, how much there is of it, and a button with the price.</summary>
public sealed partial class ShopCell : KzmUI
{
    /// <summary>
    /// Null until a SetView has run, so the cell must be filled before its button can be pressed.
    /// </summary>
    Action _onBuy = null!;

    /// <summary>Goods for rubies or coins.</summary>
    public void SetView(ItemPackage package, Sprite picture, Action onBuy)
    {
        SetView(picture, package.Items[0].item_count, package.PriceValue.ToCommaString(), onBuy);
        ABC_money.GotoAndStop(package.PriceType == PaymentCategory.coin ? 1 : 0);
        if (package.bonus_percent > 0)
            ShowMark($"+{package.bonus_percent}%");
    }

    /// <summary>Rubies for money.</summary>
    public void SetView(Payment product, Sprite picture, Action onBuy)
    {
        SetView(picture, product.count, product.PriceText, onBuy);
        ABC_money.SetActive(false);
        if (product.tag > 0)
            ShowMark("SHOP_BEST".Locale());
    }

    void SetView(Sprite picture, int amount, string price, Action onBuy)
    {
        _onBuy = onBuy;
        IMG_picture.Sprite = picture;
        TXT_amount.Text = "x" + amount.ToCommaString();
        TXT_price.Text = price;
        // Hidden first, so a refilled cell doesn't keep its old mark; callers must therefore call
        // ShowMark afterwards.
        TXT_mark.SetActive(false);
        this.SetActive(true);
    }

    void ShowMark(string text)
    {
        TXT_mark.SetActive(true);
        TXT_mark.Text = text;
    }

    public override void OnButtonEvent(Button button) => _onBuy();
}
