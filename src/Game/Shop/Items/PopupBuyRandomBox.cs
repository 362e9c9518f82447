namespace Zemvora2;

/// <summary>Sells the box that holds one booster. Which one is in the model when it has closed.</summary>
public sealed class PopupBuyRandomBox : KzmPopup;
