using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>Tells where a picture differs from the one before it, so that only those places are drawn again.</summary>
public sealed class ChangedParts
{
    /// <summary>Each part is drawn by itself: many small ones would cost more than a few that hold a little too much.</summary>
    const int MostParts = 8;

    /// <summary>How far on the quad is looked for that follows after one has come or gone.</summary>
    const int LookAhead = 48;

    /// <summary>A piece of a page and where it shows. A page whose pixels have changed has another texture.</summary>
    readonly record struct Quad(AtlasPage Page, Texture2D? Texture, Clip Clip, Clip Seen);

    readonly List<Clip> _parts = [];
    List<Quad> _quads = [],
        _lastQuads = [];
    Vertex[] _lastVertices = [];
    Clip _window;

    /// <summary>In whole window pixels; none when the picture is the same.</summary>
    public ReadOnlySpan<Clip> Parts => CollectionsMarshal.AsSpan(_parts);

    /// <summary>More than half of the window has changed.</summary>
    internal bool AreMostOfAll
    {
        get
        {
            var area = 0f;
            foreach (var part in _parts)
                area += part.Area;
            return area > _window.Area / 2;
        }
    }

    /// <summary>Where each quad of the last picture shows.</summary>
    internal Clip SeenOf(int quad) => _quads[quad].Seen;

    /// <summary>All of the next picture counts as changed.</summary>
    public void Forget() => _window = default;

    /// <summary>Looks at a finished picture, and keeps it for the next time.</summary>
    public void Find(Painter painter, Vector2 window)
    {
        _parts.Clear();
        (_quads, _lastQuads) = (_lastQuads, _quads);
        ReadQuads(painter);
        if (_window.Max == window)
            Compare(painter.Vertices);
        else
            _parts.Add(_window = new(Vector2.Zero, window));
        if (_lastVertices.Length < painter.Vertices.Length)
            _lastVertices = new Vertex[painter.VertexArray.Length];
        painter.Vertices.CopyTo(_lastVertices);
    }

    void ReadQuads(Painter painter)
    {
        _quads.Clear();
        var vertices = painter.Vertices;
        var runs = painter.Runs;
        for (var i = 0; i < runs.Count; i++)
        {
            var end = i + 1 < runs.Count ? runs[i + 1].First : vertices.Length / 4;
            var (page, clip) = (runs[i].Page, painter.Clips[runs[i].Clip]);
            for (var quad = runs[i].First; quad < end; quad++)
                _quads.Add(new(page, page.Texture, clip, Seen(vertices.Slice(quad * 4, 4), clip)));
        }
    }

    static Clip Seen(ReadOnlySpan<Vertex> corners, Clip clip)
    {
        var (a, b, c, d) = (corners[0].Position, corners[1].Position, corners[2].Position, corners[3].Position);
        var low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d));
        var high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        return new(Floor(Vector2.Max(low, clip.Min)), -Floor(-Vector2.Min(high, clip.Max)));
    }

    static Vector2 Floor(Vector2 place) => new(MathF.Floor(place.X), MathF.Floor(place.Y));

    /// <summary>Goes through both pictures side by side. What stays keeps its order, so a place without a change looks the same.</summary>
    void Compare(ReadOnlySpan<Vertex> vertices)
    {
        var (now, last) = (0, 0);
        while (now < _quads.Count && last < _lastQuads.Count)
        {
            if (IsSame(vertices, now, last))
            {
                (now, last) = (now + 1, last + 1);
                continue;
            }
            var (come, gone) = Difference(vertices, now, last);
            for (; come > 0; come--)
                Add(_quads[now++].Seen);
            for (; gone > 0; gone--)
                Add(_lastQuads[last++].Seen);
        }
        while (now < _quads.Count)
            Add(_quads[now++].Seen);
        while (last < _lastQuads.Count)
            Add(_lastQuads[last++].Seen);
    }

    /// <summary>How many quads have come and gone here. When neither list goes on soon with the other's next, one has become another.</summary>
    (int Come, int Gone) Difference(ReadOnlySpan<Vertex> vertices, int now, int last)
    {
        if (now + 1 < _quads.Count && last + 1 < _lastQuads.Count && IsSame(vertices, now + 1, last + 1))
            return (1, 1);
        for (var step = 1; step <= LookAhead; step++)
        {
            if (now + step < _quads.Count && IsSame(vertices, now + step, last))
                return (step, 0);
            if (last + step < _lastQuads.Count && IsSame(vertices, now, last + step))
                return (0, step);
        }
        return (1, 1);
    }

    bool IsSame(ReadOnlySpan<Vertex> vertices, int now, int last)
    {
        var (quad, old) = (_quads[now], _lastQuads[last]);
        return quad.Page == old.Page
            && quad.Texture == old.Texture
            && quad.Clip == old.Clip
            && MemoryMarshal
                .AsBytes(vertices.Slice(now * 4, 4))
                .SequenceEqual(MemoryMarshal.AsBytes(_lastVertices.AsSpan(last * 4, 4)));
    }

    /// <summary>Joins places that touch, and beyond <see cref="MostParts"/> those that lie nearest.</summary>
    void Add(Clip part)
    {
        if (part.IsEmpty)
            return;
        for (var i = 0; i < _parts.Count; i++)
        {
            var joined = _parts[i].With(part);
            if (joined.Area > _parts[i].Area + part.Area)
                continue;
            if (joined == _parts[i])
                return;
            _parts.RemoveAt(i);
            (part, i) = (joined, -1);
        }
        _parts.Add(part);
        if (_parts.Count > MostParts)
            JoinNearest();
    }

    void JoinNearest()
    {
        var (best, waste) = ((0, 1), float.MaxValue);
        for (var a = 0; a < _parts.Count; a++)
        for (var b = a + 1; b < _parts.Count; b++)
        {
            var more = _parts[a].With(_parts[b]).Area - _parts[a].Area - _parts[b].Area;
            if (more < waste)
                (best, waste) = ((a, b), more);
        }
        var joined = _parts[best.Item1].With(_parts[best.Item2]);
        _parts.RemoveAt(best.Item2);
        _parts.RemoveAt(best.Item1);
        Add(joined);
    }
}
