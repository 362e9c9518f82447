/*
 * Asks after a lost stage whether to play on, and shows the count that is at stake. The caller
 * passes the stage's result in _param, and Answer writes the player's choice back into the same
 * table. Both buttons and the back button lead to Answer.
 */
using static KZMGameEventMachine.GameEventMachine_BLIVBLIV_FESTIVAL;
using static KZMGameEventMachine.GameEventPopupController;

namespace Zemvora2;

/// <summary>Shows what a lost stage would have brought in the festival, and asks whether to play on.</summary>
public sealed partial class PopupGameEventContinue_BLIVBLIV_FESTIVAL : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button != BTN_btnYes && button != BTN_btnNo)
            return;
        // The answer is written before Exit, so that it is in place once the popup is gone.
        Answer(goesOn: button == BTN_btnYes);
        Exit();
    }

    public override bool OnCloseBackButton()
    {
        // While it closes, the answer that was given stands.
        if (TakesInput)
            Answer(goesOn: false);
        return base.OnCloseBackButton();
    }

    protected override void PrevOpen()
    {
        if (_param[PARAM_GAME_RESULT] is not GameResult result || Current is not { } festival)
        {
            Close();
            return;
        }

        var collected = festival.CollectItemType;
        var wording = collected == ECollectItemType.SpaceShip ? "SPACESHIP" : "DEFAULT";
        // A count that the result lacks is shown as 0 here, whereas GetInGameScore takes it as 1.
        var count = CountOf(collected, result, missing: 0);
        // Frames count from 0: SpaceShip (5) takes frame 4, and None is held at frame 0.
        ABC_CollectItemIcon.GotoAndStop(Math.Max((int)collected - 1, 0));
        TXT_Message.Text = $"POPUP_BLIVBLIVFESTIVAL_CONTINUE_MESSAGE_{wording}".Locale();
        TXT_CollectCount.Text = $"POPUP_BLIVBLIVFESTIVAL_CONTINUE_COUNT_{wording}".Locale(count);
    }

    void Answer(bool goesOn)
    {
        // The toggle counts with either answer, and also when the player leaves by the back
        // button.
        if (TOG_StopAnnoying.IsOn)
            ContinueAnnoying.SetDisableToday();
        _param[PARAM_CONTINUE_RESULT] = goesOn;
    }

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupGameEventContinue_BLIVBLIV_FESTIVAL>(
            param: KZMCommon.Hash(PARAM_GAME_RESULT, GallerySamples.Defeat)
        );
}
