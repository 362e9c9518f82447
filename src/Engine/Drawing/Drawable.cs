namespace Engine;

/// <summary>
/// Something that shows. Order of drawing: camera, sorting layer, sorting order, depth (smaller is nearer), place in the tree.
/// What hangs below a <see cref="Canvas"/> has its camera, and its layer unless it names one; its own order counts from the canvas's.
/// </summary>
public abstract class Drawable : Behaviour, ITinted
{
    byte _layer;
    int _order;

    public Color Color { get; set; } = Color.White;
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }
    public string SortingLayer { get => SortingLayers.Name(_layer); set => Layer = SortingLayers.Index(value); }
    public int SortingOrder { get => _order; set => SceneObject.Set(ref _order, value); }
    internal byte Layer { get => _layer; set => SceneObject.Set(ref _layer, value); }

    /// <summary>Paints itself, in the units of its own object. Called once for every picture of the window, so it changes nothing.</summary>
    protected internal abstract void Draw(Painter painter);
}
