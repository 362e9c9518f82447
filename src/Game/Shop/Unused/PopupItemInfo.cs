/*
 * Serves as a question or as a notice, depending on which setter is called. SetBuyItem remembers
 * the package and shows its price with yes and no; SetHowToGet only explains and shows ok. Both go
 * through Show, which switches the controls. Yes hands the package to PackageBuying.Pay, and
 * OnAnswer receives the outcome.
 */
using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Asks whether a package is to be bought, or tells how an item is won. Only the older booster cells open it.</summary>
public sealed partial class PopupItemInfo : KzmPopup
{
    int _packageId;
    Action? _refreshCallback;

    public void SetBuyItem(EInGameItemType type, int packageId, Action? refreshCallback)
    {
        // Both rows are looked up before anything is stored or shown, so a missing one leaves the
        // popup as it was.
        if (!Statics.Instance.item_package.TryGetValue(packageId, out var package))
        {
            KzmDebug.LogError("itemPackageData is Null!");
            return;
        }
        if (!Statics.Instance.item.TryGetValue((int)type, out var item))
        {
            KzmDebug.LogError("ItemData is NULL!");
            return;
        }
        // A package with a price below 1 isn't offered, and nothing is logged.
        if (package.PriceValue < 1)
            return;

        (_packageId, _refreshCallback) = (packageId, refreshCallback);
        var money = package.PriceType.ToItemType();
        Show(type, isQuestion: true);
        _balance.Show(money);
        TXT_title.Text = "TITLE_ITEM_ADD_BUY".Locale(item.name);
        // Names only the first item of the package, so the package must have at least one.
        TXT_content.Text = "ITEM_DO_YOU_WANT_TO_BUY".Locale(
            item.name,
            package.Items[0].item_count,
            (money == EItemType.COIN ? "ITEM_COIN" : "ITEM_RUBY").Locale(),
            package.PriceValue.ToCommaString(),
            GoodsText.Phrase(package.Items[0])
        );
    }

    public void SetHowToGet(EInGameItemType type)
    {
        Show(type, isQuestion: false);
        TXT_title.Text = "TITLE_HOW_TO_GET".Locale();
        TXT_content.Text = "ITEM_HOW_TO_GET_DESC".Locale(ItemPopups.NameOf((int)type));
    }

    void Show(EInGameItemType type, bool isQuestion)
    {
        // For UNKNOWN the picture stays as it is.
        if (type != EInGameItemType.UNKNOWN)
            IMG_item.Sprite = ItemPopups.PictureOf((int)type);
        _balance.SetActive(isQuestion);
        BTN_yes.SetActive(isQuestion);
        BTN_no.SetActive(isQuestion);
        BTN_ok.SetActive(!isQuestion);
    }

    public override void OnButtonEvent(Button button)
    {
        // Yes leaves the popup open while the payment runs; any other button closes it.
        if (button == BTN_yes)
            PackageBuying.Pay(_packageId, shopType: null, OnAnswer);
        else
            Close();
    }

    void OnAnswer(bool isPaid)
    {
        // After a failed payment the popup stays open and the caller isn't told to refresh.
        if (!isPaid)
            return;
        // The popup closes when the player confirms the alert, but the refresh below doesn't wait
        // for that.
        SimplePopup.Alert<PopupManager>("TITLE_ALARM", "POPUP_BUY_ITEM_COMPLETE", inCenterButtonClick: () => Close());
        _refreshCallback?.Invoke();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupItemInfo>(popup => popup.SetHowToGet(EInGameItemType.MULMOVE2));
}
