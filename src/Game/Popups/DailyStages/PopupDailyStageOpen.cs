namespace Zemvora2;

/// <summary>Congratulates a player who has cleared all of space, and tells that the daily challenge has opened.</summary>
public sealed partial class PopupDailyStageOpen : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_gift.Text = GoodsText.About(
            "DAILY_STAGE_OPEN_GIFT",
            new(Statics.Instance.systems.Get("s2_stage_all_clear_reward", ""))
        );
    }

    public override void OnButtonEvent(Button button) => Exit();
}
