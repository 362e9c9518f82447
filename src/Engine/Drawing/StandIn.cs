using System.Numerics;

namespace Engine;

/// <summary>What shows in place of a picture that the content lacks: a frame with its name, so that anyone can tell what to draw.</summary>
static class StandIn
{
    static readonly Dictionary<Sprite, (string Text, TextLayout Layout)> _names = [];

    public static void Draw(Painter painter, Sprite sprite, Vector2 min, Vector2 max, Color color)
    {
        (min, max) = (Vector2.Min(min, max), Vector2.Max(min, max));
        if (!_names.TryGetValue(sprite, out var name))
            _names[sprite] = name = (sprite.Name.Replace('_', ' '), new TextLayout());
        var edge = Vector2.Min(new(2), (max - min) / 4);
        painter.Box(min, max, new Color(0.55f, 0.35f, 0.75f, 0.8f * color.A));
        painter.Box(min + edge, max - edge, new Color(0.97f, 0.93f, 1, 0.8f * color.A));
        name.Layout.Update(name.Text, new TextStyle(12) { Shrinks = true }, max - min - edge * 2);
        painter.Text(name.Layout, min + edge, new Color(0.35f, 0.15f, 0.55f, color.A));
    }
}
