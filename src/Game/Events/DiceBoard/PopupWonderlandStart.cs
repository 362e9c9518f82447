namespace Zemvora2;

/// <summary>Invites the player into the garden once in a season.</summary>
public sealed partial class PopupWonderlandStart : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupWonderlandMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnStart)
            Close();
    }
}
