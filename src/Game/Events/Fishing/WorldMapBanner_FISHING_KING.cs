/*
 * Ties a world map banner to the FISHING_KING event, giving the base its id and timer label; a
 * press on BTN_Button goes through RefreshGroupThen before the main popup is shown.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the pond.</summary>
[WorldMapBanner("WorldMapBannerFishingKing")]
public sealed partial class WorldMapBanner_FISHING_KING : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.FISHING_KING;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Button)
            RefreshGroupThen(static () => PopupManager.Instance.Show<PopupFishingEventMain>());
    }
}
