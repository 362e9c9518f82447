using System.Numerics;

namespace Engine;

/// <summary>One white pixel, for areas of one colour.</summary>
sealed class WhitePage() : AtlasPage("white", 1, 1, static () => [])
{
    public static readonly WhitePage Instance = new();
    public static readonly Vector4 Corners = new(0.5f);

    internal override void Fill(PagePixels pixels, byte[]? small) => pixels.Whole.Fill(255);
}
