namespace Zemvora2;

/// <summary>Tells a friend of an episode just cleared. Only the gallery opens it, and its buttons do nothing.</summary>
public sealed partial class PopupBoast : KzmPopup;
