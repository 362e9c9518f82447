/*
 * Each button opens one kind of popup, toast or waiting display. The callbacks given to the popups
 * end in Tell, which writes into a single label, so only the latest action can be read there. The
 * waits and tips run as coroutines, because they have to be taken away again after a time.
 */
namespace Zemvora2;

/// <summary>Opens every kind of message, and tells which action ran.</summary>
public sealed partial class GalleryPopups : KzmUI
{
    /// <summary>Has no layout: it counts as closed at once.</summary>
    sealed class PopupWithoutLayout : KzmPopup;

    const string Text = "A longer text takes more lines, and the window grows with it. 글이 길면 창도 커져요.";

    /// <summary>The friends' popups that the game doesn't open; Escape closes them.</summary>
    static readonly Type[] Drafts =
    [
        typeof(PopupInviteConfirm),
        typeof(PopupInviteSleepUserChange),
        typeof(PopupInviteSleepUserMessage),
        typeof(PopupInviteSleepUserSelect),
        typeof(PopupBoast),
    ];

    public override void OnButtonEvent(Button button)
    {
        // The button's place picks the type, so the buttons in the layout must stand in the order
        // of Drafts, and there must not be more of them than types. This check comes first, and
        // the other buttons are compared one by one after it.
        if (BTN_drafts.Contains(button))
            PopupManager.Instance.Show(Drafts[BTN_drafts.IndexOf(button)]);
        else if (button == BTN_alert)
            SimplePopup.Alert<PopupManager>(
                "Alert",
                "One button, one action.",
                inCenterButtonClick: () => Tell("alert closed")
            );
        else if (button == BTN_confirm)
            SimplePopup.Confirm<PopupManager>(
                "Confirm",
                Text,
                inYesCallback: () => Tell("yes"),
                inNoCallback: () => Tell("no")
            );
        else if (button == BTN_three)
            for (var i = 1; i <= 3; i++)
                SimplePopup.Alert<PopupManager>(
                    $"Number {i}",
                    "Escape closes the one on top.",
                    inCenterButtonClick: () => Tell("one closed")
                );
        else if (button == BTN_system)
            SimplePopup.Alert<SystemPopupManager>(
                "System",
                "Above everything else.",
                inCenterButtonClick: () => Tell("system alert closed")
            );
        else if (button == BTN_toast)
            TopIndicatorManager.Instance.Show("하트를 보냈어요! A heart is on its way.");
        else if (button == BTN_wait)
            Run(Co_Wait());
        else if (button == BTN_tip)
            Run(Co_Tip());
        else if (button == BTN_missing)
            PopupManager.Instance.Show<PopupWithoutLayout>(closedCallback: _ =>
                Tell("a missing popup counts as closed")
            );
        else if (button == BTN_reward)
            PopupManager.Instance.Show<PopupReward>(static popup => popup.SetInfo([new("2:0:500")]));
        else if (button == BTN_rewards)
            PopupManager.Instance.Show<PopupReward>(static popup =>
                popup.SetInfo(ItemIdsData.ParseItemIDs("1:0:10,2:0:500,5:0:3,3:1:2,3:2:1,3:3:1,3:31:1"))
            );
        else if (button == BTN_ready)
            PopupManager.Instance.Show<MockStageReady>();
        else if (button == BTN_clear)
            PopupManager.Instance.Show<MockStageClear>();
    }

    /// <summary>
    /// Replaces the former text: closing three alerts in turn leaves the same words as closing one.
    /// </summary>
    void Tell(string what) => TXT_result.Text = what;

    IEnumerator Co_Wait()
    {
        // The using takes the display away when the coroutine ends, here after two seconds.
        using var wait = SimpleLoading.Wait();
        yield return Wait.Seconds(2);
    }

    static IEnumerator Co_Tip()
    {
        SimpleLoading.ShowTip(SimpleLoading.TipStyle.Default, 0.2f);
        yield return Wait.Seconds(2);
        // A tip has nothing to dispose of, so it must be hidden by hand; without this call nothing
        // here would end it.
        SimpleLoading.HideTip(0.2f);
    }
}
