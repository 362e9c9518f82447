using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner as the graphics driver takes it: window pixels, premultiplied colour, place on the page and how grey it is.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
{
    public Vector2 Position;
    public uint Color;
    public Vector2 Texture;
    public float Grey;
}

/// <summary>Quads in a row with the same page and the same clip: one call to the driver.</summary>
readonly record struct Run(AtlasPage Page, int Clip, int First);

/// <summary>A rectangle in window pixels.</summary>
readonly record struct Clip(Vector2 Min, Vector2 Max);

/// <summary>
/// Turns pictures, boxes and texts into vertices. Places are in the units of what is being drawn, y up;
/// <see cref="Place"/> takes them to the window.
/// </summary>
public sealed class Painter
{
    readonly List<Run> _runs = [];
    readonly List<Clip> _clips = [];
    Vertex[] _vertices = new Vertex[4096];
    int _count, _clip;
    float _alpha;

    /// <summary>From the drawn thing's own units to window pixels. A thing made of parts may set it for each of them.</summary>
    public Matrix3x2 Place { get; set; }
    internal float WindowScale { get; private set; }

    internal ReadOnlySpan<Vertex> Vertices => _vertices.AsSpan(0, _count);
    internal Vertex[] VertexArray => _vertices;
    internal IReadOnlyList<Run> Runs => _runs;
    internal IReadOnlyList<Clip> Clips => _clips;

    internal void Begin(Letterbox window)
    {
        GlyphAtlas.BeginPicture();
        WindowScale = window.Scale;
        _runs.Clear();
        _clips.Clear();
        _clips.Add(new(window.Corner, window.Corner + window.Size));
        _count = 0;
    }

    internal void Enter(Matrix3x2 place, float alpha, int clip) => (Place, _alpha, _clip) = (place, alpha, clip);

    /// <summary>The part of an outer clip that lies in this rectangle.</summary>
    internal int AddClip(int outer, Matrix3x2 place, Vector2 min, Vector2 max)
    {
        var (a, b) = (Vector2.Transform(min, place), Vector2.Transform(max, place));
        var (low, high) = (Vector2.Max(Vector2.Min(a, b), _clips[outer].Min), Vector2.Min(Vector2.Max(a, b), _clips[outer].Max));
        _clips.Add(new(low, Vector2.Max(low, high)));
        return _clips.Count - 1;
    }

    /// <summary>A whole picture, stretched to this rectangle; sliced ones keep their edges. Min beyond max mirrors it.</summary>
    public void Picture(Sprite sprite, Vector2 min, Vector2 max, Color color, bool grey = false)
    {
        if (sprite.Page is not { } page) StandIn.Draw(this, sprite, min, max, color);
        else if (sprite.IsSliced) Sliced(sprite, page, min, max, Pack(color), grey ? 1 : 0);
        else
        {
            var (size, filled) = (max - min, sprite.Filled);
            Quad(page, min + size * new Vector2(filled.X, filled.Y), min + size * new Vector2(filled.Z, filled.W), sprite.Corners, Pack(color), grey ? 1 : 0);
        }
    }

    void Sliced(Sprite sprite, AtlasPage page, Vector2 min, Vector2 max, uint color, float grey)
    {
        var (size, slice, corners) = (Vector2.Abs(max - min), sprite.Slice, sprite.Corners);
        // Ends of a bar grow and shrink with its height, so that they stay round; edges that don't fit side by side shrink together.
        var natural = slice.Y + slice.W == 0 ? size.Y / sprite.Size.Y : slice.X + slice.Z == 0 ? size.X / sprite.Size.X : 1;
        var fit = MathF.Min(natural, MathF.Min(size.X / MathF.Max(slice.X + slice.Z, 1e-3f), size.Y / MathF.Max(slice.Y + slice.W, 1e-3f)));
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
                    Quad(page, new(xs[column], ys[row + 1]), new(xs[column + 1], ys[row]), new(us[column], vs[row], us[column + 1], vs[row + 1]), color, grey);
    }

    /// <summary>A plain rectangle.</summary>
    public void Box(Vector2 min, Vector2 max, Color color)
    {
        var white = GlyphAtlas.White;
        Quad(white.Page!, min, max, white.Corners, Pack(color), 0);
    }

    /// <summary>
    /// A text from its room's lower left corner. An outline makes the letters this much fatter, to go behind them;
    /// a plain text leaves out the colours that it has inside.
    /// </summary>
    public void Text(TextLayout text, Vector2 corner, Color color, float outline = 0, bool isPlain = false)
    {
        var (place, own) = (Place, Pack(color));
        var shown = new Vector2(place.M11, place.M12).Length();
        if (own == 0 || shown == 0) return;
        // Letters are drawn for the window's scale; only much larger ones get pictures of their own, so that growing text doesn't draw anew each frame.
        var scale = WindowScale * MathF.Max(1, MathF.Ceiling(shown / WindowScale - 0.25f));
        var isStill = place.M12 == 0 && place.M21 == 0 && MathF.Abs(place.M11 - scale) < scale * 0.005f && place.M22 < 0;
        var images = text.Images.Get(text, scale, outline);
        var glyphs = text.Glyphs;
        for (var i = 0; i < glyphs.Count; i++)
        {
            if (images[i] is not { } image) continue;
            var color32 = !isPlain && glyphs[i].Color is { } inner ? Pack(inner.WithAlpha(inner.A * color.A)) : own;
            var at = corner + glyphs[i].Place;
            if (isStill)
            {
                var foot = Vector2.Transform(at, place);
                var lowerLeft = new Vector2(MathF.Round(foot.X) + image.Offset.X, MathF.Round(foot.Y) - image.Offset.Y);
                QuadInWindow(image.Page, lowerLeft, new(image.Size.X, 0), new(0, -image.Size.Y), image.Corners, color32, 0);
            }
            else Quad(image.Page, at + image.Offset / scale, at + (image.Offset + image.Size) / scale, image.Corners, color32, 0);
        }
    }

    internal uint Pack(Color color)
    {
        var alpha = Math.Clamp(color.A * _alpha, 0, 1);
        var bytes = Vector4.Clamp(new Vector4(color.R, color.G, color.B, 1), Vector4.Zero, Vector4.One) * (alpha * 255) + new Vector4(0.5f);
        return (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
    }

    /// <summary>Corners are left, top, right, bottom on the page, in 0..1.</summary>
    internal void Quad(AtlasPage page, Vector2 min, Vector2 max, Vector4 corners, uint color, float grey)
    {
        if (color == 0) return;
        var place = Place;
        var lowerLeft = Vector2.Transform(min, place);
        var across = new Vector2(place.M11, place.M12) * (max.X - min.X);
        var up = new Vector2(place.M21, place.M22) * (max.Y - min.Y);
        QuadInWindow(page, lowerLeft, across, up, corners, color, grey);
    }

    internal void QuadInWindow(AtlasPage page, Vector2 lowerLeft, Vector2 across, Vector2 up, Vector4 corners, uint color, float grey)
    {
        var (lowerRight, upperLeft, upperRight) = (lowerLeft + across, lowerLeft + up, lowerLeft + across + up);
        var low = Vector2.Min(Vector2.Min(lowerLeft, upperRight), Vector2.Min(lowerRight, upperLeft));
        var high = Vector2.Max(Vector2.Max(lowerLeft, upperRight), Vector2.Max(lowerRight, upperLeft));
        var clip = _clips[_clip];
        if (high.X <= clip.Min.X || high.Y <= clip.Min.Y || low.X >= clip.Max.X || low.Y >= clip.Max.Y) return;

        // What lies inside its clip altogether needs none of its own and joins the others.
        var inside = low.X >= clip.Min.X && low.Y >= clip.Min.Y && high.X <= clip.Max.X && high.Y <= clip.Max.Y;
        var clipIndex = inside ? 0 : _clip;
        if (_runs.Count == 0 || _runs[^1].Page != page || _runs[^1].Clip != clipIndex) _runs.Add(new(page, clipIndex, _count / 4));

        if (_count + 4 > _vertices.Length) Array.Resize(ref _vertices, _vertices.Length * 2);
        var quad = _vertices.AsSpan(_count, 4);
        _count += 4;
        quad[0] = new() { Position = upperLeft, Color = color, Texture = new(corners.X, corners.Y), Grey = grey };
        quad[1] = new() { Position = upperRight, Color = color, Texture = new(corners.Z, corners.Y), Grey = grey };
        quad[2] = new() { Position = lowerLeft, Color = color, Texture = new(corners.X, corners.W), Grey = grey };
        quad[3] = new() { Position = lowerRight, Color = color, Texture = new(corners.Z, corners.W), Grey = grey };
    }
}
