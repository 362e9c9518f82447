/*
 * Fills one row of the ruby list from a payment and starts its purchase. OnCreate has to run
 * before SetInfo, which reads the color table built there. SetInfo stores the payment first, since
 * ShowBonusItems, ShowGift and the button read it from the field. ShowGift comes last because it
 * may hide the icon and band that were set before it.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>Rubies for money, with what a live event adds to them.</summary>
public sealed partial class ShopRubyCell : KZMVerticalTableViewCell
{
    const int Styles = 2;
    const float CountShift = 12;

    /// <summary>By style: the plain one, and that of a product that the shop points out.</summary>
    Color[] _rubyAmountOutlineColor = [];

    Payment _payment = null!;
    Action? _bought;

    protected override void OnCreate()
    {
        base.OnCreate();
        _rubyAmountOutlineColor = [TXT_rubyCount.OutlineColor, Color.Parse("#7F1531")];
    }

    public void SetInfo(Payment payment, int position, EGameEventId bonus, Action? bought)
    {
        (_payment, _bought) = (payment, bought);
        // The style indexes the two outline colors, so a tag out of range is clamped: 5 gives 1
        // and -3 gives 0.
        var style = Math.Clamp(payment.tag, 0, Styles - 1);
        TXT_txtPrice.Text = payment.PriceText;
        TXT_rubyCount.Text = $"{payment.count}";
        TXT_rubyCount.OutlineColor = _rubyAmountOutlineColor[style];
        ABC_itemIcon.GotoAndStop(position);
        ABC_btnBuy.GotoAndStop(style);
        ABC_discountBand.GotoAndStop(style);
        ICS_band.SetColorIndex(style);
        TXT_txtDiscountRate.Text = bonus switch
        {
            EGameEventId.RUBY_PLUS_30PERCENTS => "30%",
            EGameEventId.RUBY_PLUS_FIRST_PAYMENT => "100%",
            _ => "",
        };
        ABC_discountBand.SetActive(TXT_txtDiscountRate.Text.Length > 0);
        ShowBonusItems(style);
        ShowGift();
    }

    void ShowBonusItems(int style)
    {
        var hasItems = _payment.item_package_id >= 1;
        OBJ_BonusItemList.SetActive(hasItems);
        // Frames 0 and 1 are the styles without bonus items, 2 and 3 those with them: style 1 with
        // items gives 1 + 2 = 3.
        ABC_background.GotoAndStop(hasItems ? style + Styles : style);
        TXT_rubyCount.Object.Rect!.Anchored = new(0, hasItems ? CountShift : -CountShift);

        // An unknown package id gives an empty list, which hides the bonus cells below.
        var items = Statics.Instance.item_package.GetValueOrDefault(_payment.item_package_id)?.Items ?? [];
        foreach (var (i, cell) in _bonusCells.Index())
        {
            cell.SetActive(i < items.Length);
            if (i >= items.Length)
                continue;
            cell.SetItem(items[i]);
            cell.SetOutlineColor(_rubyAmountOutlineColor[style]);
        }
    }

    void ShowGift()
    {
        // The loop goes on after a match, so with several machines for one product the last
        // decides whether the gift background shows.
        foreach (var machine in GameEventMachine_PAYMENT_BASE.Usable())
        {
            if (machine.StandardId != _payment.standard_id)
                continue;
            UMG_background.SetActive(machine.Gift is not null);
            if (machine.Gift is { } gift)
                UMG_background.SetImage(gift.shop_img_url);
            ABC_itemIcon.SetActive(false);
            ABC_discountBand.SetActive(false);
        }
    }

    public override void OnButtonEvent(Button button) => CashShopBuying.BuyRubies(_payment, _bought);
}
