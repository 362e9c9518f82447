namespace Zemvora2;

/// <summary>What the game needs from this machine. Closing it means that the player has read it.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupAuthorizationScreen))]
public sealed partial class PopupAuthorizationScreen : KzmPopup
{
    protected override void PostOpen() => isBackButtonUsable = false;

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle.IsOn)
            Close();
    }

    public override void OnButtonEvent(Button button) => Browser.Open(KZMCommon.marketUrl);
}
