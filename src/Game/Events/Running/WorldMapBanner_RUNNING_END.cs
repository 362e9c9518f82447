using Zemvora2.WorldMap;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

/// <summary>Leads to the track; in the reward time first to the reward, if there is one.</summary>
[WorldMapBanner("WorldMapBannerRunningEnd")]
public sealed partial class WorldMapBanner_RUNNING_END : WorldMapBanner_ContestEventBase
{
    public override EGameEventId gameEventId => EGameEventId.RUNNING_END;
    protected override Label TimerUI => TXT_Timer;

    public override void OnButtonEvent(Button button)
    {
        // The map runs it, since a reset of the scheduler takes the banner away meanwhile.
        if (button == BTN_Button)
            RefreshGroupThen(static () => WorldMapSceneMain.Instance?.Run(Co_Open()));
    }

    static IEnumerator Co_Open()
    {
        if (GameEventMachine_RUNNING_END.Current is not { IsPlayerIn: true } machine)
        {
            Zemvora2Debug.LogError("[WorldMapBanner_RUNNING_END.OnButtonEvent] Invalid GameEventMachine_RUNNING_END.");
            yield break;
        }

        var showedReward = false;
        yield return Co_ShowDueReward(machine, showed => showedReward = showed);
        if (!showedReward)
            PopupManager.Instance.Show<PopupRunningMain>();
    }
}
