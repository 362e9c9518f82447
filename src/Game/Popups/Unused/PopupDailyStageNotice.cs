namespace Zemvora2;

/// <summary>Says when the daily challenge opens. The back key closes it.</summary>
public sealed partial class PopupDailyStageNotice : KzmPopup
{
    /// <summary>The layout holds all that it says.</summary>
    public void SetInfo() { }
}
