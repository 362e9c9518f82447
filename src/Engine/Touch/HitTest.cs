using System.Numerics;

namespace Engine;

/// <summary>What lies under a point of the frame, from the front to the back, in the order in which it is drawn.</summary>
public static class HitTest
{
    /// <summary>Place: the point in the space of the world that the object lies in. IsLocked: something above it takes its touches away.</summary>
    public readonly record struct Hit(SceneObject Object, Vector2 World, bool IsLocked);

    record struct Surroundings(Vector2 World, int Camera, byte Layer, int Order, float Depth, bool IsLocked);

    static readonly List<(ulong Key, Hit Hit)> _found = [];

    /// <summary>Everything there that takes touches or stops them.</summary>
    public static List<Hit> At(Vector2 frame)
    {
        _found.Clear();
        var main = Camera.Main is { IsAlive: true } camera ? camera : null;
        var start = new Surroundings(main?.ToWorld(frame) ?? frame, main?.Order ?? 0, 0, 0, 0, false);
        foreach (var root in SceneManager.AllRoots())
            Gather(root, start, frame);
        // What comes later in the tree lies in front of its equals.
        return
        [
            .. _found
                .Select(static (found, index) => (found, index))
                .OrderByDescending(static item => item.found.Key)
                .ThenByDescending(static item => item.index)
                .Select(static item => item.found.Hit),
        ];
    }

    static void Gather(SceneObject item, Surroundings around, Vector2 frame)
    {
        if (!item.IsActive || item.IsDestroyed)
            return;
        around.Depth += item.Depth;
        var takes = false;
        foreach (var behaviour in item.BehaviourList)
        {
            if (!behaviour.IsActiveAndEnabled)
                continue;
            switch (behaviour)
            {
                case Canvas canvas:
                    if (canvas.IsRoot)
                        (around.World, around.Camera) = (canvas.ToWorld(frame), canvas.Camera?.Order ?? int.MaxValue);
                    (around.Layer, around.Order) = (canvas.Layer, canvas.SortingOrder);
                    break;
                case CanvasGroup { BlocksTouches: false }:
                    return;
                case CanvasGroup { IsInteractable: false }:
                    around.IsLocked = true;
                    break;
                case Mask when item.Rect is { } rect && !rect.Contains(around.World):
                    return;
                case Touchable or Image { TakesTouches: true }:
                    takes = true;
                    break;
            }
        }
        if (takes && item.Rect is { } area && area.Contains(around.World))
            _found.Add(
                (
                    DrawList.KeyOf(around.Camera, around.Layer, around.Order, around.Depth),
                    new(item, around.World, around.IsLocked)
                )
            );
        foreach (var child in item.ChildList)
            Gather(child, around, frame);
    }
}
