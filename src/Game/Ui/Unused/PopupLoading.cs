namespace Zemvora2;

/// <summary>A picture and a line of text for a longer wait. Only the back key closes it.</summary>
public sealed partial class PopupLoading : KzmPopup
{
    public void SetInfo() { }
}
