namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>A plate on the map fades while a bar comes over it, and is gone when half of it is covered. A strip of it would look like a part of the bar.</summary>
public sealed class PassingPlate : Behaviour
{
    CanvasGroup _group = null!;

    protected override void OnCreate() => _group = Object.GetOrAdd<CanvasGroup>();

    protected override void OnLateFrame()
    {
        if (WorldMapSceneMain.Instance is not { } map)
            return;
        var (plate, free) = (Object.Rect!.InWorld, map.Sight.Free);
        var covered = Math.Max(plate.Max.Y - free.Max.Y, free.Min.Y - plate.Min.Y);
        _group.Alpha = 1 - Math.Clamp(2 * covered / (plate.Max.Y - plate.Min.Y), 0, 1);
    }
}
