namespace Zemvora2;

/// <summary>Introduces the second world.</summary>
public sealed partial class PopupSpaceTutorial : KzmPopup
{
    public override void OnButtonEvent(Button button) => Exit();
}
