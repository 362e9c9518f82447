namespace Zemvora2;

/// <summary>Shows a reward by a picture from the web.</summary>
public sealed partial class PopupRewardResult : KzmPopup
{
    public void SetInfo(string inImgUrl) => UMG_Reward.SetImage(inImgUrl);

    public override void OnButtonEvent(Button button) => Exit();
}
