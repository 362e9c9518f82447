namespace Zemvora2;

/// <summary>The ceremony for a player whose final rank has won something. Only its button leads on.</summary>
public sealed partial class PopupGameEventReward_RUNNING_END : PopupGameEvent_Base
{
    public override Type GetNextPopupType() => typeof(PopupRunningRewardSecond);

    public override bool OnCloseBackButton() => false;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnGet)
            Exit();
    }

    protected override void PrevOpen()
    {
        if (GameEventMachine_RUNNING_END.Current?.RewardedRank is not { } rank)
        {
            Close(isAnimationEnabled: false);
            return;
        }
        DB_Animation.GotoAndPlay("play");
        DB_Animation.GotoAndPlayAtBone($"rank{rank}", "box");
        DB_Animation.GotoAndPlayAtBone($"rank{rank}", "rank");
    }
}
