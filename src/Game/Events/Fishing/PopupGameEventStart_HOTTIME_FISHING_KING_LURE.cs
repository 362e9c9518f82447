namespace Zemvora2;

/// <summary>Tells that stages bring more lures now, and leads to the pond.</summary>
public sealed partial class PopupGameEventStart_HOTTIME_FISHING_KING_LURE : PopupGameEvent_Base
{
    /// <summary>This popup, once in a season while its hot time runs; else the pond.</summary>
    internal static Type TakeTurn() =>
        GameEventScheduler.Instance.IsHotTimeEventToLive<
            GameEventMachine_FISHING_KING,
            GameEventMachine_HOTTIME_FISHING_KING_LURE
        >()
            ? typeof(PopupGameEventStart_HOTTIME_FISHING_KING_LURE)
            : typeof(PopupFishingEventMain);

    public override Type GetNextPopupType() => typeof(PopupFishingEventMain);

    public override void OnButtonEvent(Button button) => Exit();
}
