namespace Engine;

/// <summary>
/// Something that shows. Order of drawing: camera, sorting layer, sorting order, depth (smaller is nearer), place in the tree.
/// What hangs below a <see cref="Canvas"/> has its camera, and its layer unless it names one; its own order counts from the canvas's.
/// </summary>
public abstract class Drawable : Behaviour, ITinted
{
    public Color Color { get; set; } = Color.White;
    public float Alpha
    {
        get => Color.A;
        set => Color = Color.WithAlpha(value);
    }
    public string SortingLayer
    {
        get => SortingLayers.Name(Layer);
        set => Layer = SortingLayers.Index(value);
    }
    public int SortingOrder
    {
        get;
        set => SceneObject.Set(ref field, value);
    }
    internal byte Layer
    {
        get;
        set => SceneObject.Set(ref field, value);
    }

    /// <summary>Paints itself, in the units of its own object. Called once for every picture of the window, so it changes nothing.</summary>
    protected internal abstract void Draw(Painter painter);
}
