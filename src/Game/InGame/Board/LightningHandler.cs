namespace Zemvora2;

/// <summary>Picks what lightning strikes. It comes with the lightning booster; until then no board has one.</summary>
public sealed class LightningHandler;
