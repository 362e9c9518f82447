/*
 * Runs the popup's longer actions so that no two overlap. Direct turns a sequence away while
 * another runs or the popup is closed, and Co_Direct wraps the accepted one in the _isOnDirecting
 * flag, locked buttons and a final refresh. Server calls go through a Reply, which the coroutine
 * yields on until the callback has taken the answer.
 */
using KZMFramework;

namespace Zemvora2;

// One sequence runs at a time. Here are their frame, the end of the rest, the bait and the reward.
public sealed partial class PopupFishingEventMain
{
    bool _isOnDirecting;

    /// <summary>
    /// A sequence turned away does nothing at all, not even its request, since an iterator's body
    /// starts only when it is run.
    /// </summary>
    void Direct(IEnumerator sequence)
    {
        if (!_isOnDirecting && !isClosed)
            Run(Co_Direct(sequence));
    }

    IEnumerator Co_Direct(IEnumerator sequence)
    {
        _isOnDirecting = true;
        _status.HoldsRank = true;
        SetEnableAllButtons(false);
        yield return sequence;
        // All buttons come on first, because SetView then greys those that must stay off, such as
        // the bait button during a rest. The flag falls after that, so a countdown ending earlier
        // does not refresh the view on its own.
        SetEnableAllButtons(true);
        SetView();
        _status.HoldsRank = false;
        _isOnDirecting = false;
    }

    bool CheckContestPeriod(string sequence)
    {
        if (Machine.IsContestPeriod)
            return true;
        Log.Error($"[PopupFishingEventMain.{sequence}] Is Not Contest Period");
        SimplePopup.Alert<SystemPopupManager>(
            "FINISH_CONTEST_PERIOD_TITLE",
            "FINISH_CONTEST_PERIOD_MESSAGE",
            inCenterButtonClick: SetView
        );
        return false;
    }

    static void ConfirmRubies(int price, string question, Action yes)
    {
        if (RubyShortage.CanPay(price))
            SimplePopup.Confirm<PopupManager>("TITLE_ALARM", question.Locale(price), SimplePopup.Spends, yes);
        else
            RubyShortage.OfferShop(AnalyticsSource);
    }

    /// <summary>
    /// A failure is alerted here but not passed on, so a caller learns the outcome from the
    /// machine's state, as Co_TryPastBait does with IsInDurationBait.
    /// </summary>
    static IEnumerator Co_Request(Action<Reply> request)
    {
        var reply = new Reply();
        request(reply);
        yield return reply;
        if (!reply.IsSuccess)
            yield return AlertFailure("TITLE_ALARM", "E_YELKO_ERROR");
    }

    /// <summary>What came too late was refused with words of its own.</summary>
    static IEnumerator AlertFailure(string title, string text)
    {
        if (!IsPlayOver)
            yield return SimplePopup.AlertUntilClosed<SystemPopupManager>(title, text);
    }

    void TryEndingCooltime()
    {
        if (Machine.IsInCooltime)
            ConfirmRubies(
                GetRubyEndingCooltimeCost(),
                "GAMEEVENT_FISHING_KING_CONFIRM_RUBY_REST",
                () => Direct(Co_TryEndingCooltime())
            );
    }

    static IEnumerator Co_TryEndingCooltime()
    {
        // Checked once more because play may have ended while the ruby question stood open.
        if (IsPlayOver)
            yield return SimplePopup.AlertUntilClosed<SystemPopupManager>(
                "FINISH_CONTEST_PERIOD_TITLE",
                "FINISH_CONTEST_PERIOD_MESSAGE"
            );
        else
            yield return Co_Request(static reply => Machine.TryEndingCooltime(reply.Take));
    }

    void TryPastBait()
    {
        if (!Machine.IsInCooltime && CheckContestPeriod(nameof(Co_TryPastBait)))
            Direct(Co_TryPastBait());
    }

    IEnumerator Co_TryPastBait()
    {
        const double ThrowSeconds = 0.8;
        // The popup gets this table as its param and leaves its answer there under
        // PARAM_KEY_RESULT, to be read once it has closed.
        Hashtable answer = [];
        yield return PopupManager.Instance.ShowUntilClosed<PopupFishingEvent_PastBaitConfirm>(param: answer);
        if (!answer.CheckAsBoolean(PopupFishingEvent_PastBaitConfirm.PARAM_KEY_RESULT))
            yield break;
        yield return Co_Request(static reply => Machine.TryPastBait(reply.Take));
        if (!Machine.IsInDurationBait)
            yield break;
        SDB_Bait.PlayAnimation("btn_bob", forced: true);
        yield return Wait.Seconds(ThrowSeconds);
    }

    void TryGetReward() => Direct(Co_TryGetReward());

    static IEnumerator Co_TryGetReward()
    {
        var refreshed = new Reply();
        // The group is brought up to date first, and no reward is asked for when that fails.
        Machine.GroupComponent.RequestUpdateGroup(refreshed.Take);
        yield return refreshed;
        if (!refreshed.IsSuccess)
        {
            SimplePopup.Alert<SystemPopupManager>("TITLE_ALARM", "CONTEST_EVENT_FAIL_REWARD");
            yield break;
        }

        var granted = new Reply();
        Machine.TryGetReward(granted.Take);
        yield return granted;
        if (granted.IsSuccess)
            PopupManager.Instance.Show<PopupFishingReward>();
    }
}
