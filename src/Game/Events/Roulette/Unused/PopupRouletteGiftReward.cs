namespace Zemvora2;

/// <summary>A frame for a gift from the roulette. No prize is one, so nothing opens it, and only the back key closes it.</summary>
public sealed partial class PopupRouletteGiftReward : KzmPopup;
