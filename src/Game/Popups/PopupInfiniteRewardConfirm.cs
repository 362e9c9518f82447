namespace Zemvora2;

/// <summary>Asks before an item is accepted whose time begins to run at once.</summary>
public sealed partial class PopupInfiniteRewardConfirm : KzmPopup
{
    /// <summary>Stems of the keys of the goods' names.</summary>
    public const string CASH_NAME = "ITEM_RUBY",
        COIN_NAME = "ITEM_COIN",
        HEART_NAME = "ITEM_HEART",
        ITEM_NAME = "ITEM_NAME_";

    /// <summary>The answer's key among the parameters.</summary>
    public enum EParam
    {
        B_IS_OK,
    }

    public void SetInfo(ItemIdsData[] items)
    {
        CreateItems(items);
        var unit = "ITEM_COUNT_POSTFIX".Locale();
        var names = items.Select(item => $"{item.name} {item.item_count}{unit}");
        TXT_txtContent.Text = "POPUP_INFINITE_REWARD_GET_ITEMS".Locale(
            string.Join(", ", names),
            GoodsText.Sentence(items)
        );
    }

    void CreateItems(ItemIdsData[] items) => CommonRewardCell.Lay(items, OBJ_itemPivot);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnYES)
            _param.AddSafely(EParam.B_IS_OK, true);
        Exit();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupInfiniteRewardConfirm>(static popup => popup.SetInfo([new("3:26:1")]));
}
