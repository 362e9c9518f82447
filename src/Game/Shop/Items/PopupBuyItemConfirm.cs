/*
 * Turns a package into a question and leaves the answer in the parameter table, under "p2".
 * PrevOpen checks what was given, Show fills the slots, title and message, and OnButtonEvent
 * writes the answer before it exits. Anything but a package with at least one item is logged and
 * closes the popup, with the answer still false.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Asks before a package is paid. Parameter "p1" is the package, "p3" may name it in the title; the answer is in "p2".</summary>
public sealed partial class PopupBuyItemConfirm : KzmPopup
{
    public const string PARAM_KEY_ITEM_PACKAGE = "p1",
        PARAM_KEY_RESULT = "p2",
        PARAM_KEY_TITLE = "p3";

    protected override void PrevOpen()
    {
        base.PrevOpen();
        // Written before the checks, so a popup that closes without a button press counts as a no.
        _param[PARAM_KEY_RESULT] = false;
        var given = _param[PARAM_KEY_ITEM_PACKAGE];
        if (given is ItemPackage { Items.Length: > 0 } package)
        {
            Show(package);
            return;
        }
        // A package with items has returned above, so the ItemPackage case is reached only by one
        // without any.
        var problem = given switch
        {
            null => $"Do not found parameter. \"{nameof(PARAM_KEY_ITEM_PACKAGE)}\"",
            ItemPackage => "Do not found item from ItemPackage",
            _ => "parameter is not ItemPackage type",
        };
        ItemPopups.CloseWithError(this, "[PopupBuyItemConfirm.PrevOpen] " + problem);
    }

    void Show(ItemPackage package)
    {
        // Slots beyond the last item are hidden; items beyond the last slot aren't shown.
        foreach (var (i, slot) in CLS_Item_LIST.Index())
        {
            slot.OBJ_self.SetActive(i < package.Items.Length);
            if (i < package.Items.Length)
                Fill(slot, package.Items[i]);
        }

        var first = package.Items[0];
        // A title that is missing, empty or no string gives way to the name of the first item.
        var name = _param[PARAM_KEY_TITLE] is string { Length: > 0 } title ? title : first.name;
        TXT_title.Text = "TITLE_ITEM_ADD_BUY".Locale(name);

        var money = package.PriceType.ToItemType();
        var moneyName = money.ToString().Locale();
        var price = package.PriceValue.ToCommaString();
        var cost = GoodsText.Money(money, package.PriceValue);
        // With several items the message tells only the price; with one it also names the item and
        // its count.
        TXT_message.Text =
            package.Items.Length > 1
                ? "POPUP_BUY_ITEMS_CONFIRM".Locale(moneyName, price, cost)
                : "POPUP_BUY_ITEM_CONFIRM".Locale(
                    first.name,
                    first.item_count,
                    moneyName,
                    price,
                    GoodsText.Phrase(first),
                    cost
                );
        _balance.Show(money);
    }

    static void Fill(ItemSlot slot, ItemIdsData item)
    {
        // Both directions of the stripe booster share one picture, so their sub ids are replaced
        // before the sprite name is built.
        var isStripe =
            (EItemSubType)item.item_subId
            is EItemSubType.ACTIVE_STRIPE_BLIV_VERTICAL
                or EItemSubType.ACTIVE_STRIPE_BLIV_HORIZONTAL;
        var shown = isStripe ? (int)EItemSubType.ACTIVE_STRIPE_BLIV : item.item_subId;
        slot.AIMG_Icon.SetSprite($"item_{item.item_type}_{shown}", "item_3_99", maintainSize: true);
        slot.TXT_Count.Text = $"{item.item_count}";
        // A count of 1 is hidden; from 2 on it is shown.
        slot.TXT_Count.SetActive(item.item_count >= 2);
    }

    public override void OnButtonEvent(Button button)
    {
        // Any button but yes is a no. The answer is stored before Exit, so that it is there when
        // the popup closes.
        _param[PARAM_KEY_RESULT] = button == BTN_yes;
        Exit();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupBuyItemConfirm>(
            param: KZMCommon.Hash(PARAM_KEY_ITEM_PACKAGE, ItemPackage.GetItemPackages((int)EItemType.ITEM, 1)[1])
        );
}
