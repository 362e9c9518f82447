namespace Zemvora2;

/// <summary>A picture of how items are used. Only the gallery opens it, and only the back key closes it.</summary>
public sealed partial class PopupItemTutorial : KzmPopup
{
    /// <summary>The layout holds all that it shows.</summary>
    public void SetInfo() { }
}
