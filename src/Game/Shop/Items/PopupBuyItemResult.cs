namespace Zemvora2;

/// <summary>Shows what was bought.</summary>
public sealed partial class PopupBuyItemResult : KzmPopup
{
    public void SetInfo(ItemIdsData[] items)
    {
        CommonRewardCell.Lay(items, OBJ_items);
        DB_effect.GotoAndPlay("play");
        TXT_message.Text = "ITEM_BUY_COMPLETE".Locale(PopupReward.Sentence(items));
    }

    public override void OnButtonEvent(Button button) => Exit();
}
