using System.Numerics;

namespace Engine;

/// <summary>A picture that fills its rectangle; without one, a plain area of its colour.</summary>
[Control("Image", Prefix = "IMG", Key = "picture")]
[Word("tint", nameof(Color))]
public sealed class Image : Drawable
{
    [Word("picture")]
    public Sprite? Sprite { get; set; }

    /// <summary>Keeps the picture's proportions inside the rectangle.</summary>
    [Word("keepsAspect")]
    public bool KeepsAspect { get; set; }

    [Word("grey")]
    public bool IsGrey { get; set; }

    /// <summary>Stops touches from reaching what lies behind.</summary>
    [Word("takesTouches")]
    public bool TakesTouches { get; set; }

    /// <summary>A plain area covers what lies at the sides of the frame, too.</summary>
    [Word("coversSides")]
    public bool CoversSides { get; set; }

    /// <summary>Makes the rectangle as large as the picture.</summary>
    public void SetNativeSize()
    {
        if (Sprite is not null)
            Object.AddRect().Size = Sprite.Size;
    }

    protected internal override void Draw(Painter painter)
    {
        if (Object.Rect is not { } rect)
            return;
        var (min, max) = (rect.Min, rect.Max);
        if (Sprite is null)
        {
            if (CoversSides)
                painter.Band(Color);
            else
                painter.Box(min, max, Color);
            return;
        }
        if (KeepsAspect)
        {
            var room = max - min;
            var spare = room - Sprite.Size * MathF.Min(room.X / Sprite.Size.X, room.Y / Sprite.Size.Y);
            (min, max) = (min + spare / 2, max - spare / 2);
        }
        painter.Picture(Sprite, min, max, Color, IsGrey);
    }
}
