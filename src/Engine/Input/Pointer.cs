using System.Numerics;

namespace Engine;

/// <summary>
/// The one pointer, mouse or first finger, as the current frame sees it. It comes from queued events: however quick a click is,
/// one frame sees it go down and a later one sees it go up, each at its own place.
/// </summary>
public static class Pointer
{
    /// <summary>In the units of the design frame, origin lower left.</summary>
    public static Vector2 Position { get; internal set; }
    public static bool WentDown { get; internal set; }
    public static bool IsDown { get; internal set; }
    public static bool WentUp { get; internal set; }

    /// <summary>Notches of the wheel in this frame; up and right count positive.</summary>
    public static Vector2 Wheel { get; internal set; }

    /// <summary>A control took this press; the world behind it must not.</summary>
    public static bool IsTaken { get; internal set; }
}
