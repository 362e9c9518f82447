/*
 * Each late frame it sizes and places a thumb from the state of the scroll view above it, but only
 * while the group has alpha and the content overflows.
 */
using System.Numerics;

namespace Engine;

/// <summary>Shows beside the scroll view that it lies in how far that has gone. It starts unseen: whoever uses it fades its group.</summary>
[Control("ScrollBar", Key = "thumb")]
public sealed class ScrollBar : Behaviour
{
    const float Edge = 4;

    ScrollView _view = null!;
    Image _thumb = null!;

    [Word("thumb")]
    public Sprite? Thumb { get; set; }

    /// <summary>
    /// Made on first use, so a caller may reach it before OnCreate puts the image there.
    /// </summary>
    public CanvasGroup Group => field ??= new SceneObject("Thumb", Object).Add(new CanvasGroup { Alpha = 0 });

    protected internal override void OnCreate()
    {
        _view = GetInParents<ScrollView>()!;
        _thumb = Group.Object.Add(new Image { Sprite = Thumb });
    }

    protected internal override void OnDisable() => _thumb.IsEnabled = false;

    protected internal override void OnLateFrame()
    {
        _thumb.IsEnabled = Group.Alpha > 0 && _view.Range > 0;
        if (_thumb.IsEnabled)
            PlaceThumb(_thumb.Object.AddRect(), _view.IsHorizontal);
    }

    void PlaceThumb(Rect thumb, bool isHorizontal)
    {
        var least = Thumb?.Size ?? new(8, 40);
        var room = (isHorizontal ? Object.Rect!.Width : Object.Rect!.Height) - 2 * Edge;
        // Room 400 and content 1600 give 100, unless the sprite is longer; a Range above 0 keeps
        // the divisor positive.
        var length = Math.Max(least.Y, room * room / _view.ContentSize);
        // An elastic view runs past its ends; the clamp keeps the thumb within the bar.
        var way = Edge + (room - length) * Math.Clamp(_view.Progress, 0, 1);
        thumb.AnchorMin = thumb.AnchorMax = thumb.Pivot = isHorizontal ? Vector2.Zero : Vector2.One;
        thumb.Size = isHorizontal ? new(length, least.X) : new(least.X, length);
        // Y grows upward, so going down from the upper right corner is negative.
        thumb.Anchored = isHorizontal ? new(way, Edge) : new(-Edge, -way);
    }
}
