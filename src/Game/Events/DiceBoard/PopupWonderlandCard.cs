/*
 * Reads the drawn card on opening, plays the cat's animation and fills in sign, factor and texts
 * when that animation completes. PopupWonderlandMain waits until this popup has closed before it
 * carries out the card, so Close is what lets the turn go on.
 */
namespace Zemvora2;

/// <summary>Turns over the card that a tile has dealt. It acts when this has closed.</summary>
public sealed partial class PopupWonderlandCard : KzmPopup
{
    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnOk)
            Close();
    }

    protected override void PrevOpen()
    {
        OBJ_main.SetActive(false);
        PlayCat();
    }

    void PlayCat()
    {
        if (GameEventMachine_WONDER.DrawnCard is not var (kind, value))
        {
            // Without a card there is nothing to turn over, and closing also ends the wait of
            // whoever opened the popup.
            Close();
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "WONDERLAND_ALERT_INVALID_CAT_INFO", inReserve: true);
            return;
        }

        SoundManager.Instance.Play("card_open", ESoundGroup.SFX_UI);
        var card = Statics.Instance.wonderland_card.GetValueOrDefault((int)kind);
        SDB_cat.PlayAnimation("go");
        SDB_cat.OnAnimationComplete += _ =>
        {
            OBJ_main.SetActive(true);
            // Kinds count from 1 and frames from 0: MOVE_FRONT (1) shows frame 0, MULIT_SCORE (9)
            // frame 8.
            ABC_sign.GotoAndStop((int)kind - 1);
            TXT_factor.Text = kind == PopupWonderlandMain.ECard_Type.MULIT_SCORE ? $"{value}" : "";
            TXT_txtNoti.Text = (card?.noti).Locale();
            TXT_txtMsg.Text = (card?.msg).Locale().Replace("[value]", $"{value}");
        };
    }

    [GallerySample]
    internal static void ShowSample()
    {
        GameEventMachine_WONDER.Record.cheshire_effect = "1:3";
        PopupManager.Instance.Show<PopupWonderlandCard>();
    }
}
