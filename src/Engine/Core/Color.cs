/*
 * Holds four float channels as a value, so each operation returns a new colour; nothing clamps,
 * and products, blends or constructor arguments may leave the range 0 to 1.
 */
namespace Engine;

/// <summary>A colour with straight alpha; fades need finer steps than bytes give.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1),
        Black = new(0, 0, 0),
        Clear = new(0, 0, 0, 0);

    /// <summary>Reads "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Parse(string hex)
    {
        var digits = hex.AsSpan().TrimStart('#');
        if (
            digits.Length is not (6 or 8)
            || !uint.TryParse(digits, System.Globalization.NumberStyles.HexNumber, null, out var value)
        )
            throw new FormatException($"'{hex}' is no colour; write #RRGGBB or #RRGGBBAA");
        // Puts an opaque alpha into the lowest byte, 0x112233 becoming 0x112233FF, so that both
        // forms unpack alike below.
        if (digits.Length == 6)
            value = value << 8 | 0xFF;
        return new(
            (value >> 24) / 255f,
            (value >> 16 & 0xFF) / 255f,
            (value >> 8 & 0xFF) / 255f,
            (value & 0xFF) / 255f
        );
    }

    public Color WithAlpha(float alpha) => this with { A = alpha };

    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);

    /// <summary>
    /// Alpha blends like the other channels. With t 0.25 a channel going from 0 to 1 gives 0.25; t
    /// beyond 0 to 1 runs past the ends.
    /// </summary>
    public static Color Lerp(Color a, Color b, float t) =>
        new(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
}
