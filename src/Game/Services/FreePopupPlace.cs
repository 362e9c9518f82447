namespace Zemvora2;

/// <summary>Where a popup stands that belongs to no stack. What is left out stays as its layout has it.</summary>
public abstract class FreePopupPlace
{
    public Vector2 AnchoredPosition { get; set; }

    /// <summary>Kept as the object's tag: the engine's objects have no layers.</summary>
    public string LayerName { get; set; } = "";
    public string SortingLayerName { get; set; } = "";
    public int? SortingOrder { get; set; }

    /// <summary>None when the layout can't be made: the title waits for these popups, and must go on without them.</summary>
    internal static Behaviour? TryCreate(Type layout)
    {
        try
        {
            return Layout.Create(layout);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The layout {layout.Name} can't be made");
            return null;
        }
    }

    internal void Apply(Canvas canvas, Camera? camera, SceneObject contents)
    {
        contents.Position2 = AnchoredPosition;
        if (camera is not null)
            canvas.Camera = camera;
        if (!LayerName.IsNullOrEmpty())
            canvas.Object.Tag = LayerName;
        if (!SortingLayerName.IsNullOrEmpty())
            canvas.SortingLayer = SortingLayerName;
        if (SortingOrder is { } order)
            canvas.SortingOrder = order;
    }
}
