/*
 * Announces a new festival season and names what is to be collected. PrevOpen hides the moving
 * parts and fills in the text; PostOpen runs the fireworks and then brings in the OK button. The
 * popup that follows is chosen when GetNextPopupType is called.
 */
namespace Zemvora2;

/// <summary>Opens the season with fireworks, and leads to the hot time's news or to the fair.</summary>
public sealed partial class PopupGameEventStart_BLIVBLIV_FESTIVAL : PopupGameEvent_Base
{
    const double FireworksSeconds = 2.5,
        ButtonSeconds = 0.25;

    public override Type GetNextPopupType() =>
        GameEventScheduler.Instance.IsHotTimeEventToLive<
            GameEventMachine_BLIVBLIV_FESTIVAL,
            GameEventMachine_HOTTIME_BLIVBLIV_FESTIVAL
        >()
            ? typeof(PopupGameEventStart_HOTTIME_BLIVBLIV_FESTIVAL)
            : typeof(PopupBlivBlivMain);

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Ok)
            Exit();
    }

    protected override void PrevOpen()
    {
        // These resets come before the check for a festival, so the parts start hidden even
        // without one.
        IMG_abHottime.SetActive(false);
        SDB_default.SetActive(false);
        _okButtonAnimator.SetTrigger("reset");
        if (GameEventMachine_BLIVBLIV_FESTIVAL.Current is not { } festival)
            return;
        ABC_kind.GotoAndStop((int)festival.CollectItemType - 1);
        TXT_desc.Text = "FESTIVAL_START_DESC".Locale(festival.CollectItemName);
    }

    protected override void PostOpen() => Run(Co_Directing());

    IEnumerator Co_Directing()
    {
        // OK and the back button are locked together for 2.5 + 0.25 = 2.75 seconds. The end of
        // this coroutine unlocks them, so a new early way out of it must do so too.
        BTN_Ok.IsInteractable = isBackButtonUsable = false;
        SDB_default.SetActive(true);
        SDB_default.PlayAnimation("play", forced: true);
        yield return Wait.Seconds(FireworksSeconds);
        _okButtonAnimator.SetTrigger("show");
        yield return Wait.Seconds(ButtonSeconds);
        BTN_Ok.IsInteractable = isBackButtonUsable = true;
    }
}
