using System.Numerics;

namespace Engine;

/// <summary>
/// The root of a layout. It fits its 640 × 1136 frame to what its camera shows, so that its nodes have places in the world.
/// A canvas below another one only gives its part a layer and an order of its own.
/// </summary>
[Control("Canvas")]
public sealed class Canvas : Behaviour
{
    Camera? _camera;
    byte _layer;
    bool _isRoot = true;

    /// <summary>None: over everything, at the size of the window's frame.</summary>
    public Camera? Camera
    {
        get => _camera is { IsAlive: true } ? _camera : null;
        set
        {
            if (_camera != value)
                SceneObject.Revision++;
            _camera = value;
            if (IsCreated)
                Fit();
        }
    }

    [Word("layer")]
    public string SortingLayer
    {
        get => SortingLayers.Name(_layer);
        set => SceneObject.Set(ref _layer, SortingLayers.Index(value));
    }

    [Word("order")]
    public int SortingOrder
    {
        get;
        set => SceneObject.Set(ref field, value);
    }
    internal byte Layer => _layer;
    internal bool IsRoot => _isRoot;

    /// <summary>From the pointer's place to the world that this canvas lies in.</summary>
    public Vector2 ToWorld(Vector2 frame) => Root.Camera is { } camera ? camera.ToWorld(frame) : frame;

    public Vector2 ToFrame(Vector2 world) => Root.Camera is { } camera ? camera.ToFrame(world) : world;

    Canvas Root => IsRoot ? this : Object.Parent!.GetInParents<Canvas>()!.Root;

    protected internal override void OnCreate() => Fit();

    protected internal override void OnLateFrame() => Fit();

    void Fit()
    {
        SceneObject.Set(ref _isRoot, Object.Parent?.GetInParents<Canvas>() is null);
        if (!_isRoot)
            return;
        var rect = Object.AddRect();
        rect.Pivot = new(0.5f);
        rect.Size = Camera.Frame;
        Object.WorldPosition2 = Camera?.Object.WorldPosition2 ?? Camera.Frame / 2;
        var above = Object.Parent?.WorldScale ?? Vector2.One;
        if (above.X != 0 && above.Y != 0)
            Object.Scale = new Vector2((Camera?.HalfHeight ?? Camera.Frame.Y / 2) * 2 / Camera.Frame.Y) / above;
    }
}

/// <summary>Fades and locks everything below it.</summary>
[Control("Fader", Prefix = "CG", Key = "alpha")]
public sealed class CanvasGroup : Behaviour
{
    [Word("alpha")]
    public float Alpha
    {
        get;
        set => SceneObject.Set(ref field, value);
    } = 1;

    /// <summary>False: buttons below don't react, and touches stop here.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>False: touches pass through to what lies behind.</summary>
    public bool BlocksTouches { get; set; } = true;
}

/// <summary>Everything below shows only inside this object's rectangle.</summary>
public sealed class Mask : Behaviour;
