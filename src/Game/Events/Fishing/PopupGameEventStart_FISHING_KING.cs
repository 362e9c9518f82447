/*
 * Stages the opening of the FISHING_KING season and names the popup that follows. PrevOpen hides
 * the main art and the period text, and PostOpen starts Co_Directing, which brings them back in
 * steps. Without a gameEvent the popup closes before any of this.
 */
namespace Zemvora2;

/// <summary>Opens the season with a leaping fish, and leads by way of the hot times' news to the pond.</summary>
public sealed partial class PopupGameEventStart_FISHING_KING : PopupGameEvent_Base
{
    const double ButtonDelay = 1;

    /// <summary>
    /// The free bait popup goes first if its hot time is live; otherwise TakeTurn picks the lure
    /// popup or, failing that, PopupFishingEventMain.
    /// </summary>
    public override Type GetNextPopupType() =>
        GameEventScheduler.Instance.IsHotTimeEventToLive<
            GameEventMachine_FISHING_KING,
            GameEventMachine_HOTTIME_FISHING_KING_FREEBAIT
        >()
            ? typeof(PopupGameEventStart_HOTTIME_FISHING_KING_FREEBAIT)
            : PopupGameEventStart_HOTTIME_FISHING_KING_LURE.TakeTurn();

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        if (GameEventMachine_FISHING_KING.Current?.gameEvent is not { StartAt: var start, RewardAt: var end })
        {
            Close();
            return;
        }
        USPN_main.SetActive(false);
        _buttonAnimator.SetTrigger("reset");
        TXT_Period.Text = "POPUP_FISHING_START_PERIOD".Locale(start.Month, start.Day, end.Month, end.Day);
        TXT_Period.SetActive(false);
    }

    protected override void PostOpen() => Run(Co_Directing());

    IEnumerator Co_Directing()
    {
        USPN_main.SetActive(true);
        // The first clip plays once and its end callback starts the looping one; the button and
        // the period follow after ButtonDelay without waiting for either.
        USPN_main.PlayAnimation("animation2", () => USPN_main.PlayAnimation("animation", loop: true));
        yield return Wait.Seconds(ButtonDelay);
        _buttonAnimator.SetTrigger("show");
        TXT_Period.SetActive(true);
    }
}
