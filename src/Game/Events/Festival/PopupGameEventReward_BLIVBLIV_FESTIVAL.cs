/*
 * Celebrates the player's final rank, then hands over to the popup that lists the goods. PrevOpen
 * stores the rank, resets the button and hides the fireworks; PostOpen starts the coroutine that
 * plays them and brings in the button a second later. Without a rewarded rank, PrevOpen closes the
 * popup.
 */
namespace Zemvora2;

/// <summary>The fireworks for a player whose final rank has won something.</summary>
public sealed partial class PopupGameEventReward_BLIVBLIV_FESTIVAL : PopupGameEvent_Base
{
    const string FrameArmature = "frame",
        BoxArmature = "box",
        MainAnimation = "play";
    const double ButtonDelay = 1;

    /// <summary>
    /// Set by PrevOpen and read by the coroutine, so that fireworks and text show the same rank.
    /// </summary>
    int _rank;

    public override Type GetNextPopupType() => typeof(PopupBlivBlivRewardSecond);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current?.RewardedRank is not { } rank)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        _rank = rank;
        TXT_Desc.Text = "FESTIVAL_REWARD_DESC".Locale(rank);
        _buttonAnimator.SetTrigger("reset");
        DB_Directing.SetActive(false);
    }

    protected override void PostOpen() => Run(Co_Directing());

    IEnumerator Co_Directing()
    {
        yield return null;
        DB_Directing.SetActive(true);
        DB_Directing.GotoAndPlay(MainAnimation);
        yield return null;
        // Frame and box get their rank's animation one step after the main animation has started.
        DB_Directing.GotoAndPlayWithArmature(FrameArmature, $"r{_rank}");
        DB_Directing.GotoAndPlayWithArmature(BoxArmature, $"r{_rank}");
        yield return Wait.Seconds(ButtonDelay);
        _buttonAnimator.SetTrigger("show");
    }
}
