/*
 * Opens the bakery's main popup when the banner is pressed, but hands the opening to
 * RefreshGroupThen as a callback instead of showing it directly.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the kitchen.</summary>
[WorldMapBanner("WorldMapBannerBakery")]
public sealed partial class WorldMapBanner_BAKERY : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.BAKERY;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Button)
            RefreshGroupThen(static () => PopupManager.Instance.Show<PopupBakeryEventMain>());
    }
}
