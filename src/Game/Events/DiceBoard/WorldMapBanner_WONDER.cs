/*
 * Opens the dice board from its world map banner. The popup is passed to RefreshGroupThen as a
 * callback and not shown directly, because its ranking draws on the group.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the dice board.</summary>
[WorldMapBanner("WorldMapBanner_WONDER")]
public sealed partial class WorldMapBanner_WONDER : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.WONDER;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Banner)
            RefreshGroupThen(static () => PopupManager.Instance.Show<PopupWonderlandMain>());
    }
}
