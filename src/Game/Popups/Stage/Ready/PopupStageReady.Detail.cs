/*
 * Decides which of four cards, if any, is visible. RefreshDetail chooses the default from the
 * stage, and OnClickItemUI, which RefreshItems hands to the cells, replaces it with the chosen
 * booster's card. That cell is kept in _shownDetailItemUI, where OnButtonEvent finds it when a buy
 * button is pressed.
 */
using ServerStatics;

namespace Zemvora2;

// The card below the boosters.
public sealed partial class PopupStageReady
{
    const int Booster = (int)EItemType.ITEM;

    /// <summary>
    /// Null whenever the booster's card is not the one showing, so a buy press then does nothing.
    /// </summary>
    StageReadyItem? _shownDetailItemUI;

    /// <summary>What the card says while no booster was just chosen.</summary>
    void RefreshDetail()
    {
        _shownDetailItemUI = null;
        // The order is a ranking: a tutorial stage shows its card even if it also has a
        // recommended booster, and -1 means none is recommended.
        if (_stage.IsTutorialStage)
            ShowOnly(CLS_TutorialDetail.OBJ_self);
        else if (_stage.RecommendedItemId != -1)
            ShowRecommendation(_stage.RecommendedItemId);
        else if (_stage.HasOnlyOneToolTip)
        {
            ShowOnly(CLS_TipDetail.OBJ_self);
            CLS_TipDetail.TXT_Desc.Text = _stage.TooltipMessage;
        }
        else
            ShowOnly(null);
    }

    void ShowRecommendation(int itemId)
    {
        var detail = CLS_RemainingItemDetail;
        ShowOnly(detail.OBJ_self);
        detail.TXT_Name.Text = ItemIdsData.NameKey(Booster, itemId).Locale();
        detail.TXT_Desc.Text = _stage.TooltipMessage;
        detail.AIMG_Icon.SetSprite($"item_3_{itemId}_rc", "item_3_1_rc");
    }

    void OnClickItemUI(StageReadyItem cell)
    {
        // Deselecting a cell, or pressing one without a booster (-1), brings the default card
        // back.
        if (!cell.Selected || cell.ItemId == -1)
        {
            RefreshDetail();
            return;
        }
        _shownDetailItemUI = cell;
        var detail = CLS_ItemDetail;
        ShowOnly(detail.OBJ_self);
        // At most one buy button shows: re-buy for a random box, buy for other boosters, neither
        // for an event reward.
        detail.BTN_TryBuy.SetActive(!cell.IsEventRewardItem && !cell.IsRandomBox);
        detail.BTN_TryReBuy.SetActive(!cell.IsEventRewardItem && cell.IsRandomBox);
        detail.TXT_Name.Text = ItemIdsData.NameKey(Booster, cell.ItemId).Locale();
        detail.TXT_Desc.Text = ItemIdsData.DescKey(Booster, cell.ItemId).Locale();

        // Only the first package is looked at, so a coin package in second place yields no price.
        // A null price hides the background and turns into an empty text.
        var price = cell.IsEventRewardItem ? null : CoinPriceOf(cell.ItemId);
        detail.OBJ_PriceBg.SetActive(price is not null);
        detail.TXT_Price.Text = $"{price}";
    }

    /// <summary>None when the booster's first package isn't sold for coins.</summary>
    static int? CoinPriceOf(int itemId) =>
        ItemPackage.GetItemPackages(Booster, itemId) is [{ PriceType: PaymentCategory.coin } package, ..]
            ? package.PriceValue
            : null;

    /// <summary>
    /// Null hides all four cards.
    /// </summary>
    void ShowOnly(SceneObject? shown)
    {
        SceneObject[] details =
        [
            CLS_ItemDetail.OBJ_self,
            CLS_RemainingItemDetail.OBJ_self,
            CLS_TipDetail.OBJ_self,
            CLS_TutorialDetail.OBJ_self,
        ];
        foreach (var detail in details)
            detail.SetActive(detail == shown);
    }
}
