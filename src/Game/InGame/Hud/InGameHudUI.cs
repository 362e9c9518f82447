namespace Zemvora2;

/// <summary>What frames the board in play.</summary>
public sealed partial class InGameHudUI : KzmUI;
