/*
 * Shows one coin package, with its amount before and after the bonus, and hands a press to
 * CashShopBuying.BuyPackage with the id and price kept by SetInfo.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Coins for rubies. With a bonus the plain amount is struck through.</summary>
public sealed partial class ShopCoinCell : KZMVerticalTableViewCell
{
    const int FirstRecommended = 4;

    /// <summary>The icon makes room for the mark.</summary>
    const float RecommendedIconShift = 14;
    const float BarPerCharacter = 0.1f;

    /// <summary>Without an amount to strike through there is more room.</summary>
    const float PlainIconScale = 1.3f;

    int _packageId,
        _rubies;

    public void SetInfo(ItemPackage package, int position)
    {
        (_packageId, _rubies) = (package.id, package.cash);
        TXT_txtPrice.Text = $"{package.cash}";

        // Positions count from 0, so of six cells the last two are recommended.
        var isRecommended = position >= FirstRecommended;
        ABC_itemIcon.GotoAndStop(position);
        // Adds to the current place, so SetInfo is meant to run once per cell; the coin page
        // creates new cells at each build.
        ABC_itemIcon.rectTransform.Anchored += new Vector2(isRecommended ? RecommendedIconShift : 0, 0);
        ABC_itemBG.GotoAndStop(isRecommended ? 1 : 0);
        IMG_iconRecommend.SetActive(isRecommended);

        // The plain amount is the part of the name before the first underscore: "500_x" gives 500.
        var amountText = package.name.Split('_')[0];
        var amount = amountText.ToInt();
        var bonus = package.bonus_percent;
        IMG_bgPlusEvent.SetActive(bonus != 0);
        ABC_itemIcon.Object.SetScale(bonus == 0 ? PlainIconScale : 1);
        TXT_txtBeforeCoinCount.SetActive(bonus != 0);
        TXT_txtPlusPercent.Text = $"{bonus}%";
        TXT_txtBeforeCoinCount.Text = "X" + amount.ToCommaString();
        // Multiplied as long, since the product may exceed an int. 500 with 20 percent gives 600;
        // fractions are dropped, so 55 with 10 percent gives 60.
        TXT_txtCoinCount.Text = "X" + ((int)((long)amount * (100 + bonus) / 100)).ToCommaString();
        // The strike-through bar grows with the digits: "1000" gives (4 + 2) * 0.1, or 0.6 of the
        // label's width.
        IMG_barEventBefore.Object.Rect!.Width =
            TXT_txtBeforeCoinCount.Object.Rect!.Width * (amountText.Length + 2) * BarPerCharacter;
    }

    public override void OnButtonEvent(Button button) =>
        CashShopBuying.BuyPackage(_packageId, _rubies, "코인구매 실패!");
}
