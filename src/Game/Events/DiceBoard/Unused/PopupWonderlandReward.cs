namespace Zemvora2;

/// <summary>A frame for a rank and its goods. Nothing opens it: the board shows <see cref="PopupContestEventReward"/>.</summary>
public sealed partial class PopupWonderlandReward : KzmPopup;
