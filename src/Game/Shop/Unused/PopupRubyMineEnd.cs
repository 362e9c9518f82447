namespace Zemvora2;

/// <summary>Tells that a ruby mine is worked out. Only the gallery opens it.</summary>
public sealed partial class PopupRubyMineEnd : KzmPopup
{
    public void SetInfo() { }
}
