namespace Zemvora2;

/// <summary>Says that no shuffle gives a move any more; the stage ends a little later.</summary>
public sealed partial class PopupStageFailInGame : KzmPopup
{
    public void SetInfo(int stage)
    {
        TXT_txtTitle.Text = "TITLE_STAGE".Locale(stage);
        TXT_txtDesc.Text = "POPUP_STAGEFAIL_INGAME_DESC".Locale();
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupStageFailInGame>(static popup => popup.SetInfo(7));
}
