namespace Engine;

/// <summary>
/// Something that shows. Order of drawing: camera, sorting layer, sorting order, depth (smaller is nearer), place in the tree.
/// What hangs below a <see cref="Canvas"/> takes its camera, layer and order from there.
/// </summary>
public abstract class Drawable : Behaviour, ITinted
{
    public Color Color { get; set; } = Color.White;
    public float Alpha { get => Color.A; set => Color = Color.WithAlpha(value); }
    public string SortingLayer { get; set; } = "Default";
    public int SortingOrder { get; set; }
}
