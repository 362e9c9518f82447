namespace Zemvora2;

/// <summary>Tells that an event's goal was reached. Nothing opens it yet.</summary>
public sealed partial class PopupEventSuccess : KzmPopup
{
    public void SetInfo() { }
}
