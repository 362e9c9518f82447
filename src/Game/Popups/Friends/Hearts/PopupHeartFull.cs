namespace Zemvora2;

/// <summary>Tells that there is no room for another heart.</summary>
public sealed partial class PopupHeartFull : KzmPopup
{
    /// <summary>The layout says it all.</summary>
    public void SetInfo() { }

    public override void OnButtonEvent(Button button) => Exit();
}
