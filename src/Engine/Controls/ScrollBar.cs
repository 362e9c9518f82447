using System.Numerics;

namespace Engine;

/// <summary>Shows beside a scroll view how far it has gone, while it moves and a moment longer.</summary>
[Control("ScrollBar", Key = "thumb")]
public sealed class ScrollBar : Behaviour
{
    const float RestSeconds = 0.5f,
        FadePerFrame = 0.1f,
        Edge = 4;

    Image _thumb = null!;
    float _rest,
        _last;

    [Word("thumb")]
    public Sprite? Thumb { get; set; }

    protected internal override void OnCreate() =>
        _thumb = new SceneObject("Thumb", Object).Add(new Image { Sprite = Thumb, Alpha = 0 });

    protected internal override void OnLateFrame()
    {
        var view = Get<ScrollView>()!;
        _rest = view.Location != _last ? RestSeconds : _rest - Time.FrameSeconds;
        _last = view.Location;
        _thumb.Alpha = Math.Clamp(_thumb.Alpha + (_rest > 0 && view.Range > 0 ? FadePerFrame : -FadePerFrame), 0, 1);
        if (_thumb.Alpha == 0)
            return;
        var (width, rect) = (Thumb?.Size.X ?? 8, _thumb.Object.AddRect());
        var room = (view.IsHorizontal ? Object.Rect!.Width : Object.Rect!.Height) - 2 * Edge;
        var length = Math.Max(Thumb?.Size.Y ?? 40, room * room / view.ContentSize);
        var way = Edge + (room - length) * Math.Clamp(view.Progress, 0, 1);
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = view.IsHorizontal ? Vector2.Zero : Vector2.One;
        rect.Size = view.IsHorizontal ? new(length, width) : new(width, length);
        rect.Anchored = view.IsHorizontal ? new(way, Edge) : new(-Edge, -way);
    }
}
