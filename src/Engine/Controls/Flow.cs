using System.Numerics;

namespace Engine;

public enum FlowKind
{
    Row,
    Column,
    Grid,
}

public enum Side
{
    Start,
    Center,
    End,
    Spread,
}

/// <summary>
/// Puts what hangs below it in a row, a column or a grid. It looks again whenever a size, a text or an active flag changed,
/// and otherwise leaves its children alone, so that they can be moved.
/// </summary>
[Control("Flow", Prefix = "HLG VLG", Key = "flow")]
public sealed class Flow : Behaviour
{
    int _seen;

    [Word("flow")]
    public FlowKind Kind { get; set; }

    [Word("gap")]
    public Vector2 Gap { get; set; }

    /// <summary>Left, top, right, bottom.</summary>
    [Word("padding")]
    public Vector4 Padding { get; set; }

    /// <summary>Where the children gather in the direction of the flow; spread shares the room out between them.</summary>
    [Word("along")]
    public Side Along { get; set; } = Side.Center;

    [Word("across")]
    public Side Across { get; set; } = Side.Center;

    /// <summary>How many stand side by side in a grid.</summary>
    [Word("columns")]
    public int Columns { get; set; } = 1;

    bool IsColumn => Kind == FlowKind.Column;
    Vector2 PaddingSize => new(Padding.X + Padding.Z, Padding.Y + Padding.W);

    protected internal override void OnLateFrame() => Arrange(always: false);

    /// <summary>The size that its children need.</summary>
    public Vector2 ContentSize
    {
        get
        {
            var size = Kind == FlowKind.Grid ? GridSize(Cell(), Count()) : LineSize();
            return size + PaddingSize;
        }
    }

    /// <summary>Puts everything in its place now.</summary>
    public void Arrange() => Arrange(always: true);

    void Arrange(bool always)
    {
        if (Object.Rect is not { } rect)
            return;
        Object.Get<Fit>()?.Apply(); // its own size comes first
        var seen = new HashCode();
        seen.Add(rect.Size);
        seen.Add(Gap);
        foreach (var child in Object.ChildList)
        {
            if (!Flows(child))
                continue;
            seen.Add(child);
            seen.Add(Space(child));
        }
        var now = seen.ToHashCode();
        if (now == _seen && !always)
            return;
        _seen = now;
        var room = rect.Size - PaddingSize;
        var corner = new Vector2(rect.Min.X + Padding.X, rect.Max.Y - Padding.Y);
        if (Kind == FlowKind.Grid)
            ArrangeGrid(corner, room);
        else
            ArrangeLine(corner, room);
    }

    static bool Flows(SceneObject child) =>
        child is { ActiveSelf: true, IsDestroyed: false, Rect: not null } && child.Get<Fit>() is not { IsAside: true };

    /// <summary>What a child takes up, its margins included. One that fills the way of the flow counts as nothing; across it fills the flow, so that its text wraps there.</summary>
    Vector2 Space(SceneObject child)
    {
        if (child.Get<Fit>() is not { } fit)
            return child.Rect!.Size;
        var margin = new Vector2(fit.Margin.X + fit.Margin.Z, fit.Margin.Y + fit.Margin.W);
        var across =
            IsColumn ? Vector2.UnitX
            : Kind == FlowKind.Row ? Vector2.UnitY
            : Vector2.Zero;
        return fit.Wanted(Vector2.Max(Vector2.Zero, (Object.Rect!.Size - PaddingSize - margin) * across)) + margin;
    }

    // --- rows and columns --------------------------------------------------

    bool FillsAlong(Fit? fit) => (IsColumn ? fit?.Height : fit?.Width) == Sizing.Fill;

    Vector2 LineSize()
    {
        var (length, width, count) = (0f, 0f, 0);
        foreach (var child in Object.ChildList)
        {
            if (!Flows(child))
                continue;
            var space = Turn(Space(child));
            length += space.X + (count++ > 0 ? Gap.X : 0);
            width = Math.Max(width, space.Y);
        }
        return Turn(new(length, width));
    }

    /// <summary>Swaps the axes of a column, so that X always is the way of the flow.</summary>
    Vector2 Turn(Vector2 size) => IsColumn ? new(size.Y, size.X) : size;

    void ArrangeLine(Vector2 corner, Vector2 room)
    {
        room = Turn(room);
        var (fillers, count) = (0, 0);
        foreach (var child in Object.ChildList)
        {
            if (!Flows(child))
                continue;
            count++;
            if (FillsAlong(child.Get<Fit>()))
                fillers++;
        }
        if (count == 0)
            return;
        var rest = room.X - Turn(LineSize()).X;
        var share = fillers > 0 ? Math.Max(0, rest / fillers) : 0;
        if (fillers > 0)
            rest = 0;
        var gap = Gap.X + (Along == Side.Spread && count > 1 ? rest / (count - 1) : 0);
        var at = Along switch
        {
            Side.Center => rest / 2,
            Side.End => rest,
            Side.Spread when count == 1 => rest / 2,
            _ => 0,
        };
        foreach (var child in Object.ChildList)
        {
            if (!Flows(child))
                continue;
            var fit = child.Get<Fit>();
            var space = Turn(Space(child));
            if (FillsAlong(fit))
                space.X += share;
            if ((IsColumn ? fit?.Width : fit?.Height) == Sizing.Fill)
                space.Y = room.Y;
            var off = Across switch
            {
                Side.Start => 0,
                Side.End => room.Y - space.Y,
                _ => (room.Y - space.Y) / 2,
            };
            Put(child, fit, corner + (IsColumn ? new Vector2(off, -at) : new Vector2(at, -off)), Turn(space));
            at += space.X + gap;
        }
    }

    // --- grids ---------------------------------------------------------------

    int Count()
    {
        var count = 0;
        foreach (var child in Object.ChildList)
            if (Flows(child))
                count++;
        return count;
    }

    Vector2 Cell()
    {
        var cell = Vector2.Zero;
        foreach (var child in Object.ChildList)
            if (Flows(child))
                cell = Vector2.Max(cell, Space(child));
        return cell;
    }

    Vector2 GridSize(Vector2 cell, int count)
    {
        var columns = Math.Min(count, Math.Max(1, Columns));
        var rows = columns == 0 ? 0 : (count + columns - 1) / columns;
        return new(
            columns * (cell.X + Gap.X) - (columns > 0 ? Gap.X : 0),
            rows * (cell.Y + Gap.Y) - (rows > 0 ? Gap.Y : 0)
        );
    }

    void ArrangeGrid(Vector2 corner, Vector2 room)
    {
        var (cell, count, i) = (Cell(), Count(), 0);
        var columns = Math.Max(1, Columns);
        foreach (var child in Object.ChildList)
        {
            if (!Flows(child))
                continue;
            // The last line may be shorter; it gathers like the others.
            var inLine = Math.Min(columns, count - i / columns * columns);
            var rest = room.X - GridSize(cell, inLine).X;
            var left = Along switch
            {
                Side.Start => 0,
                Side.End => rest,
                _ => rest / 2,
            };
            Put(
                child,
                child.Get<Fit>(),
                corner + new Vector2(left + i % columns * (cell.X + Gap.X), -(i / columns) * (cell.Y + Gap.Y)),
                cell
            );
            i++;
        }
    }

    /// <summary>Gives a child its space, the corner being the upper left one.</summary>
    static void Put(SceneObject child, Fit? fit, Vector2 corner, Vector2 space)
    {
        var rect = child.Rect!;
        var margin = fit?.Margin ?? Vector4.Zero;
        var inner = space - new Vector2(margin.X + margin.Z, margin.Y + margin.W);
        if (fit is not null)
            rect.Size = fit.Wanted(fills: inner);
        var middle = corner + new Vector2(margin.X + inner.X / 2, -margin.Y - inner.Y / 2);
        child.Position2 = middle + (rect.Pivot - new Vector2(0.5f)) * rect.Size;
    }
}
