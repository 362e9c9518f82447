/*
 * Shows the festival's standing: the mission, the podium, the list of the other members and the
 * countdown of a hot time. PrevOpen fills these in turn from the current machine, or closes at
 * once if there is none. The mission can be drawn again later, through the callback given to the
 * status display. The countdown is a coroutine whose handle is kept, so that it can be stopped
 * from outside or before a new one starts.
 */
using KZMFramework;
using static KZMGameEventMachine.GameEventGroupComponent;

namespace Zemvora2;

/// <summary>The night fair: the first three of the group on the podium, the others in a list below it.</summary>
public sealed partial class PopupBlivBlivMain : KzmPopup
{
    const int PodiumSteps = 3;
    const double CountdownSeconds = 0.3;

    /// <summary>
    /// The running countdown, or null when none was started since the last stop.
    /// </summary>
    Step? _hotTimeTimer;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
        else if (button == BTN_ShowDetailPopup)
            PopupManager.Instance.Show<PopupBlivBlivDetail>();
        else if (button == BTN_ShowRewardPopup)
            PopupManager.Instance.Show<PopupBlivBlivRewardInfo>();
    }

    public void StopHotTimeTimerCo()
    {
        _hotTimeTimer?.Stop();
        _hotTimeTimer = null;
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current is not { } festival)
        {
            Close(isAnimationEnabled: false);
            return;
        }

        ShowMission();
        RefreshMembers(festival.GroupComponent.Members);
        RefreshHotTime();
        _status.Follow(EGameEventId.BLIVBLIV_FESTIVAL, whenOver: ShowMission);
        // The pattern also turns away a rank of 0, so a player without a place gets no cheer.
        if (festival.GroupComponent.CurrentRank is >= 1 and <= PodiumSteps)
            SDB_Host.PlayAnimation("cheer");
    }

    void ShowMission()
    {
        // Looked up again rather than passed in, because this also runs as the whenOver callback,
        // when the machine seen by PrevOpen may have been replaced.
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current is not { } festival)
            return;
        var collected = (int)festival.CollectItemType;
        var mission = $"BLIV_BLIV_FESTIVAL_MISSION_{collected}";
        // The icon's frames count from 0 and the kinds from 1, so StraightBliv (2) takes frame 1.
        ABC_MissionIcon.GotoAndStop(collected - 1);
        TXT_MissionDesc.Text = (festival.IsContestPeriod ? mission : "FINISH_CONTEST_PERIOD_MESSAGE").Locale();
    }

    /// <summary>A step without a member keeps the dashes of the layout.</summary>
    void RefreshMembers(List<MemberData>? members)
    {
        if (members is null)
            return;
        // The members are taken in the order they come, so the list must be sorted by rank. Of
        // eight members, three go on the podium and five into the list; with three or fewer the
        // list is emptied.
        foreach (var (step, member) in members.Take(PodiumSteps).Index())
        {
            UMG_TopRankthumbnail_LIST[step].SetImage(member.ProfileUrl);
            TXT_TopRankName_LIST[step].Text = member.Name;
            TXT_TopRankValue_LIST[step].Text = member.Score.ToCommaString();
        }
        _listView.ResetListView([.. members.Skip(PodiumSteps)]);
    }

    void RefreshHotTime()
    {
        // Stopping and hiding come first, so that two countdowns can't write to the same label and
        // nothing stays visible when no hot time runs.
        StopHotTimeTimerCo();
        ShowHotTime(false);
        if (GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL.Running is not { gameEvent: { } row } hotTime)
            return;
        TXT_Multiple.Text = "ITEM_COUNT".Locale((int)hotTime.mulitple);
        _hotTimeTimer = Run(Co_HotTimeTimer(row.EndAt));
    }

    IEnumerator Co_HotTimeTimer(DateTime end)
    {
        var tick = new Delay(CountdownSeconds);
        // The time left is worked out from the server's clock in each round, so late ticks don't
        // add up. If the end has already passed, the loop is skipped and the display stays hidden.
        while (TimeManager.localServerTime < end)
        {
            ShowHotTime(true);
            TimeManager.ShowRemainTime(TXT_HotTimeRemainingTime, end - TimeManager.localServerTime);
            yield return tick.FromNow();
        }
        ShowHotTime(false);
    }

    void ShowHotTime(bool isShown)
    {
        SDB_HotTimeFx.SetActive(isShown);
        TXT_HotTimeRemainingTime.SetActive(isShown);
    }
}
