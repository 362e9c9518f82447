using KzmPopupManager;

namespace Zemvora2;

/// <summary>The game's popups. A change of scene clears them.</summary>
public sealed class PopupManager : PopupStack
{
    static PopupManager? _instance;

    public static PopupManager Instance => _instance.Exists() ? _instance : _instance = Initialize<PopupManager>();

    public override string SortingLayer => "Popup";
    protected override bool HasCamera => true;

    /// <summary>Shows a popup that goes by itself after the times its event gives.</summary>
    public void ShowIndicator<T>(KzmPopup.Callback? closedCallback = null, Hashtable? param = null)
        where T : PopupIndicator =>
        Show<T>(static popup => popup.ShowAndHide(), closedCallback, param, inIsEnableOpenAnimation: false);
}

/// <summary>Alerts that stay above everything, whatever the game shows or clears below them.</summary>
public sealed class SystemPopupManager : PopupStack
{
    static SystemPopupManager? _instance;

    public static SystemPopupManager Instance =>
        _instance.Exists() ? _instance : _instance = Initialize<SystemPopupManager>();

    public override string SortingLayer => "SystemPopup";
    protected override bool HasCamera => false;
}
