namespace Zemvora2;

/// <summary>Asks before an item is accepted whose time begins to run at once.</summary>
public sealed partial class PopupInfiniteRewardConfirm : KzmPopup
{
    /// <summary>The answer's key among the parameters.</summary>
    public enum EParam
    {
        B_IS_OK,
    }

    public void SetInfo(ItemIdsData[] items)
    {
        CommonRewardCell.Lay(items, OBJ_itemPivot);
        TXT_txtContent.Text = "POPUP_INFINITE_REWARD_GET_ITEMS".Locale(PopupReward.Sentence(items));
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnYES)
            _param.AddSafely(EParam.B_IS_OK, true);
        Exit();
    }
}
