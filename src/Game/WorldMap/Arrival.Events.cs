/*
 * Supplies the event-related steps that Steps() puts in order, plus the spin indicator that
 * Co_ShowResult calls. Four steps only look up the machine of an event and hand it the arrival
 * data through IArrivalStep. The others decide from the stage, the season or the server settings
 * whether to show anything, and hold up the steps after them until their popups are closed.
 */
namespace Zemvora2.WorldMap;

// The steps that belong to events.
sealed partial class Arrival
{
    /// <summary>The contests that tell a player without new stages where their goods are still to be earned.</summary>
    static readonly (EGameEventId Kind, string Text)[] AllClearAlerts =
    [
        (EGameEventId.BAKERY, "BAKERY_ALERT_SPACE_ALL_CLEAR"),
        (EGameEventId.GACHA, "GACHA_ALERT_SPACE_ALL_CLEAR"),
        (EGameEventId.WONDER, "WONDERLAND_ALERT_SPACE_ALL_CLEAR"),
        (EGameEventId.FISHING_KING, "FISHINGEVENT_ALERT_SPACE_ALL_CLEAR"),
    ];

    static GameEventPopupController? EventPopups => GameEventPopupController.Instance;

    IEnumerator? TryShowGachaFirstRewardPopup() => StepOf(EGameEventId.GACHA);

    IEnumerator? TryShowCandyFactoryMakePopup() => StepOf(EGameEventId.CANDY_FACTORY);

    IEnumerator? ProcessRubyMine() => StepOf(EGameEventId.RUBY_MINE);

    IEnumerator? ProcessRubyCard() => StepOf(EGameEventId.RUBY_CARD);

    /// <summary>
    /// Null when the machine is missing or is no IArrivalStep; Co_Init drops null steps through
    /// OfType, so nothing runs.
    /// </summary>
    IEnumerator? StepOf(EGameEventId kind) =>
        (GameEventScheduler.Instance.GetEventMachine(kind) as IArrivalStep)?.OnArrival(from);

    /// <summary>A stage that was left has no result popup, in which the coins of the spin board would be told.</summary>
    static void ShowSpinIndicator()
    {
        var machine = GameEventScheduler.Instance.GetEventMachine(EGameEventId.SPIN);
        if (machine is IndicatorComponent spin && spin.CheckNeedIndicator(null))
            spin.ShowIndicator();
    }

    IEnumerator ShowGameEventMessageForStageAllCleared()
    {
        var isEndOfSpace = _season.WorldType == EWorldType.SPACE && _stage.StageId == _season.MaxStageId;
        // Only a first clear of the last stage in space passes, so a replay of that stage brings
        // no alerts.
        if (!isEndOfSpace || ClearType != EStageClearType.Clear_First || _stage.Episode is not { } episode)
            yield break;

        foreach (var (kind, key) in AllClearAlerts)
        {
            var machine = GameEventScheduler.Instance.GetEventMachine(kind);
            if (machine is not ContestGameEventMachineBase { IsContestPeriod: true, JoinComponent.IsJoined: true })
                continue;
            // The second argument counts both ends: an episode from stage 21 to 40 gives 20.
            var text = key.Locale(episode.EpisodeId, episode.EndStageId - episode.BeginStageId + 1);
            yield return SimplePopup.AlertUntilClosed<PopupManager>("TITLE_ALARM", text);
        }
    }

    /// <summary>The check-in of the day.</summary>
    IEnumerator ProcessWeeklyPlanner()
    {
        // Without the setting the default 0 keeps the check-in off.
        var isUsable = Statics.Instance.systems.Get("attend_reward_usable", 0) != 0;
        if (!isUsable || !AttendanceAssistant.CanReceiveRewards())
            yield break;

        var checkedIn = new Reply();
        // The loading cover goes as soon as the reply is in, before the popup opens.
        using (SimpleLoading.Wait())
        {
            AttendanceAssistant.RequestRewardFromSever(checkedIn.Take);
            yield return checkedIn;
        }
        var hasStamp = AttendanceAssistant.GetRewardTimesOfThisWeek() > 0; // a beginner gets none yet
        if (checkedIn.IsSuccess && hasStamp)
            yield return PopupManager.Instance.ShowUntilClosed<PopupWeeklyPlanner>();
    }
}
