namespace Zemvora2.DevTools;

/// <summary>Shows by its layout how names become fields: plain ones, lists, groups, and lists of groups within each other.</summary>
public sealed partial class TestUI : KzmUI;
