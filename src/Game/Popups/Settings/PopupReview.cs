namespace Zemvora2;

/// <summary>Asks for a review in the store.</summary>
public sealed partial class PopupReview : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Review)
            Browser.Open(KZMCommon.marketUrl);
        Close();
    }
}
