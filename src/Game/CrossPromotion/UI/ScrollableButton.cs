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

    /// <summary>Whose move is measured; the button's own when none is given.</summary>
    public SceneObject? _rT { get; set; }

    Vector2 Place => (_rT ?? Object).WorldPosition2;

    protected override void OnTouchDown(Touch touch)
    {
        base.OnTouchDown(touch);
        invoked = false;
        prvPos = vertical ? Place.Y : Place.X;
    }

    protected override void OnDrop()
    {
        if (invoked)
            return;
        invoked = true;
        if ((horizontal && IsNear(Place.X)) || (vertical && IsNear(Place.Y)))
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
