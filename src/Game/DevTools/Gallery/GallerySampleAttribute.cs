namespace Zemvora2;

/// <summary>
/// Marks the static method with which a popup shows itself in the gallery, filled with fitting data. A popup that needs no parameters
/// needs none. A player is logged in by then, and the tables are there.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class GallerySampleAttribute : Attribute;
