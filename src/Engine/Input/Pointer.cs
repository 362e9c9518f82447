using System.Numerics;

namespace Engine;

/// <summary>
/// The one pointer, mouse or first finger, as the current frame sees it. It comes from queued events:
/// a press and a release between two frames are both seen, in that order.
/// </summary>
public static class Pointer
{
    /// <summary>In the units of the design frame, origin lower left.</summary>
    public static Vector2 Position { get; internal set; }
    public static bool WentDown { get; internal set; }
    public static bool IsDown { get; internal set; }
    public static bool WentUp { get; internal set; }
    /// <summary>A control took this press; the world behind it must not.</summary>
    public static bool IsTaken { get; internal set; }
}
