namespace Zemvora2;

/// <summary>Tells how much there is to download before the game can begin.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupExpansionScreen))]
public sealed partial class PopupExpansionScreen : KzmPopup
{
    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupExpansionScreen>(static popup => popup.SetInfo(38000));

    protected override void PostOpen() => isBackButtonUsable = false;

    public void SetInfo(int sizeKB) => TXT_volume.Text = "POPUP_EXPANSION_DESC".Locale(sizeKB / 1024f);

    public override void OnButtonEvent(Button button) => Close();
}
