namespace Zemvora2;

/// <summary>The picture of the gift that comes with a product of the cash shop.</summary>
public sealed partial class PopupNotice99000 : KzmPopup
{
    public void SetInfo(string imageUrl) => UMG_Reward.SetImage(imageUrl);

    public override void OnButtonEvent(Button button) => Close();

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupNotice99000>(popup =>
            popup.SetInfo(Statics.Instance.gift.Values.First().popup_img_url)
        );
}
