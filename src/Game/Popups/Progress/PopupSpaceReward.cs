namespace Zemvora2;

/// <summary>The player has cleared the first stage in space; the gift for it waits in the mailbox.</summary>
public sealed partial class PopupSpaceReward : KzmPopup
{
    public enum EMode
    {
        WORLDMAP_TUTORIAL,
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupSpaceReward>(static popup => popup.SetInfo(EMode.WORLDMAP_TUTORIAL));

    public void SetInfo(EMode mode)
    {
        if (mode != EMode.WORLDMAP_TUTORIAL)
            return;
        TXT_title.Text = "WORLDMAP_SPACE_TUTORIAL_REWARD_TITLE".Locale();
        TXT_content.Text = "WORLDMAP_SPACE_TUTORIAL_REWARD_DESC".Locale();
        TXT_button.Text = "WORLDMAP_SPACE_TUTORIAL_REWARD_OK".Locale();
    }

    public override void OnButtonEvent(Button button) => Close();
}
