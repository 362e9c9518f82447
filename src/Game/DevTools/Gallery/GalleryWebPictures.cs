namespace Zemvora2;

/// <summary>A picture by its address, as it is and through the round mask.</summary>
public sealed partial class GalleryWebPictures : KzmUI
{
    protected override void OnCreate()
    {
        UMG_picture[0].FinishedCallback += hasCome =>
            TXT_result.Text = hasCome ? "It came from the web" : "Nothing came from the web";
        INP_address.Text = KzmGameService.ApiSpec.ServerUrl + "pictures/rival_mochi.png";
        OnButtonEvent(BTN_load);
    }

    public override void OnButtonEvent(Button button)
    {
        foreach (var picture in UMG_picture)
            picture.SetImage(INP_address.Text);
    }
}
