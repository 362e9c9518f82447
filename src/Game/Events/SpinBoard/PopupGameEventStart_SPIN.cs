namespace Zemvora2;

/// <summary>Tells the player once in a season that the fair has come, and leads to the wheel.</summary>
public sealed partial class PopupGameEventStart_SPIN : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupSpinBoardMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Start)
            Exit();
    }
}
