/*
 * Sells one stall's product, which is rubies and a basket of items for one price. SetInfo fills
 * the popup from the event's settings and keeps the payment id, and Product looks that id up again
 * for the purchase. CreateItems splits the package into a ruby count, kept in _rubyCount for the
 * text, and cells for the rest. After a purchase ShowResult lists the product's items in a second
 * popup and waits until it is closed.
 */
using ServerStatics;

namespace Zemvora2;

/// <summary>The stall of one of the toys: rubies and a basket of items for one price.</summary>
public sealed partial class PopupSupermarketOffer : OfferPopup
{
    /// <summary>Whose stall it is: the frame of the background.</summary>
    public enum EOfferType
    {
        /// <summary>
        /// The names count as well as the numbers: they end the key of the title, as in
        /// POPUP_SUPERMARKET_TITLE_ZEM.
        /// </summary>
        ZEM = 0,
        TIRPO = 1,
        VANU = 2,
    }

    const int Columns = 2;

    /// <summary>Makes a reward cell, with the count below it, fit the largest spacing.</summary>
    const float CellFit = 0.74f;

    EGameEventId _gameEventId;
    int _paymentId,
        _rubyCount;

    public override EGameEventId GameEventId => _gameEventId;
    public int Season { get; private set; }

    protected override Payment? Product => Statics.Instance.payment.GetValueOrDefault(_paymentId);
    protected override string FailureText => "POPUP_SUPERMARKET_OFFER_FAILED";

    /// <summary>Call it in the creation callback, with the extra settings of the event's row.</summary>
    public void SetInfo(EOfferType offerType, JsonNode? etc, EGameEventId gameEventId, int season)
    {
        ABC_abcBg.GotoAndStop((int)offerType);
        TXT_title.Text = $"POPUP_SUPERMARKET_TITLE_{offerType}".Locale();
        (_gameEventId, Season) = (gameEventId, season);
        // Without both ids the popup has just its background and title, and _paymentId keeps its
        // value.
        if (etc is null || !etc.Has("payment_id") || !etc.Has("item_package_id"))
            return;

        // The settings hold a standard id, but Product searches by the row's own id, so that one
        // is kept; 0 when no row is found.
        var product = Statics.Instance.payment.GetByStandardId(etc["payment_id"].AsInt);
        _paymentId = product?.id ?? 0;
        // Must run before the ruby text is set, since it fills in _rubyCount.
        var cells = CreateItems(
            Statics.Instance.item_package.GetValueOrDefault(etc["item_package_id"].AsInt)?.item_ids
        );
        TXT_txtRubyCount.Text = $"{"COMMON_CASH".Locale()} {"ITEM_COUNT".Locale(_rubyCount)}";
        TXT_txtItemInfo.Text = $"{"COMMON_ITEM".Locale()} {"ITEM_TYPE_COUNT".Locale(cells)}";
        TXT_txtPrice.Text = product?.PriceText ?? "";
    }

    /// <summary>Lays out all but the rubies, in rows of two from the bottom up. Says how many cells that took.</summary>
    public int CreateItems(string? itemIds)
    {
        // With no items _rubyCount stays as it was, 0 in a new popup.
        if (string.IsNullOrEmpty(itemIds))
            return 0;
        // The key true holds the rubies, false the goods that get a cell.
        var goods = ItemIdsData.ParseItemIDs(itemIds).ToLookup(item => item.item_type == (int)EItemType.RUBY);
        _rubyCount = goods[true].FirstOrDefault().item_count;

        var items = goods[false].ToList();
        var (spacing, scale) = items.Count switch
        {
            1 => (110, 1),
            2 => (80, 0.7f),
            _ => (70, 0.6f),
        };
        // Counted from 0: three items give (3 - 1) / 2 = 1, so two rows.
        var lastRow = (items.Count - 1) / Columns;
        foreach (var (i, item) in items.Index())
        {
            var (row, column) = (i / Columns, i % Columns);
            // How many cells stand beside the first one: 1 in a full row, 0 when an odd count
            // leaves one cell alone in the last row.
            var neighbours = row == lastRow ? (items.Count - 1) % Columns : 1;
            var cell = Layout.Create<CommonRewardCell>(OBJ_Item_pivot);
            cell.Object.SetScale(scale * CellFit);
            // Centres the grid on the pivot. Three items with spacing 70 land at (-35, -35), (35,
            // -35) and (0, 35).
            cell.Object.Position2 = spacing * new Vector2(column - neighbours / 2f, row - lastRow / 2f);
            cell.SetItem(item);
        }
        return items.Count;
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnPurchase)
            StartBuying();
        else if (button == BTN_btnDetail)
            StorePurchase.OpenWithdrawalTerms();
        else
            Exit();
    }

    protected override IEnumerator ShowResult(Payment product)
    {
        yield return PopupManager.Instance.ShowUntilClosed<PopupSupermarketOfferPaymentSuccess>(popup =>
            popup.SetInfo(product.Items)
        );
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupSupermarketOffer>(popup =>
            popup.SetInfo(
                EOfferType.ZEM,
                Statics
                    .Instance.game_event.Values.FirstOrDefault(row => row.event_id == (int)EGameEventId.SUPERMARKET_ZEM)
                    ?.ETCJson,
                EGameEventId.SUPERMARKET_ZEM,
                season: 0
            )
        );
}
