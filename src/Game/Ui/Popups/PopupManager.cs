using KzmPopupManager;

namespace Zemvora2;

/// <summary>The game's popups. A change of scene clears them.</summary>
public sealed partial class PopupManager : PopupStack
{
    static PopupManager? _instance;

    public static PopupManager Instance => _instance.Exists() ? _instance : _instance = Initialize<PopupManager>();

    public override string SortingLayer => "Popup";
    public override string? CameraPrefabResourcePath => "Prefabs/PopupCamera";

    /// <summary>Shows a popup that goes by itself after the times its event gives.</summary>
    public void ShowIndicator<T>(KzmPopup.Callback? closedCallback = null, Hashtable? param = null)
        where T : PopupIndicator =>
        Show<T>(static popup => popup.ShowAndHide(popup), closedCallback, param, inIsEnableOpenAnimation: false);
}
