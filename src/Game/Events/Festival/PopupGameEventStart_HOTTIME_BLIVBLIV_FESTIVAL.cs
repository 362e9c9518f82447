namespace Zemvora2;

/// <summary>Tells how many times the blocks count now, and leads to the fair.</summary>
public sealed partial class PopupGameEventStart_HOTTIME_BLIVBLIV_FESTIVAL : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupBlivBlivMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        var multiple = (int)(GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL.Running?.mulitple ?? 1);
        TXT_Multiple.Text = "ITEM_COUNT".Locale(multiple);
        TXT_Desc.Text = "FESTIVAL_HOT_TIME_DESC".Locale(multiple);
    }
}
