namespace Zemvora2;

/// <summary>A cell of a list, with a layout of its own. The same cell shows other rows as the list scrolls.</summary>
public abstract class KZMBaseTableViewCell : KzmUI
{
    /// <summary>The row that it shows.</summary>
    public int cellIndex { get; set; } = -1;
    public Rect rectTransfrom => Object.Rect!;
    public event Action<Hashtable>? OnClickEvent;

    /// <summary>Tells the list that the player chose something in this cell.</summary>
    public void DoClickEvent(Hashtable table) => OnClickEvent?.Invoke(table);

    protected override void OnCreate() => Initialze();

    protected virtual void Initialze() { }

    /// <summary>The list has new data.</summary>
    public virtual void OnReload() { }

    /// <summary>The cell leaves the screen and waits for another row.</summary>
    public virtual void OnRecycle() { }
}

public abstract class KZMVerticalTableViewCell : KZMBaseTableViewCell;

public abstract class KZMHorizontalTableViewCell : KZMBaseTableViewCell;
