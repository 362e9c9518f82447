namespace Zemvora2;

/// <summary>Tells the player once in a season that the race is on, and leads to the track.</summary>
public sealed partial class PopupGameEventStart_RUNNING_END : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupRunningMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOk)
            Exit();
    }

    protected override void PrevOpen() => DB_Animation.GotoAndPlay("play");
}
