namespace Zemvora2;

/// <summary>The way of a portal over one to three floors: a ladder up or a slide down.</summary>
public sealed partial class WonderlandBoardArrow : KzmUI
{
    const float SlideDrop = 4;

    public void SetArrow(bool upward, int floors)
    {
        ABC_arrow.GotoAndStop(upward ? floors + 2 : floors - 1);
        ABC_arrow.SetNativeSize();
        ABC_arrow.Object.Position2 = new(0, upward ? 0 : -SlideDrop);
    }
}
