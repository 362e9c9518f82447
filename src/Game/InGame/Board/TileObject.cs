namespace Zemvora2;

/// <summary>Whatever stands on a cell. Its kind and cell live in its record; without one both read -1 and can't be set.</summary>
public abstract class TileObject : Behaviour
{
    protected BaseData? data;

    public virtual Color Color { get; set; } = Color.White;

    /// <summary>False: locked, and out of play.</summary>
    public virtual bool IsActive { get; set; } = true;

    public BaseData? Data
    {
        get => data;
        set => data = value;
    }

    /// <summary>The kind, of the enumeration that the family uses.</summary>
    public int Type
    {
        get => data?.type ?? -1;
        set
        {
            if (data is null)
                OnSetWithoutData(nameof(Type));
            else
                data.type = value;
        }
    }

    public int Index
    {
        get => data?.index ?? -1;
        set
        {
            if (data is null)
                OnSetWithoutData(nameof(Index));
            else
                data.index = value;
        }
    }

    /// <summary>The name of its kind.</summary>
    public virtual string TypeString => "";

    public virtual void SetLock(bool isLocked) { }

    /// <summary>Shows the plain picture of its kind.</summary>
    public virtual void SetDefaultImage() { }

    /// <summary>The record was changed from outside.</summary>
    public virtual void OnUpdateData() { }

    public abstract void DrawItem();

    protected virtual void OnSetWithoutData(string property) { }

    /// <summary>Gives it a child that plays the figure of that name.</summary>
    protected DragonBonesAnimation AddFigure(string name) => DragonBonesAnimation.Create(name, Object);
}

/// <summary>Marks a scene object for whoever looks at the board while debugging.</summary>
public sealed class DEBUG_TileObject : Behaviour;
