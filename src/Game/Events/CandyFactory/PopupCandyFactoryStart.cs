namespace Zemvora2;

/// <summary>Tells the player once in a season that the factory has opened, and leads there.</summary>
public sealed partial class PopupCandyFactoryStart : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupCandyFactoryMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_start)
            Exit();
    }
}
