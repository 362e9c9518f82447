using System.Numerics;

namespace Engine;

/// <summary>A picture: a piece of an atlas page. Without a window it has a size and nothing to draw.</summary>
public sealed class Sprite
{
    readonly AtlasPage? _page;
    readonly PixelRect _source;

    public required string Name { get; init; }

    /// <summary>In design units, whatever the resolution it is kept at.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>0..1 from the lower left corner.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f);

    /// <summary>Left, top, right, bottom parts that keep their size when the picture is stretched; all 0 for a plain one.</summary>
    public Vector4 Slice { get; init; }
    public bool IsSliced => Slice != Vector4.Zero;

    /// <summary>Where its pixels are; none for a stand-in, which shows its name.</summary>
    public AtlasPage? Page
    {
        get => _page;
        init
        {
            _page = value;
            Locate();
        }
    }

    /// <summary>Its pixels on the page, counted from the upper left.</summary>
    public PixelRect Source
    {
        get => _source;
        init
        {
            _source = value;
            Locate();
        }
    }

    /// <summary>The part of the picture that <see cref="Source"/> fills, empty edges being cut off: left, bottom, right, top in 0..1. All of it for a sliced one.</summary>
    public Vector4 Filled { get; init; } = new(0, 0, 1, 1);

    /// <summary>The same picture under another name.</summary>
    public Sprite Named(string name) =>
        new()
        {
            Name = name,
            Size = Size,
            Pivot = Pivot,
            Slice = Slice,
            Page = Page,
            Source = Source,
            Filled = Filled,
        };

    /// <summary>Left, top, right, bottom of <see cref="Source"/> in parts of its page.</summary>
    internal Vector4 Corners { get; private set; }

    void Locate()
    {
        if (_page is not null)
            Corners =
                new Vector4(_source.X, _source.Y, _source.X + _source.Width, _source.Y + _source.Height)
                / new Vector4(_page.Width, _page.Height, _page.Width, _page.Height);
    }

    public override string ToString() => Name;
}

public readonly record struct PixelRect(int X, int Y, int Width, int Height);
