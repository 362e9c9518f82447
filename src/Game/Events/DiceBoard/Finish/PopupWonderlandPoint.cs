/*
 * Asks the server to finish the run as soon as the popup opens, then moves the points won into the
 * total in small steps. The score is read before the request and again after the answer, and the
 * difference is what gets counted. _IS_RUNNING blocks both the button and the back key from the
 * request until the count ends.
 */
using KZMFramework;
using KzmGameService;

namespace Zemvora2;

/// <summary>Closes a run on the server and counts its points into the contest's score.</summary>
public sealed partial class PopupWonderlandPoint : KzmPopup
{
    const int CountingSteps = 20;

    /// <summary>Also while the answer is awaited: the board behind must not show again before it knows the next run.</summary>
    bool _IS_RUNNING;
    int _prevScore = -1,
        _currScore = -1;

    static int MyScore => GameEventMachine_WONDER.Current?.ScoreComponent.MyScore ?? 0;

    public override bool OnCloseBackButton() => !_IS_RUNNING && base.OnCloseBackButton();

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOk && !_IS_RUNNING)
            Close();
    }

    protected override void PrevOpen() => Run(RequestFinishCall());

    IEnumerator RequestFinishCall()
    {
        if (GameEventMachine_WONDER.Current?.CheckRouletteInfo() != true)
            yield break;
        _IS_RUNNING = true;
        _prevScore = MyScore;
        var reply = new Reply();
        Server.Instance.wonderland_finish(reply.Take);
        yield return reply;
        if (!reply.IsSuccess)
        {
            // _IS_RUNNING stays set here, so the player can't leave before the record is fetched;
            // Close is called directly instead.
            yield return WonderlandPrompts.SystemAlert(WonderlandPrompts.ReasonOf("WONDERLAND_POINT_ERROR_MESSAGE"));
            yield return GameEventMachine_WONDER.FetchRecord();
            Close();
            yield break;
        }
        _currScore = MyScore;
        DataLoggingManager.Instance.AddContestScoreLog(EGameEventId.WONDER, _prevScore, _currScore);
        SetPopup();
    }

    void SetPopup()
    {
        SoundManager.Instance.Play("Point_X2", ESoundGroup.SFX_UI);
        ShowTotal(_prevScore);
        Run(AddScore());
    }

    IEnumerator AddScore()
    {
        yield return Wait.Seconds(0.5);
        // From 1000 to 1450 the step is 22, and the loop stops at 1440; the exact total is set
        // after it. The minimum of 1 keeps the loop moving when the gain is below 20.
        var step = Math.Max(1, (_currScore - _prevScore) / CountingSteps);
        for (var total = _prevScore + step; total < _currScore; total += step)
        {
            ShowTotal(total);
            yield return Wait.Seconds(0.01);
        }
        ShowTotal(_currScore);
        _IS_RUNNING = false;
    }

    void ShowTotal(int total)
    {
        TXT_txtScore.Text = (_currScore - total).ToCommaString();
        TXT_txtTotalScore.Text = total.ToCommaString();
    }
}
