namespace KzmPopupManager;

/// <summary>
/// Says in which archive a popup's pictures and figures are. A popup without it has them in the downloaded archive "popup";
/// one that must show before any download has an address below <see cref="LocalRoot"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class PopupAttribute(string address) : Attribute
{
    public const string Root = "Prefabs/Popup/",
        LocalRoot = "Prefabs/LocalPopup/";

    public string address { get; } = address;
    public bool local { get; init; }
}
