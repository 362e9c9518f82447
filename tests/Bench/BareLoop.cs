/*
 * Writes the sprites and texts of a FullScene straight into an array of vertices, as a yardstick
 * for the engine's own frame. The constructor takes over places, colours and sources, already
 * scaled to the window, so later moves of the scene do not reach it. Draw starts again at vertex 0
 * and passes sprites first and then letters to Quad, which appends four vertices and moves the
 * shared count on.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>
/// The same picture by hand, as a program without any engine would draw it with a plain sprite batch: things in the right order,
/// each with a place, a turn, a colour and a piece of a page; texts letter by letter.
/// </summary>
sealed class BareLoop
{
    sealed record Thing(Vector2 Place, float Rotation, Vector2 Origin, float Scale, Color Color, PixelRect Source);

    sealed record Letter(PixelRect Source, float Advance);

    /// <summary>
    /// Turns pixels into texture coordinates on a page 2048 wide and high: pixel 512 becomes 0.25.
    /// </summary>
    const float Texel = 1 / 2048f;

    readonly Thing[] _things;
    readonly (string Text, Vector2 Place)[] _texts;
    readonly Dictionary<char, Letter> _letters = [];
    /// <summary>
    /// Room for 2048 quads. The scene's 600 sprites leave 1448 for letters; beyond that AsSpan
    /// throws.
    /// </summary>
    readonly Vertex[] _vertices = new Vertex[8192];
    int _count;

    public int Corners => _count;

    public BareLoop(FullScene scene, Vector2 window)
    {
        var scale = new Letterbox(window).Scale;
        _things =
        [
            .. scene.Views.Select(view => new Thing(
                view.Object.WorldPosition2 * scale,
                view.Object.Rotation * MathF.PI / 180,
                new(70, 70),
                scale / 2,
                view.Color,
                view.Sprite!.Source
            )),
        ];
        _texts = [.. scene.Labels.Select(label => (label.Text, label.Object.WorldPosition2 * scale))];
        // Spaces get no entry, which is how Draw recognises them. The source follows from the
        // character code: '0' is 48, so 48 % 40 * 40 puts it at x = 320.
        foreach (
            var letter in _texts.SelectMany(static text => text.Text).Where(static letter => letter != ' ').Distinct()
        )
            _letters[letter] = new(new(letter % 40 * 40, 0, 24, 30), 14);
    }

    public void Draw()
    {
        _count = 0;
        foreach (var thing in _things)
            Quad(thing.Place, thing.Rotation, thing.Origin, thing.Scale, thing.Color, thing.Source);
        foreach (var (text, place) in _texts)
        {
            var pen = place;
            foreach (var symbol in text)
            {
                // A symbol without an entry moves the pen by 6 and costs no quad.
                if (!_letters.TryGetValue(symbol, out var letter))
                {
                    pen.X += 6;
                    continue;
                }
                Quad(pen, 0, Vector2.Zero, 1, Color.White, letter.Source);
                pen.X += letter.Advance;
            }
        }
    }

    void Quad(Vector2 place, float rotation, Vector2 origin, float scale, Color color, PixelRect source)
    {
        // Unturned quads, among them all letters, skip the sine and cosine.
        var (sin, cos) = rotation == 0 ? (0, 1) : MathF.SinCos(rotation);
        var across = new Vector2(cos, sin) * (source.Width * scale);
        var down = new Vector2(-sin, cos) * (source.Height * scale);
        // The origin is in pixels of the source. With (70, 70) in a piece of 140 by 140, the
        // corner lies half of each side back from the place, so the quad turns about its middle.
        var corner = place - across * (origin.X / source.Width) - down * (origin.Y / source.Height);
        var (left, top, right, bottom) = (
            source.X * Texel,
            source.Y * Texel,
            (source.X + source.Width) * Texel,
            (source.Y + source.Height) * Texel
        );
        // Colour is multiplied by alpha before packing: red 1 at alpha 0.5 gives 127.5, which the
        // cast cuts to 127. Red ends up in the lowest byte, alpha in the highest.
        var bytes = new Vector4(color.R, color.G, color.B, 1) * (color.A * 255);
        var packed = (uint)bytes.X | (uint)bytes.Y << 8 | (uint)bytes.Z << 16 | (uint)bytes.W << 24;
        var quad = _vertices.AsSpan(_count, 4);
        _count += 4;
        quad[0] = new()
        {
            Position = corner,
            Color = packed,
            Texture = new(left, top),
        };
        quad[1] = new()
        {
            Position = corner + across,
            Color = packed,
            Texture = new(right, top),
        };
        quad[2] = new()
        {
            Position = corner + down,
            Color = packed,
            Texture = new(left, bottom),
        };
        quad[3] = new()
        {
            Position = corner + across + down,
            Color = packed,
            Texture = new(right, bottom),
        };
    }
}
