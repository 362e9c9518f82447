/*
 * Changes a rectangle's layout one coordinate at a time. Each setter replaces X or Y in a copy of
 * the pair, writes the pair back and returns the rectangle, so calls can be chained.
 * SetAnchorTypeX and SetAnchorTypeY are built from the four anchor setters and turn a named
 * alignment into fractions between 0 and 1.
 */
namespace Corvialta;

/// <summary>Sets one coordinate of a rectangle at a time, in a chain. Offsets are distances inward from the anchors.</summary>
public static class RectTransformExtension
{
    public enum EAnchorTypeX
    {
        LEFT,
        CENTER,
        RIGHT,
        STRETCH,
    }

    public enum EAnchorTypeY
    {
        TOP,
        MIDDLE,
        BOTTOM,
        STRETCH,
    }

    /// <summary>
    /// Equal minimum and maximum pin the rectangle to one line, as 0.5 and 0.5 do for CENTER;
    /// STRETCH spans from 0 to 1. Only the anchors are set, so pivot, position and offsets are left
    /// to the caller. A value outside the enum throws.
    /// </summary>
    public static Rect SetAnchorTypeX(this Rect rect, EAnchorTypeX type) =>
        type switch
        {
            EAnchorTypeX.LEFT => rect.SetAnchorMinX(0).SetAnchorMaxX(0),
            EAnchorTypeX.CENTER => rect.SetAnchorMinX(0.5f).SetAnchorMaxX(0.5f),
            EAnchorTypeX.RIGHT => rect.SetAnchorMinX(1).SetAnchorMaxX(1),
            EAnchorTypeX.STRETCH => rect.SetAnchorMinX(0).SetAnchorMaxX(1),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };

    /// <summary>
    /// Y counts upward, so TOP is 1 and BOTTOM is 0.
    /// </summary>
    public static Rect SetAnchorTypeY(this Rect rect, EAnchorTypeY type) =>
        type switch
        {
            EAnchorTypeY.TOP => rect.SetAnchorMinY(1).SetAnchorMaxY(1),
            EAnchorTypeY.MIDDLE => rect.SetAnchorMinY(0.5f).SetAnchorMaxY(0.5f),
            EAnchorTypeY.BOTTOM => rect.SetAnchorMinY(0).SetAnchorMaxY(0),
            EAnchorTypeY.STRETCH => rect.SetAnchorMinY(0).SetAnchorMaxY(1),
            _ => throw new ArgumentOutOfRangeException(nameof(type), type, null),
        };

    /// <summary>
    /// The pair is written back as a whole, with its other coordinate unchanged.
    /// </summary>
    public static Rect SetPivotX(this Rect rect, float value)
    {
        rect.Pivot = rect.Pivot with { X = value };
        return rect;
    }

    public static Rect SetPivotY(this Rect rect, float value)
    {
        rect.Pivot = rect.Pivot with { Y = value };
        return rect;
    }

    /// <summary>
    /// Moves only the lower anchor and doesn't compare it with the upper one, so the caller has to
    /// keep the minimum from passing the maximum.
    /// </summary>
    public static Rect SetAnchorMinX(this Rect rect, float value)
    {
        rect.AnchorMin = rect.AnchorMin with { X = value };
        return rect;
    }

    public static Rect SetAnchorMaxX(this Rect rect, float value)
    {
        rect.AnchorMax = rect.AnchorMax with { X = value };
        return rect;
    }

    public static Rect SetAnchorMinY(this Rect rect, float value)
    {
        rect.AnchorMin = rect.AnchorMin with { Y = value };
        return rect;
    }

    public static Rect SetAnchorMaxY(this Rect rect, float value)
    {
        rect.AnchorMax = rect.AnchorMax with { Y = value };
        return rect;
    }

    public static Rect SetAnchoredPositionX(this Rect rect, float value)
    {
        rect.Anchored = rect.Anchored with { X = value };
        return rect;
    }

    public static Rect SetAnchoredPositionY(this Rect rect, float value)
    {
        rect.Anchored = rect.Anchored with { Y = value };
        return rect;
    }

    /// <summary>
    /// Left and bottom are stored as given, since inward from these edges is the positive
    /// direction.
    /// </summary>
    public static Rect SetOffsetLeft(this Rect rect, float value)
    {
        rect.OffsetMin = rect.OffsetMin with { X = value };
        return rect;
    }

    public static Rect SetOffsetBottom(this Rect rect, float value)
    {
        rect.OffsetMin = rect.OffsetMin with { Y = value };
        return rect;
    }

    /// <summary>
    /// Inward from the right edge is the negative direction, so the sign is turned: 20 is stored as
    /// -20. A negative value puts the edge outside the anchor.
    /// </summary>
    public static Rect SetOffsetRight(this Rect rect, float value)
    {
        rect.OffsetMax = rect.OffsetMax with { X = -value };
        return rect;
    }

    /// <summary>
    /// Turned for the same reason, as Y grows upward: 10 is stored as -10, which lies 10 below the
    /// upper anchor.
    /// </summary>
    public static Rect SetOffsetTop(this Rect rect, float value)
    {
        rect.OffsetMax = rect.OffsetMax with { Y = -value };
        return rect;
    }

    /// <summary>
    /// Stored without a change of sign, unlike the right and top offsets.
    /// </summary>
    public static Rect SetSizeDeltaWidth(this Rect rect, float value)
    {
        rect.SizeDelta = rect.SizeDelta with { X = value };
        return rect;
    }

    public static Rect SetSizeDeltaHeight(this Rect rect, float value)
    {
        rect.SizeDelta = rect.SizeDelta with { Y = value };
        return rect;
    }
}
