namespace Zemvora2;

/// <summary>Tells that the pond is baited for free now.</summary>
public sealed partial class PopupGameEventStart_HOTTIME_FISHING_KING_FREEBAIT : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => PopupGameEventStart_HOTTIME_FISHING_KING_LURE.TakeTurn();

    public override void OnButtonEvent(Button button) => Exit();
}
