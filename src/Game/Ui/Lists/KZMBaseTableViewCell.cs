namespace Zemvora2;

/// <summary>A cell of a list, with a layout of its own. The same cell shows other rows as the list scrolls.</summary>
public abstract class KZMBaseTableViewCell : KzmUI
{
    /// <summary>The row that it shows.</summary>
    public int cellIndex { get; set; } = -1;
    public Rect rectTransfrom => Object.Rect!;
    public float width => rectTransfrom.Width * Object.Scale.X;
    public float height => rectTransfrom.Height * Object.Scale.Y;
    public event Action<Hashtable>? OnClickEvent;

    /// <summary>Tells the list that the player chose something in this cell.</summary>
    public void DoClickEvent(Hashtable table) => OnClickEvent?.Invoke(table);

    protected override void OnCreate()
    {
        ResetAnchor();
        Initialze();
    }

    /// <summary>Makes the cell hold on to the front edge of its list.</summary>
    public virtual void ResetAnchor() { }

    protected void HoldOnTo(Vector2 anchor)
    {
        var size = rectTransfrom.Size;
        rectTransfrom.AnchorMin = rectTransfrom.AnchorMax = anchor;
        rectTransfrom.Pivot = new(0.5f);
        rectTransfrom.Size = size;
    }

    protected virtual void Initialze() { }

    /// <summary>The list has new data.</summary>
    public virtual void OnReload() { }

    /// <summary>The cell leaves the screen and waits for another row.</summary>
    public virtual void OnRecycle() { }
}

public abstract class KZMVerticalTableViewCell : KZMBaseTableViewCell
{
    public override void ResetAnchor() => HoldOnTo(new(0.5f, 1));
}

public abstract class KZMHorizontalTableViewCell : KZMBaseTableViewCell
{
    public override void ResetAnchor() => HoldOnTo(new(0, 0.5f));
}
