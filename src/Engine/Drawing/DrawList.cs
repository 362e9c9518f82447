using System.Numerics;

namespace Engine;

/// <summary>
/// What one picture of the window consists of: everything that shows is gathered from the scene, put in order and painted
/// into vertices. It changes nothing in the scene and needs no window, so that it can be measured and tested.
/// </summary>
public sealed class DrawList
{
    /// <summary>What a thing has from those above it.</summary>
    record struct Surroundings(int View, int Camera, byte Layer, int Order, float Depth, float Alpha, int Clip);

    readonly record struct Item(Behaviour What, int View, float Alpha, int Clip);

    readonly List<Item> _items = [];
    readonly List<Matrix3x2> _views = [];
    readonly StableOrder _order = new();
    Matrix3x2 _fromFrame;

    public Painter Painter { get; } = new();
    /// <summary>Names of what was drawn, from the back to the front.</summary>
    public IEnumerable<string> Names => _order.Indices.ToArray().Select(index => _items[index].What.Name);

    public void Make(Vector2 window)
    {
        var box = new Letterbox(window);
        _fromFrame = box.FromFrame;
        _items.Clear();
        _views.Clear();
        _order.Clear();
        Painter.Begin(box);

        var main = Camera.Main is { IsAlive: true } camera ? camera : null;
        var start = new Surroundings(AddView(main), main?.Order ?? 0, 0, 0, 0, 1, 0);
        foreach (var scene in (ReadOnlySpan<Scene>)[SceneManager.Kept, SceneManager.Current])
            for (var i = 0; i < scene.Roots.Count; i++) Gather(scene.Roots[i], start);

        foreach (var index in _order.Sort())
        {
            var item = _items[index];
            if (item.What is Drawable drawable)
            {
                Painter.Enter(drawable.Object.World * _views[item.View], item.Alpha, item.Clip);
                drawable.Draw(Painter);
            }
            else if (item.What is Camera { Background: { } color })
            {
                Painter.Enter(_fromFrame, 1, 0);
                Painter.Box(Vector2.Zero, Camera.Frame, color);
            }
        }
    }

    int AddView(Camera? camera)
    {
        _views.Add(camera is null ? _fromFrame : camera.View * _fromFrame);
        return _views.Count - 1;
    }

    void Gather(SceneObject item, Surroundings around)
    {
        if (!item.IsActive || item.IsDestroyed) return;
        around.Depth += item.Depth;
        foreach (var behaviour in item.BehaviourList)
        {
            if (!behaviour.IsActiveAndEnabled) continue;
            switch (behaviour)
            {
                case Drawable drawable:
                    if (drawable.Color.A * around.Alpha > 0)
                        Add(drawable, around with { Layer = drawable.Layer == 0 ? around.Layer : drawable.Layer, Order = around.Order + drawable.SortingOrder });
                    break;
                case CanvasGroup group:
                    around.Alpha *= group.Alpha;
                    if (around.Alpha <= 0) return;
                    break;
                case Mask when item.Rect is { } rect:
                    around.Clip = Painter.AddClip(around.Clip, item.World * _views[around.View], rect.Min, rect.Max);
                    break;
                case Canvas canvas:
                    if (canvas.IsRoot)
                    {
                        around.View = AddView(canvas.Camera);
                        around.Camera = canvas.Camera?.Order ?? int.MaxValue;
                    }
                    (around.Layer, around.Order) = (canvas.Layer, canvas.SortingOrder);
                    break;
                case Camera { Background: not null } camera:
                    Add(camera, new(0, camera.Order, 0, int.MinValue, float.MaxValue, 1, 0));
                    break;
            }
        }
        foreach (var child in item.ChildList) Gather(child, around);
    }

    void Add(Behaviour what, in Surroundings around)
    {
        _order.Add(KeyOf(around.Camera, around.Layer, around.Order, around.Depth));
        _items.Add(new(what, around.View, around.Alpha, around.Clip));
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
