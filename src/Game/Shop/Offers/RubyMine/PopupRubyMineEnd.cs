namespace Zemvora2;

/// <summary>Tells that a ruby mine is worked out. Nothing opens it yet.</summary>
public sealed partial class PopupRubyMineEnd : KzmPopup
{
    public void SetInfo() { }
}
