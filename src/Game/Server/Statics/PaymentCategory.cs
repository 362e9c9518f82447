namespace Zemvora2;

/// <summary>What a purchase is paid with, or what it is about.</summary>
public enum PaymentCategory
{
    none = 0,
    cash = 1,
    coin = 2,
    heart = 3,
    item = 4,
    continueItem = 6,
    sellerNPC = 7,
}

public static class PaymentCategoryExtension
{
    /// <summary>The goods that a price of this kind takes from the player.</summary>
    public static EItemType ToItemType(this PaymentCategory category) =>
        category switch
        {
            PaymentCategory.cash => EItemType.RUBY,
            PaymentCategory.coin => EItemType.COIN,
            PaymentCategory.heart => EItemType.HEART,
            _ => EItemType.UNKNOWN,
        };
}
