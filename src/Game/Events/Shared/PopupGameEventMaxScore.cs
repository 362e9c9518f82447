namespace Zemvora2;

/// <summary>Tells that the player's score in a contest can't grow any more.</summary>
public sealed partial class PopupGameEventMaxScore : KzmPopup
{
    public const string CLOSE_PARAM_KEY_NEVER_SEE_AGAIN = "nsa";

    const string KEY_HIDE = "HIDE_REACH_MAX_SCORE";
    const int UsualMaxScore = 999999;

    /// <summary>Shows it and waits, if the score is at its maximum and the player has not turned the notice off for this season.</summary>
    public static IEnumerator TryShow<T>(T? machine)
        where T : ContestGameEventMachineBase
    {
        if (machine is null || machine.LocalCacheComponent.Get(KEY_HIDE, 0) != 0)
            yield break;
        if (machine.ScoreComponent.MyScore < Statics.Instance.systems.Get("contest_max_score", UsualMaxScore))
            yield break;

        Hashtable param = [];
        yield return PopupManager.Instance.ShowUntilClosed<PopupGameEventMaxScore>(param: param);
        if (param.CheckAsBoolean(CLOSE_PARAM_KEY_NEVER_SEE_AGAIN))
            machine.LocalCacheComponent.Set(KEY_HIDE, 1);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevClose() => _param[CLOSE_PARAM_KEY_NEVER_SEE_AGAIN] = TOG_NeverSeeAgain.IsOn;
}
