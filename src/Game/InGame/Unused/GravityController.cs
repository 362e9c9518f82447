namespace Zemvora2;

/// <summary>Marks the scene object below which blocks fall.</summary>
public sealed class GravityController : Behaviour;
