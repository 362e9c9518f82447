namespace Zemvora2;

/// <summary>Sells the packages of an item, before a stage and in it. Parameter "p1" is the item's sub id.</summary>
public sealed class PopupBuyItem : KzmPopup;
