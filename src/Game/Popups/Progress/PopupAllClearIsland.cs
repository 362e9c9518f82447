/*
 * Leads through the reward scenes one at a time, with _rewardType as the place in the row.
 * PrevOpen sets it to START and calls Next, and a press on the button calls Next again. Co_Next
 * then fades the dark out, moves _rewardType on by one, and either closes at END or plays the
 * scene and fades the dark in again.
 */
namespace Zemvora2;

/// <summary>The whole island is cleared. What that brings is presented one by one.</summary>
public sealed partial class PopupAllClearIsland : KzmPopup
{
    public enum ERewardType
    {
        /// <summary>
        /// START and END only bound the row. The numbers between them name the animation and the
        /// text: RUBY is 1, so it plays item1 and reads ISLAND_ALL_CLEAR_REWARD_1.
        /// </summary>
        START,
        RUBY,
        HEART_MAX,
        SCORE_BONUS,
        END,
    }

    const float DarkAlpha = 0.78215f,
        FadeStep = 0.07f;
    const double FadeStepSeconds = 0.01;

    ERewardType _rewardType;

    string Scene => $"item{(int)_rewardType}";

    protected override void PrevOpen()
    {
        base.PrevOpen();
        _rewardType = ERewardType.START;
        Next();
    }

    public void Next()
    {
        foreach (var part in (Behaviour[])[TXT_reward, TXT_info, SSP_clear, BTN_ok])
            part.SetActive(false);
        Run(Co_Next());
    }

    IEnumerator Co_Next()
    {
        yield return Co_TweenActive(false);
        if (++_rewardType == ERewardType.END)
        {
            Close(isAnimationEnabled: false);
            yield break;
        }
        SSP_clear.SetActive(true);
        SSP_clear.PlayAnimation(Scene, OnComplete);
        yield return Co_TweenActive(true);
        TXT_reward.SetActive(true);
        TXT_reward.Text = GoodsText.About(
            $"ISLAND_ALL_CLEAR_REWARD_{(int)_rewardType}",
            new(Statics.Instance.systems.Get("s1_stage_all_clear_reward", ""))
        );
        TXT_info.SetActive(_rewardType == ERewardType.HEART_MAX);
    }

    /// <summary>Fades the dark behind the popup in or out. The button is there only in the full dark.</summary>
    IEnumerator Co_TweenActive(bool isOn)
    {
        BTN_ok.SetActive(false);
        var (target, step) = isOn ? (DarkAlpha, FadeStep) : (0, -FadeStep);
        // Starts at the far end, 0 for fading in. The clamp makes the last step land exactly on
        // the target, without which the loop would not end: eleven steps reach about 0.77, the
        // twelfth stops at 0.78215.
        for (dimmedAlpha = DarkAlpha - target; dimmedAlpha != target; )
        {
            dimmedAlpha = Math.Clamp(dimmedAlpha + step, 0, DarkAlpha);
            ShowDimmed();
            yield return Wait.Seconds(FadeStepSeconds);
        }
        BTN_ok.SetActive(isOn);
    }

    void OnComplete()
    {
        // Next may have hidden the animation in the meantime; then no idle loop is started.
        if (SSP_clear.IsActiveAndEnabled)
            SSP_clear.PlayAnimation(Scene + "_idle", loop: true);
    }

    public override void OnButtonEvent(Button button) => Next();
}
