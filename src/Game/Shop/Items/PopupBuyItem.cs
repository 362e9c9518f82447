using ServerStatics;

namespace Zemvora2;

/// <summary>Sells the packages of an item, before a stage and in it. Parameter "p1" is the item's sub id; it closes when something was bought.</summary>
public sealed partial class PopupBuyItem : KzmPopup
{
    public const string PARAM_KEY_ITEM_ID = "p1";

    protected override void PrevOpen()
    {
        base.PrevOpen();
        var item = _param.CheckAsInteger(PARAM_KEY_ITEM_ID, missing: -1);
        var packages = ItemPackage
            .GetItemPackages((int)EItemType.ITEM, item)
            .FindAll(static package => package.IsForSale);
        if (packages.Count == 0)
        {
            KzmDebug.LogError($"[PopupBuyItem.PrevOpen] Do not found item from item_package. item:{item}");
            Close();
            return;
        }
        ABC_plate.GotoAndStop((Math.Max(1, Item.GetGrade(item)) - 1) * 2 + (GeneralDataManager.IsISLAND() ? 0 : 1));
        var picture = Assets.Sprite($"item_3_{item}");
        IMG_item.Sprite = picture;
        TXT_name.Text = packages[0].Items[0].name;
        TXT_desc.Text = packages[0].Items[0].desc;
        _balance.Show(packages[0].PriceType.ToItemType());
        foreach (var (i, cell) in _cells.Index())
            if (i < packages.Count)
                cell.SetView(
                    packages[i],
                    picture,
                    () =>
                        PackageBuying.Buy(
                            packages[i],
                            "/popup/buy_item",
                            isBought =>
                            {
                                if (isBought)
                                    Close();
                            }
                        )
                );
            else
                cell.SetActive(false);
    }

    public override void OnButtonEvent(Button button) => Exit();
}
