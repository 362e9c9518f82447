using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the candy factory, which also hands out the reward for the rank.</summary>
[WorldMapBanner("WorldMapBanner_CANDY_FACTORY")]
public sealed partial class WorldMapBanner_CANDY_FACTORY : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.CANDY_FACTORY;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Banner)
            RefreshGroupThen(static () => PopupManager.Instance.Show<PopupCandyFactoryMain>());
    }
}
