namespace Zemvora2;

/// <summary>Tells with how many hearts a friend's can't be taken.</summary>
public sealed partial class PopupHeartFull : KzmPopup
{
    /// <summary>It needs to know nothing.</summary>
    public void SetInfo() { }

    protected override void PrevOpen()
    {
        base.PrevOpen();
        TXT_desc.Text = "POPUP_HEART_FULL_DESC".Locale(IslandStageAllClearAssistant.GetHeartMaxCount());
    }

    public override void OnButtonEvent(Button button) => Exit();
}
