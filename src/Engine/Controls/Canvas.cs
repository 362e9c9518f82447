namespace Engine;

/// <summary>The root of a layout. It fits its 640 × 1136 frame to what its camera shows, so that its nodes have places in the world.</summary>
public sealed class Canvas : Behaviour
{
    /// <summary>None: over everything, at the size of the window's frame.</summary>
    public Camera? Camera { get; set; }
    public string SortingLayer { get; set; } = "Default";
    public int SortingOrder { get; set; }
}

/// <summary>Fades and locks everything below it.</summary>
public sealed class CanvasGroup : Behaviour
{
    public float Alpha { get; set; } = 1;
    /// <summary>False: buttons below don't react, and touches stop here.</summary>
    public bool IsInteractable { get; set; } = true;
    /// <summary>False: touches pass through to what lies behind.</summary>
    public bool BlocksTouches { get; set; } = true;
}
