namespace Zemvora2.DevTools;

/// <summary>Shows by its layout how a toggle and a list of groups with an inner group become fields.</summary>
public sealed partial class TestUI2 : KzmUI;
