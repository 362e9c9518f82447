using System.Numerics;

namespace Engine;

public enum Sizing
{
    /// <summary>Stays as it is set.</summary>
    Own,

    /// <summary>As much as the content needs.</summary>
    Content,

    /// <summary>All the room there is.</summary>
    Fill,
}

/// <summary>A node whose size follows its content or its surroundings, or that wants a margin.</summary>
public sealed class Fit : Behaviour
{
    public Sizing Width { get; set; }
    public Sizing Height { get; set; }

    /// <summary>Left, top, right, bottom.</summary>
    public Vector4 Margin { get; set; }

    /// <summary>It takes no part in the row or column in which it stands.</summary>
    public bool IsAside { get; set; }

    protected internal override void OnLateFrame() => Apply();

    /// <summary>Sizes the node, unless a flow does so.</summary>
    public void Apply()
    {
        if (!IsAside && Object.Parent?.Get<Flow>() is not null)
            return;
        var size = Wanted(fills: Object.Rect!.Size);
        if (size != Object.Rect.Size)
            Object.Rect.Size = size;
    }

    /// <summary>The size without margins; a side that fills gets what is given.</summary>
    public Vector2 Wanted(Vector2 fills)
    {
        var size = Object.Rect!.Size;
        var content =
            Width == Sizing.Content || Height == Sizing.Content
                ? Content(
                    Width switch
                    {
                        Sizing.Own => size.X,
                        Sizing.Fill => fills.X,
                        _ => 0,
                    }
                )
                : default;
        return new(Choose(Width, size.X, content.X, fills.X), Choose(Height, size.Y, content.Y, fills.Y));
    }

    static float Choose(Sizing sizing, float own, float content, float fill) =>
        sizing switch
        {
            Sizing.Content => content,
            Sizing.Fill => fill,
            _ => own,
        };

    Vector2 Content(float width)
    {
        if (Object.Get<Flow>() is { } flow)
            return flow.ContentSize;
        if (Object.Get<Label>() is { } label)
            return width > 0 && label.Wraps ? new(width, label.HeightAt(width)) : label.PreferredSize;
        return Object.Rect!.Size;
    }
}
