using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Engine;

/// <summary>A corner as the graphics driver takes it: window pixels, place on the page, how grey it is and its premultiplied colour.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector2 Position;
    public Vector2 Texture;
    public float Grey;
    public uint Color;
}

/// <summary>Quads in a row with the same page and the same clip: one call to the driver.</summary>
readonly record struct Run(AtlasPage Page, int Clip, int First);

/// <summary>A rectangle in window pixels.</summary>
public readonly record struct Clip(Vector2 Min, Vector2 Max)
{
    public bool IsEmpty => Min.X >= Max.X || Min.Y >= Max.Y;
    public float Area => (Max.X - Min.X) * (Max.Y - Min.Y);

    public bool Meets(Clip other) =>
        Min.X < other.Max.X && other.Min.X < Max.X && Min.Y < other.Max.Y && other.Min.Y < Max.Y;

    public Clip Within(Clip other) => new(Vector2.Max(Min, other.Min), Vector2.Min(Max, other.Max));

    /// <summary>The smallest that holds both.</summary>
    public Clip With(Clip other) => new(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));
}

/// <summary>From a camera's world to window pixels. Cameras don't turn, which spares most of a matrix product.</summary>
readonly record struct View(Vector2 Scale, Vector2 Origin);

/// <summary>
/// Turns pictures, boxes and texts into vertices. Places are in the units of what is being drawn, y up;
/// <see cref="Place"/> takes them to the window.
/// </summary>
public sealed class Painter
{
    readonly List<Run> _runs = [];
    readonly List<Clip> _clips = [];
    Vertex[] _vertices = new Vertex[4096];
    int _count,
        _clip,
        _runClip;
    AtlasPage? _runPage;
    Vector4 _outside,
        _inside; // limits of the clip, for a quad's low and negative high ends
    float _alpha,
        _windowWidth;
    Vector2 _x,
        _y,
        _origin; // one unit across, one up, and where the thing's own zero lies

    /// <summary>From the drawn thing's own units to window pixels. A thing made of parts may set it for each of them.</summary>
    public Matrix3x2 Place
    {
        get => Matrix3x2.Create(_x, _y, _origin);
        set => (_x, _y, _origin) = (value.X, value.Y, value.Z);
    }
    internal float WindowScale { get; private set; }

    internal ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _count);
    internal Vertex[] VertexArray => _vertices;
    internal List<Run> Runs => _runs;
    internal List<Clip> Clips => _clips;

    internal void Begin(Letterbox window)
    {
        GlyphAtlas.BeginPicture();
        (WindowScale, _windowWidth) = (window.Scale, window.Window.X);
        _runs.Clear();
        _clips.Clear();
        _clips.Add(window.Pixels);
        (_count, _runPage, _clip) = (0, null, -1);
    }

    internal void Enter(in Matrix3x2 world, in View view, float alpha, int clip)
    {
        _x = world.X * view.Scale;
        _y = world.Y * view.Scale;
        _origin = world.Z * view.Scale + view.Origin;
        _alpha = alpha;
        if (clip == _clip)
            return;
        _clip = clip;
        var (min, max) = (_clips[clip].Min, _clips[clip].Max);
        (_outside, _inside) = (new(max, -min.X, -min.Y), new(min, -max.X, -max.Y));
    }

    /// <summary>The part of an outer clip that lies in this rectangle.</summary>
    internal int AddClip(int outer, in Matrix3x2 world, in View view, Vector2 min, Vector2 max)
    {
        var a = Vector2.Transform(min, world) * view.Scale + view.Origin;
        var b = Vector2.Transform(max, world) * view.Scale + view.Origin;
        var (low, high) = (
            Vector2.Max(Vector2.Min(a, b), _clips[outer].Min),
            Vector2.Min(Vector2.Max(a, b), _clips[outer].Max)
        );
        _clips.Add(new(low, Vector2.Max(low, high)));
        return _clips.Count - 1;
    }

    /// <summary>What the thing draws from now on may lie at the sides of the frame, too.</summary>
    /// <returns>The frame, and all that is as high as it in the window.</returns>
    internal (Clip Frame, Clip Band) LeaveFrame()
    {
        var frame = _clips[0];
        var band = new Clip(frame.Min with { X = 0 }, frame.Max with { X = _windowWidth });
        _clip = _clips.Count;
        _clips.Add(band);
        _outside = new(band.Max, -band.Min.X, -band.Min.Y);
        _inside = new(float.PositiveInfinity); // it can't join the others, whose clip is the frame
        return (frame, band);
    }

    /// <summary>A plain area as high as the frame and as wide as the window.</summary>
    internal void Band(Color color)
    {
        var (_, band) = LeaveFrame();
        Upright(WhitePage.Instance, band.Min, band.Max, WhitePage.Corners, color, color);
    }

    /// <summary>A piece of a page in window pixels. Its colour changes from one side to the other.</summary>
    internal void Upright(AtlasPage page, Vector2 min, Vector2 max, Vector4 corners, Color first, Color last)
    {
        var (quad, size, lastColor) = (_count, max - min, Pack(last));
        QuadInWindow(page, new(min.X, max.Y), new(size.X, 0), new(0, -size.Y), corners, Pack(first), 0);
        if (_count > quad)
            _vertices[quad + 1].Color = _vertices[quad + 3].Color = lastColor;
    }

    /// <summary>A whole picture, stretched to this rectangle; sliced ones keep their edges. Min beyond max mirrors it.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Picture(Sprite sprite, Vector2 min, Vector2 max, Color color, bool grey = false)
    {
        if (sprite.Page is not { } page)
            StandIn.Draw(this, sprite, min, max, color);
        else if (sprite.IsSliced)
            Sliced(sprite, page, min, max, Pack(color), grey ? 1 : 0);
        else
        {
            var (size, filled) = (max - min, sprite.Filled);
            Quad(
                page,
                min + size * new Vector2(filled.X, filled.Y),
                min + size * new Vector2(filled.Z, filled.W),
                sprite.Corners,
                Pack(color),
                grey ? 1 : 0
            );
        }
    }

    void Sliced(Sprite sprite, AtlasPage page, Vector2 min, Vector2 max, uint color, float grey)
    {
        var (size, slice, corners) = (Vector2.Abs(max - min), sprite.Slice, sprite.Corners);
        // Ends of a bar grow and shrink with its height, so that they stay round; edges that don't fit side by side shrink together.
        var natural =
            slice.Y + slice.W == 0 ? size.Y / sprite.Size.Y
            : slice.X + slice.Z == 0 ? size.X / sprite.Size.X
            : 1;
        var fit = MathF.Min(
            natural,
            MathF.Min(size.X / MathF.Max(slice.X + slice.Z, 1e-3f), size.Y / MathF.Max(slice.Y + slice.W, 1e-3f))
        );
        var way = new Vector2(MathF.Sign(max.X - min.X), MathF.Sign(max.Y - min.Y));
        var (left, right) = (slice.X / sprite.Size.X, 1 - slice.Z / sprite.Size.X);
        var (top, bottom) = (slice.Y / sprite.Size.Y, 1 - slice.W / sprite.Size.Y);
        var (wide, high) = (corners.Z - corners.X, corners.W - corners.Y);
        ReadOnlySpan<float> xs = [min.X, min.X + slice.X * fit * way.X, max.X - slice.Z * fit * way.X, max.X];
        ReadOnlySpan<float> ys = [max.Y, max.Y - slice.Y * fit * way.Y, min.Y + slice.W * fit * way.Y, min.Y];
        ReadOnlySpan<float> us = [corners.X, corners.X + wide * left, corners.X + wide * right, corners.Z];
        ReadOnlySpan<float> vs = [corners.Y, corners.Y + high * top, corners.Y + high * bottom, corners.W];
        for (var row = 0; row < 3; row++)
        for (var column = 0; column < 3; column++)
            if (xs[column] != xs[column + 1] && ys[row] != ys[row + 1])
                Quad(
                    page,
                    new(xs[column], ys[row + 1]),
                    new(xs[column + 1], ys[row]),
                    new(us[column], vs[row], us[column + 1], vs[row + 1]),
                    color,
                    grey
                );
    }

    /// <summary>A plain rectangle.</summary>
    public void Box(Vector2 min, Vector2 max, Color color) =>
        Quad(WhitePage.Instance, min, max, WhitePage.Corners, Pack(color), 0);

    /// <summary>
    /// A text from its room's lower left corner. An outline makes the letters this much fatter, to go behind them;
    /// a plain text leaves out the colours that it has inside.
    /// </summary>
    public void Text(TextLayout text, Vector2 corner, Color color, float outline = 0, bool isPlain = false)
    {
        var (place, own) = (Place, Pack(color));
        var shown = new Vector2(place.M11, place.M12).Length();
        if (own == 0 || shown == 0)
            return;
        // Letters are drawn for the window's scale; only much larger ones get pictures of their own, so that growing text doesn't draw anew each frame.
        var scale = WindowScale * MathF.Max(1, MathF.Ceiling(shown / WindowScale - 0.25f));
        var isStill =
            place.M12 == 0 && place.M21 == 0 && MathF.Abs(place.M11 - scale) < scale * 0.005f && place.M22 < 0;
        var origin = Vector2.Transform(corner, place);
        // Standing text keeps to whole pixels, which is what makes small letters clear.
        var (start, x, y) = isStill
            ? (new Vector2(MathF.Round(origin.X), MathF.Round(origin.Y)), Vector2.UnitX, -Vector2.UnitY)
            : (origin, place.X / scale, place.Y / scale);
        foreach (ref readonly var glyph in CollectionsMarshal.AsSpan(text.Ready.Get(text, scale, outline)))
        {
            var ink = !isPlain && glyph.Color is { } inner ? Pack(inner.WithAlpha(inner.A * color.A)) : own;
            QuadInWindow(
                glyph.Image.Page,
                start + x * glyph.Corner.X + y * glyph.Corner.Y,
                x * glyph.Image.Size.X,
                y * glyph.Image.Size.Y,
                glyph.Image.Corners,
                ink,
                0
            );
        }
    }

    /// <summary>Bytes with premultiplied alpha.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal uint Pack(in Color color)
    {
        var light = Vector128.Create(color.R, color.G, color.B, 1) * (color.A * _alpha * 255) + Vector128.Create(0.5f);
        var whole = Vector128.ConvertToInt32Native(
            Vector128.MinNative(Vector128.MaxNative(light, Vector128<float>.Zero), Vector128.Create(255f))
        );
        return Vector128
            .ShuffleNative(whole.AsByte(), Vector128.Create((byte)0, 4, 8, 12, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0))
            .AsUInt32()
            .ToScalar();
    }

    /// <summary>Corners are left, top, right, bottom on the page, in 0..1.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void Quad(AtlasPage page, Vector2 min, Vector2 max, Vector4 corners, uint color, float grey)
    {
        QuadInWindow(
            page,
            _x * min.X + _y * min.Y + _origin,
            _x * (max.X - min.X),
            _y * (max.Y - min.Y),
            corners,
            color,
            grey
        );
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal void QuadInWindow(
        AtlasPage page,
        Vector2 lowerLeft,
        Vector2 across,
        Vector2 up,
        Vector4 corners,
        uint color,
        float grey
    )
    {
        var low = lowerLeft + Vector2.MinNative(across, Vector2.Zero) + Vector2.MinNative(up, Vector2.Zero);
        var high = low + Vector2.Abs(across) + Vector2.Abs(up);
        // Both ends at once: a corner counts as beyond a limit when its number, or the other end's negative, is the greater one.
        var ends = new Vector4(low, -high.X, -high.Y);
        if (color == 0 || Vector4.GreaterThanOrEqualAny(ends, _outside))
            return;
        // What lies inside its clip altogether needs none of its own and joins the others.
        var clip = Vector4.GreaterThanOrEqualAll(ends, _inside) ? 0 : _clip;
        if (page != _runPage || clip != _runClip)
            StartRun(page, clip);

        if (_count + 4 > _vertices.Length)
            Array.Resize(ref _vertices, _vertices.Length * 2);
        ref var quad = ref _vertices[_count];
        _count += 4;
        // A corner's places in the window and on the page are worked out and written as one.
        var start = new Vector4(lowerLeft, corners.X, corners.W);
        var right = new Vector4(across, corners.Z - corners.X, 0);
        var above = new Vector4(up, 0, corners.Y - corners.W);
        Set(ref quad, start + above, grey, color);
        Set(ref Unsafe.Add(ref quad, 1), start + right + above, grey, color);
        Set(ref Unsafe.Add(ref quad, 2), start, grey, color);
        Set(ref Unsafe.Add(ref quad, 3), start + right, grey, color);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static void Set(ref Vertex corner, Vector4 places, float grey, uint color)
    {
        Unsafe.As<Vertex, Vector4>(ref corner) = places;
        corner.Grey = grey;
        corner.Color = color;
    }

    void StartRun(AtlasPage page, int clip)
    {
        (_runPage, _runClip) = (page, clip);
        _runs.Add(new(page, clip, _count / 4));
    }
}
