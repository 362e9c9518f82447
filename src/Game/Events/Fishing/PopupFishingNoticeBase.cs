using Zemvora2.Util;

namespace Zemvora2;

/// <summary>A notice at the pond that the player can turn off for good.</summary>
public abstract class PopupFishingNoticeBase : KzmPopup
{
    public Toggle TOG_StopAnnoying = null!;

    protected abstract AnnoyingHelper Annoying { get; }

    public override void OnButtonEvent(Button button) => Exit();

    public override void Exit()
    {
        if (TOG_StopAnnoying.IsOn)
            Annoying.SetDisableForever();
        base.Exit();
    }

    protected override void PrevOpen() => TOG_StopAnnoying.SetSilently(false);
}
