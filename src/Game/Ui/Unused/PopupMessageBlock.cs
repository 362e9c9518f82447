namespace Zemvora2;

/// <summary>A window for a note on blocked messages. Only the back key closes it.</summary>
public sealed partial class PopupMessageBlock : KzmPopup
{
    public void SetInfo() { }
}
