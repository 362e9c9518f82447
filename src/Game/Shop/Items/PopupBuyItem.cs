/*
 * Offers the packages of one booster and pays for the one that is pressed. PrevOpen reads the sub
 * id and Refresh fills the cells; entry i of _itemPackages belongs to cell i, so the index of a
 * pressed cell finds its package. TryBuy goes through the money check, the confirm popup and the
 * payment. A paid answer opens the result popup, and this one closes when that is closed.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells the packages of a booster before a stage. Parameter "p1" is its sub id; it closes when something was bought.</summary>
public sealed partial class PopupBuyItem : KzmPopup
{
    public const string PARAM_KEY_ITEM_ID = ItemPopups.ItemIdKey;

    const int _itemType = (int)EItemType.ITEM;

    int _itemSubType = -1;

    /// <summary>Those on the cells, in their order.</summary>
    List<ItemPackage> _itemPackages = [];

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Without a sub id the helper has already logged the error and closed the popup, so
        // nothing is left to do here.
        if (ItemPopups.ItemIdOrClose(this, _param) is not { } item)
            return;
        _itemSubType = item;
        Refresh();
    }

    void Refresh()
    {
        var packages = ItemPackage.GetItemPackages(_itemType, _itemSubType).Where(IsSoldFreely);
        // Cut to the number of cells, so each package kept has a cell to stand on.
        _itemPackages = [.. packages.Take(CLS_TryBuyItem_LIST.Count)];
        // The code below reads the first package, so an empty list has to end here.
        if (_itemPackages.Count == 0)
        {
            ItemPopups.CloseWithError(this, "[PopupBuyItem.PrevOpen] Do not found item from item_package.");
            return;
        }

        var picture = ItemPopups.PictureOf(_itemSubType);
        // Each grade has two frames, island and space: grade 3 in space gives (3 - 1) * 2 + 1 = 5.
        // A grade below 1 counts as 1.
        ABC_plate.GotoAndStop((Math.Max(1, Item.GetGrade(_itemSubType)) - 1) * 2 + ItemPopups.WorldFrame);
        IMG_item.Sprite = picture;
        TXT_title.Text = "TITLE_ITEM_ADD_BUY".Locale(ItemPopups.NameOf(_itemSubType));
        TXT_desc.Text = ItemPopups.DescriptionOf(_itemSubType);
        // The balance follows the money of the first package, whatever the others cost.
        _balance.Show(_itemPackages[0].PriceType.ToItemType());
        foreach (var (i, cell) in CLS_TryBuyItem_LIST.Index())
        {
            cell.OBJ_self.SetActive(i < _itemPackages.Count);
            if (i < _itemPackages.Count)
                Fill(cell, _itemPackages[i], picture);
        }
    }

    /// <summary>Other packages hold the item too, but come with a payment or need a coupon.</summary>
    static bool IsSoldFreely(ItemPackage package) =>
        package.IsForSale && package.category != (int)ItemPackage.ECategory.FRUGAL_PACKAGE;

    static void Fill(TryBuyItem cell, ItemPackage package, Sprite picture)
    {
        // Whatever isn't priced in coins is shown with the ruby price.
        var isCoin = package.PriceType.ToItemType() == EItemType.COIN;
        cell.OBJ_CoinPrice.SetActive(isCoin);
        cell.OBJ_RubyPrice.SetActive(!isCoin);
        (isCoin ? cell.TXT_CoinPrice : cell.TXT_Rubyprice).Text = package.PriceValue.ToCommaString();
        cell.IMG_Item.Sprite = picture;
        cell.TXT_ItemCount.Text = "x" + package.Items[0].item_count;
        cell.ABC_Bg.GotoAndStop(package.bonus_percent != 0 ? 1 : 0);

        // A bonus of 12 plays "best" and one of 17 "15percent". A bonus of 5 or 25 matches no
        // range: it still gets the second background frame, but no effect.
        var effect = package.bonus_percent switch
        {
            >= 10 and < 15 => "best",
            >= 15 and < 20 => "15percent",
            >= 20 and < 25 => "20percent",
            _ => null,
        };
        cell.SDB_BonusFx.SetActive(effect is not null);
        if (effect is not null)
            cell.SDB_BonusFx.PlayAnimation(effect);
    }

    public override void OnButtonEvent(Button button)
    {
        // FindIndex gives -1 for a button that is on no cell; the pattern then fails and the popup
        // exits.
        if (CLS_TryBuyItem_LIST.FindIndex(cell => cell.BTN_TryBuy == button) is >= 0 and var index)
            TryBuy(index);
        else
            Exit();
    }

    void TryBuy(int index)
    {
        // The package is kept in a local that the callbacks capture, so the one confirmed is the
        // one paid, even if Refresh replaces the list in between.
        var package = _itemPackages[index];
        if (PackageBuying.HasMoney(package.PriceType.ToItemType(), package.PriceValue, "/popup/ingame_start", Refresh))
            PackageBuying.Confirm(package, () => PackageBuying.Pay(package.id, "", OnAnswer));

        void OnAnswer(bool isPaid)
        {
            // After a failed payment the popup stays open behind the alert.
            if (!isPaid)
            {
                SimplePopup.Alert<PopupManager>("TITLE_ALARM", "TITLE_BUY_FAIL");
                return;
            }
            PopupManager.Instance.Show<PopupBuyItemResult>(
                closedCallback: _ => Close(),
                param: KZMCommon.Hash(PopupBuyItemResult.PARAM_KEY_ITEM_ID, package.Items[0].item_subId)
            );
        }
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupBuyItem>(param: KZMCommon.Hash(PARAM_KEY_ITEM_ID, EInGameItemType.ADDMOVE3));
}
