namespace CrossPromotion.UI;

/// <summary>A button in a list that is also clicked by a press which has moved the list only a little.</summary>
[Control("ScrollableButton", With = "Image")]
public sealed class ScrollableButton : Button
{
    float prvPos;
    bool invoked;

    /// <summary>From this far on, a move is no click.</summary>
    public float distance { get; set; } = 50;
    public bool horizontal { get; set; }

    [Word("vertical")]
    public bool vertical { get; set; }

    protected override void OnTouchDown(Touch touch)
    {
        base.OnTouchDown(touch);
        invoked = false;
        prvPos = vertical ? Object.WorldPosition2.Y : Object.WorldPosition2.X;
    }

    protected override void OnDrop()
    {
        if (invoked)
            return;
        invoked = true;
        var place = Object.WorldPosition2;
        if ((horizontal && IsNear(place.X)) || (vertical && IsNear(place.Y)))
            Click();

        bool IsNear(float coordinate) => MathF.Abs(coordinate - prvPos) < distance;
    }

    protected override void OnClick()
    {
        if (invoked)
            return;
        invoked = true;
        Click();
        Log.Info("OnPointerClick");
    }
}
