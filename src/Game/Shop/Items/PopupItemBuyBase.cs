/*
 * Shows either the packages of one item or the random box, and sends each button press to the
 * matching purchase. SetInfo has to run before a press: it stores the item type and the callback,
 * hides the parts of both views and opens those it needs. For packages, Fill leaves an id on each
 * button, which OnButtonEvent looks up; AskFor then checks the money and asks, and BuyItem pays.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Sells the packages of one item during a stage, or the random box. After a package it closes with "p_success".</summary>
public partial class PopupItemBuyBase : KzmPopup
{
    public partial class btnBuy
    {
        /// <summary>
        /// Written by Fill and used as the key into item_package when the button is pressed.
        /// </summary>
        public int packageId;
    }

    /// <summary>
    /// The values are the frame numbers of ABC_background, so their order must match its frames:
    /// RandomBox is frame 2.
    /// </summary>
    enum Plate
    {
        Plain,
        Strong,
        RandomBox,
    }

    public const string PARAM_KEY_SUCCESS = "p_success";

    EInGameItemType _buyItemType;
    /// <summary>
    /// Called after a paid package and after a box was opened; it may be null.
    /// </summary>
    Action? _refreshCallback;

    /// <summary>Call it in the creation callback. inRandomType: what the player holds from a random box.</summary>
    public void SetInfo(EInGameItemType inType, ERandomBoxItemType inRandomType, Action? inRefreshCallback)
    {
        // Everything is hidden first, because the branches below switch on only the parts they
        // use.
        foreach (
            var part in (SceneObject[])
                [OBJ_randomTooltip, OBJ_randomInfo, OBJ_itemInfo, OBJ_packages, OBJ_randomButtons]
        )
            part.SetActive(false);
        SDB_boxEffect.SetActive(false);
        _buyItemType = inType;
        _refreshCallback = inRefreshCallback;
        // Must be set before ShowPackages, since Fill copies this sprite to the buttons.
        IMG_thumbnail.Sprite = ItemPopups.PictureOf((int)inType);
        // A type that is neither the box nor in the item table opens no view.
        if (inType == EInGameItemType.RANDOMBOX)
            ShowRandomBox(inRandomType);
        else if (Statics.Instance.item.TryGetValue((int)inType, out var item))
            ShowPackages(item);
    }

    void ShowPackages(Item item)
    {
        OBJ_packages.SetActive(true);
        OBJ_itemInfo.SetActive(true);
        var isStrong = _buyItemType is EInGameItemType.LIGHTINFBLIV or EInGameItemType.FIREWORKBLIV;
        ABC_background.GotoAndStop((int)(isStrong ? Plate.Strong : Plate.Plain));
        TXT_title.Text = "TITLE_ITEM_ADD_BUY".Locale(item.name);
        TXT_desc.Text = item.desc;

        // Shop rows whose package doesn't exist give null, which OfType drops, so they take up no
        // button.
        var packages = Statics
            .Instance.item_shop.Values.Where(row => row.item_id == item.id)
            .Select(row => Statics.Instance.item_package.GetValueOrDefault(row.item_package_id))
            .OfType<ItemPackage>();
        // Zip ends with the shorter list: three packages on two buttons fill two and leave out the
        // third, and buttons without a package aren't touched.
        foreach (var (button, package) in CLS_btnBuy.Zip(packages))
            Fill(button, package);
    }

    void Fill(btnBuy button, ItemPackage package)
    {
        var money = package.PriceType.ToItemType();
        // The bonus look needs both a bonus above 0 and the category ACTIVE_ITEMS; a bonus in
        // another category isn't marked.
        var hasBonus = package is { bonus_percent: > 0, category: (int)ItemPackage.ECategory.ACTIVE_ITEMS };
        button.OBJ_self.SetActive(true);
        button.packageId = package.id;
        button.IMG_item.Sprite = IMG_thumbnail.Sprite;
        button.TXT_txtAmount.Text = "x" + package.Items[0].item_count;
        button.TXT_txtPrice.Text = package.PriceValue.ToCommaString();
        // Frame 1 is for coins, frame 0 for any other money.
        button.ABC_iconRuby.GotoAndStop(money == EItemType.COIN ? 1 : 0);
        button.ABC_btnBG.GotoAndStop(hasBonus ? 1 : 0);
        // Called for each package, so the balance ends on the money of the last one filled.
        _balance.Show(money);

        // There is one mark for all buttons: the last package decides.
        SDB_bonus.SetActive(hasBonus);
        if (hasBonus)
            SDB_bonus.Armature.gotoAndPlay("item_buy_bonus", "item", "plus5");
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnUse)
            UseRandomBox();
        else if (button == BTN_btnBuyBox)
            AskForRandomBox();
        else if (CLS_btnBuy.Find(entry => entry.BTN_btnBuy == button) is { } pressed)
            AskFor(Statics.Instance.item_package[pressed.packageId]);
    }

    /// <summary>
    /// The money is checked before the question, and only a package that passes is confirmed. The
    /// payment then uses the id of this same package.
    /// </summary>
    void AskFor(ItemPackage package)
    {
        if (PackageBuying.HasMoney(package.PriceType.ToItemType(), package.PriceValue, from: null))
            PackageBuying.Confirm(package, () => BuyItem(package.id));
    }

    void BuyItem(int packageId) =>
        PackageBuying.Pay(
            packageId,
            shopType: "",
            isPaid =>
            {
                // An unpaid answer leaves the popup open, without a callback and without
                // "p_success".
                if (!isPaid)
                    return;
                _refreshCallback?.Invoke();
                // Stored before Close, so whoever reads the parameters on closing finds it.
                _param[PARAM_KEY_SUCCESS] = true;
                Close();
            }
        );

    [GallerySample]
    internal static void ShowBoxSample() =>
        PopupManager.Instance.Show<PopupItemBuyBase>(popup =>
            popup.SetInfo(EInGameItemType.RANDOMBOX, ERandomBoxItemType.UNKNOWN, null)
        );
}
