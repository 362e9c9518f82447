/*
 * Plays the ready-go animation with its two calls and closes when it completes or is skipped.
 * PrevOpen starts it, a trigger inside the animation brings the second call, and End hides
 * everything whichever way it finishes.
 */
namespace Zemvora2;

/// <summary>Ready … go! Play begins when it closes.</summary>
public sealed partial class PopupReadyGo : KzmPopup
{
    protected override void PrevOpen()
    {
        base.PrevOpen();
        DisplayReadyGoEffect();
    }

    void DisplayReadyGoEffect()
    {
        var effect = GameInfo.IsQepEnable() ? SDB_readyGoQep : SDB_readyGo;
        Call("READY_GO_READY", "stage_ready");
        effect.SetActive(true);
        var hasGone = false;
        // Both handlers are attached before the animation starts, so none of its events is missed.
        effect.Armature.Event += (_, name) =>
        {
            // Only the first trigger counts, and none after a skip has closed the popup.
            if (name != DBEvent.TRIGGER || hasGone || isClosed)
                return;
            hasGone = true;
            Call("READY_GO_GO", "stage_go");
        };
        effect.OnAnimationComplete += _ => End();
        effect.PlayAnimation("ready_go_play", forced: true);
    }

    void Call(string textKey, string sound)
    {
        TXT_call.Text = textKey.Locale();
        ANI_call.SetTrigger("call");
        SoundManager.Instance.Play(sound, "ingame");
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_skip)
            End();
    }

    void End()
    {
        SDB_readyGo.SetActive(false);
        SDB_readyGoQep.SetActive(false);
        TXT_call.SetActive(false);
        Close();
    }
}
