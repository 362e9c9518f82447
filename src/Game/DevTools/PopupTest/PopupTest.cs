namespace Zemvora2.DevTools;

/// <summary>Checks that a picture of a layout can follow a bone of a figure.</summary>
public sealed partial class PopupTest : KzmPopup
{
    FigureSlot? _bone;

    public override void OnButtonEvent(Button button) => Exit();

    protected override void PrevOpen()
    {
        base.PrevOpen();
        SSP_skeleton.PlayAnimation("Test_roulette", loop: true);
        _bone = SSP_skeleton.Skeleton.Slot("center_double");
        Log.Info("[PopupTest] The picture follows the bone.");
    }

    protected override void OnLateFrame()
    {
        if (_bone is not null)
            IMG_follower.Object.Position2 = SSP_skeleton.Object.ToLocal(_bone.Object.ToWorld(Vector2.Zero));
    }
}
