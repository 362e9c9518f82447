/*
 * Reads the last cook result from the server model and stages it step by step. PrevOpen fills the
 * texts, resets the animators and works out the score before this dessert. PostOpen starts
 * Co_Directing, which plays the cover animation, brings in info and button, and ends in
 * Co_CountUp; PrevClose stops that step. _animation and _oldScore carry what PrevOpen found to the
 * coroutines, so they must be set before these start.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>Lifts the cover from a finished dessert and counts its points onto the player's score.</summary>
public sealed partial class PopupBakeryEventResult : KzmPopup
{
    const double SecondsPerPoint = 0.025,
        LongestCount = 1;

    string _animation = "";
    int _oldScore;
    Step? _directingCo;

    static int MyScore => GameEventMachine_BAKERY.Current?.ScoreComponent.MyScore ?? 0;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        var result = ServerModel.Instance.bakery_cook_result;
        if (GameEventMachine_BAKERY.Current?.GetCookData(result.cook_id.ToInt()) is not { } cook)
        {
            Close();
            return;
        }

        // The flag comes as text: "True" counts in any letter case, and an empty or unreadable
        // value means not perfect.
        var isPerfect = bool.TryParse(result.is_perfect, out var flag) && flag;
        _animation = isPerfect ? $"{cook.id}_perfect" : $"{cook.id}";
        // MyScore is taken to hold the gain already, so the old score is found by subtraction:
        // 1300 with a gain of 300 starts the count at 1000.
        _oldScore = Math.Max(0, MyScore - result.score.ToInt());
        TXT_Name.Text = cook.Name;
        TXT_Score.Text = $"{cook.reward_hat}";
        IMG_Bonus.SetActive(isPerfect);
        var caption = isPerfect ? "BAKERY_COOK_RESULT_BTN_CAPTION_PERFECT" : "BAKERY_COOK_RESULT_BTN_CAPTION_NORMAL";
        TXT_Caption.Text = caption.Locale();
        TXT_CurScore.Text = _oldScore.ToCommaString();
        _infoAnimator.SetTrigger("reset");
        _buttonAnimator.SetTrigger("reset");
        SSP_fx.SetActive(false);
    }

    protected override void PostOpen() => _directingCo = Run(Co_Directing());

    protected override void PrevClose() => _directingCo?.Stop();

    IEnumerator Co_Directing()
    {
        SSP_fx.SetActive(true);
        SSP_fx.PlayAnimation($"{_animation}_open", () => SSP_fx.PlayAnimation($"{_animation}_idle", loop: true));
        yield return Wait.Seconds(1);
        SoundManager.Instance.Play("mission_notice", ESoundGroup.SFX_UI);
        yield return Wait.Seconds(1);
        _infoAnimator.SetTrigger("show");
        _buttonAnimator.SetTrigger("show");
        yield return Wait.Seconds(0.25);
        yield return Co_CountUp(MyScore - _oldScore);
    }

    IEnumerator Co_CountUp(int gain)
    {
        if (gain <= 0)
            yield break;
        // Below 40 points the time grows with the gain, 20 points taking 0.5 seconds; 300 would
        // take 7.5 and are cut to 1.
        var duration = Math.Min(LongestCount, gain * SecondsPerPoint);
        for (var elapsed = 0.0; elapsed < duration; elapsed += Time.Delta)
        {
            TXT_CurScore.Text = (_oldScore + (int)(elapsed / duration * gain)).ToCommaString();
            yield return null;
        }
        // The loop leaves before elapsed / duration is shown as 1, so the full total is written
        // here.
        TXT_CurScore.Text = (_oldScore + gain).ToCommaString();
    }

    [GallerySample]
    internal static void ShowSample()
    {
        ServerModel.Instance.bakery_cook_result = new()
        {
            cook_id = "8",
            score = "300",
            is_perfect = "True",
        };
        PopupManager.Instance.Show<PopupBakeryEventResult>();
    }
}
