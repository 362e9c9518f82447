namespace Zemvora2;

/// <summary>Tells that an event's goal was reached. Only the gallery opens it.</summary>
public sealed partial class PopupEventSuccess : KzmPopup
{
    public void SetInfo() { }
}
