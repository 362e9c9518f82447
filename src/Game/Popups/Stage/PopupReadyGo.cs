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
        SoundManager.Instance.Play("stage_ready", "ingame");
        effect.SetActive(true);
        var hasGone = false;
        effect.Armature.Event += (_, name) =>
        {
            if (name != DBEvent.TRIGGER || hasGone || isClosed)
                return;
            hasGone = true;
            SoundManager.Instance.Play("stage_go", "ingame");
        };
        effect.OnAnimationComplete += _ => End();
        effect.PlayAnimation("ready_go_play", forced: true);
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
        Close();
    }
}
