using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// What one picture of the window consists of: everything that shows is gathered from the scene, put in order and painted
/// into vertices. It changes nothing in the scene and needs no window, so that it can be measured and tested.
/// What is gathered holds until something comes, goes or changes its order; mere movement only paints anew.
/// </summary>
public sealed class DrawList
{
    /// <summary>What a thing has from those above it. View and clip are numbers of cameras and masks.</summary>
    record struct Surroundings(int View, int Camera, byte Layer, int Order, float Depth, float Alpha, int Clip);

    readonly record struct Item(Drawable What, int View, float Alpha, int Clip);

    readonly List<Item> _gathered = [],
        _items = [];
    readonly List<Camera?> _cameras = [];
    readonly List<(SceneObject Object, int View, int Outer)> _masks = [];
    readonly List<View> _views = [];
    readonly StableOrder _order = new();
    int _revision = -1;

    public Painter Painter { get; } = new();

    /// <summary>One camera alone looks, in place of the main one and of all others.</summary>
    public Camera? Through { get; init; }
    Camera? WorldCamera => Through ?? Camera.Main;

    /// <summary>Number of vertices, four for each quad.</summary>
    public int Corners => Painter.Vertices.Length;

    /// <summary>Names of what was drawn, from the back to the front.</summary>
    public IEnumerable<string> Names =>
        _items.Where(static item => item.What.Color.A > 0).Select(static item => item.What.Name);

    public void Make(Vector2 window)
    {
        if (_revision != SceneObject.Revision)
            Gather();
        _revision = SceneObject.Revision;

        var box = new Letterbox(window);
        var fromFrame = box.FromFrame;
        _views.Clear();
        foreach (var camera in _cameras)
        {
            var view = camera is null ? fromFrame : camera.View * fromFrame;
            _views.Add(new(new(view.M11, view.M22), view.Z));
        }
        Painter.Begin(box);
        foreach (var (mask, view, outer) in _masks)
            Painter.AddClip(outer, mask.World, _views[view], mask.Rect!.Min, mask.Rect.Max);

        if (WorldCamera?.Background is { } background)
        {
            Painter.Enter(Matrix3x2.Identity, new(new(fromFrame.M11, fromFrame.M22), fromFrame.Z), 1, 0);
            Painter.Box(Vector2.Zero, Camera.Frame, background);
        }
        for (var at = 0; at < _items.Count; at++)
        {
            try
            {
                Paint(ref at);
            }
            catch (Exception error)
            {
                // It would fail again in every picture.
                Log.Exception(error, $"{_items[at].What.Name} can't be drawn and is switched off");
                _items[at].What.IsEnabled = false;
            }
        }
    }

    /// <summary>Draws the things from this place on, and stops there when one fails.</summary>
    void Paint(ref int at)
    {
        var items = CollectionsMarshal.AsSpan(_items);
        var views = CollectionsMarshal.AsSpan(_views);
        for (; at < items.Length; at++)
        {
            ref readonly var item = ref items[at];
            if (item.What.Color.A <= 0)
                continue;
            Painter.Enter(item.What.Object.World, views[item.View], item.Alpha, item.Clip);
            item.What.Draw(Painter);
        }
    }

    void Gather()
    {
        _gathered.Clear();
        _items.Clear();
        _cameras.Clear();
        _masks.Clear();
        _order.Clear();
        _cameras.Add(WorldCamera);
        var start = new Surroundings(0, WorldCamera?.Order ?? 0, 0, 0, 0, 1, 0);
        foreach (var scene in (ReadOnlySpan<Scene>)[SceneManager.Kept, SceneManager.Current])
            for (var i = 0; i < scene.Roots.Count; i++)
                Gather(scene.Roots[i], start);
        foreach (var index in _order.Sort())
            _items.Add(_gathered[index]);
    }

    void Gather(SceneObject item, Surroundings around)
    {
        if (!item.IsActive || item.IsDestroyed)
            return;
        around.Depth += item.Depth;
        if (item.Get<Canvas>() is { IsActiveAndEnabled: true } canvas)
        {
            if (canvas.IsRoot)
            {
                if (Through is not null && canvas.Camera != Through)
                    return;
                _cameras.Add(canvas.Camera);
                (around.View, around.Camera) = (_cameras.Count - 1, canvas.Camera?.Order ?? int.MaxValue);
            }
            (around.Layer, around.Order) = (canvas.Layer, canvas.SortingOrder);
        }
        if (item.Get<CanvasGroup>() is { IsActiveAndEnabled: true } group)
            around.Alpha *= group.Alpha;
        if (around.Alpha <= 0)
            return;
        foreach (var behaviour in item.BehaviourList)
            if (behaviour is Drawable { IsActiveAndEnabled: true } drawable)
                Add(
                    drawable,
                    around with
                    {
                        Layer = drawable.Layer == 0 ? around.Layer : drawable.Layer,
                        Order = around.Order + drawable.SortingOrder,
                    }
                );
        if (item.Rect is not null && item.Get<Mask>() is { IsActiveAndEnabled: true })
        {
            _masks.Add((item, around.View, around.Clip));
            around.Clip = _masks.Count;
        }
        foreach (var child in item.ChildList)
            Gather(child, around);
    }

    void Add(Drawable what, in Surroundings around)
    {
        _order.Add(KeyOf(around.Camera, around.Layer, around.Order, around.Depth));
        _gathered.Add(new(what, around.View, around.Alpha, around.Clip));
    }

    /// <summary>One number that puts things in order: camera, layer, order, then depth, the farthest first.</summary>
    internal static ulong KeyOf(int camera, byte layer, int order, float depth)
    {
        var bits = depth == 0 ? 0 : BitConverter.SingleToUInt32Bits(depth);
        var farthestFirst = bits < 0x8000_0000 ? 0x7FFF_FFFF - bits : bits;
        return (ulong)(Math.Clamp(camera, -64, 63) + 64) << 57
            | (ulong)layer << 52
            | (ulong)(Math.Clamp(order, -(1 << 19), (1 << 19) - 1) + (1 << 19)) << 32
            | farthestFirst;
    }
}
