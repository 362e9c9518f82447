using System.Numerics;

namespace Engine;

/// <summary>Puts a node where its layout says: "at" a side or corner of its parent, or where the row or column around it has room.</summary>
static class LayoutPlace
{
    /// <summary>own: the layout of a view that the node uses; it says the size where the node doesn't.</summary>
    public static void Apply(SceneObject item, LayoutNode node, LayoutNode? own = null)
    {
        var rect = item.Rect!;
        var isAside = node["aside"] is "yes" or "true";
        var flows = !isAside && item.Parent?.Get<Flow>() is not null;
        var at = LayoutText.Place(node["at"] ?? "");
        rect.AnchorMin = rect.AnchorMax = at;
        rect.Pivot = node["pivot"] is { } pivot ? LayoutText.Place(pivot) : at;
        var margin = LayoutText.Edges(node["margin"] ?? "0");
        var picture = item.Get<Image>()?.Sprite?.Size ?? Vector2.Zero;
        var width = Measure(Width(node) ?? Width(own), item, flows, picture.X, out var wide);
        var height = Measure(Height(node) ?? Height(own), item, flows, picture.Y, out var high);
        rect.SizeDelta = new(wide, high);
        rect.Anchored = new(Number(node, "x"), Number(node, "y"));
        if (!flows)
        {
            if (width == Sizing.Fill)
            {
                Stretch(rect, Vector2.UnitX, margin);
                width = Sizing.Own;
            }
            if (height == Sizing.Fill)
            {
                Stretch(rect, Vector2.UnitY, margin);
                height = Sizing.Own;
            }
        }
        if (width != Sizing.Own || height != Sizing.Own || isAside || (flows && margin != Vector4.Zero))
        {
            var fit = item.Get<Fit>() ?? item.Add<Fit>();
            (fit.Width, fit.Height, fit.Margin, fit.IsAside) = (width, height, margin, isAside);
        }
        if (node["scale"] is { } scale)
            item.Scale = LayoutText.Pair(scale);
        item.Rotation = Number(node, "turn");
        item.Depth = Number(node, "depth");
    }

    static string? Width(LayoutNode? node) => node?["width"] ?? node?["size"]?.Split(' ')[0];

    static string? Height(LayoutNode? node) => node?["height"] ?? node?["size"]?.Split(' ')[^1];

    static float Number(LayoutNode node, string word) => node[word] is { } text ? LayoutText.Number(text) : 0;

    /// <summary>What isn't said follows from the content: the space of a row or a text, a picture's size. A figure stands on a point, a plain group fills its parent.</summary>
    static Sizing Measure(string? text, SceneObject item, bool flows, float picture, out float size)
    {
        size = picture;
        if (text == "fill")
            return Sizing.Fill;
        if (text is not null and not "fit")
        {
            size = LayoutText.Number(text);
            return Sizing.Own;
        }
        if (item.Get<Flow>() is not null)
            return Sizing.Content;
        if (picture > 0)
            return Sizing.Own;
        if (item.Get<Label>() is not null)
            return Sizing.Content;
        return flows || item.Behaviours.Any(static behaviour => behaviour is ITinted and not Image)
            ? Sizing.Own
            : Sizing.Fill;
    }

    /// <summary>Holds on to both sides of the parent along one axis.</summary>
    static void Stretch(Rect rect, Vector2 axis, Vector4 margin)
    {
        rect.AnchorMin *= Vector2.One - axis;
        rect.AnchorMax = rect.AnchorMax * (Vector2.One - axis) + axis;
        var delta = new Vector2(-margin.X - margin.Z, -margin.Y - margin.W);
        rect.SizeDelta = rect.SizeDelta * (Vector2.One - axis) + delta * axis;
        rect.Anchored += (new Vector2(margin.X, margin.W) + delta * rect.Pivot) * axis;
    }
}
