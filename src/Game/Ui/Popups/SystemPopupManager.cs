namespace Zemvora2;

/// <summary>Alerts that stay above everything, whatever the game shows or clears below them.</summary>
public sealed class SystemPopupManager : PopupStack
{
    static SystemPopupManager? _instance;

    public static SystemPopupManager Instance =>
        _instance.Exists() ? _instance : _instance = Initialize<SystemPopupManager>();

    public override string SortingLayer => "SystemPopup";
    public override string? CameraPrefabResourcePath => null;
}
