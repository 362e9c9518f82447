using Zemvora2.WorldMap;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the fair. A reward that has become due while the map was open follows the final ranking.</summary>
[WorldMapBanner("WorldMapBannerBlivBlivFestival")]
public sealed partial class WorldMapBanner_BLIVBLIV_FESTIVAL : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.BLIVBLIV_FESTIVAL;
    protected override Label TimerUI => TXT_RemainTime;

    public override void OnButtonEvent(Button button)
    {
        // The map runs it, since a reset of the scheduler takes the banner away meanwhile.
        if (button == BTN_self)
            RefreshGroupThen(static () => WorldMapSceneMain.Instance?.Run(Co_Open()));
    }

    static IEnumerator Co_Open()
    {
        yield return PopupManager.Instance.ShowUntilClosed<PopupBlivBlivMain>();
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current is { RewardComponent.IsRewarded: false } festival)
            yield return Co_ShowDueReward(festival);
    }
}
