/*
 * Numbers the description texts from 1, so the label at index 0 takes
 * POPUP_CANDY_FACTORY_DETAIL_DESC_1, and leaves on the close button.
 */
namespace Zemvora2;

/// <summary>The rules of the candy factory.</summary>
public sealed partial class PopupCandyFactoryDetail : KzmPopup
{
    protected override void PrevOpen()
    {
        foreach (var (index, label) in TXT_desc.Index())
            label.Text = $"POPUP_CANDY_FACTORY_DETAIL_DESC_{index + 1}".Locale();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Exit();
    }
}
