using KZMFramework;
using ServerStatics;

namespace Zemvora2;

/// <summary>Goods as words of a sentence: "100 rubies, 3 Poke boosters and 60 minutes of endless hearts".</summary>
public static class GoodsText
{
    public static string Sentence(IEnumerable<ItemIdsData> items)
    {
        string[] phrases = [.. items.Where(static item => item.item_count > 0).Select(Phrase)];
        return phrases.Length < 2
            ? string.Concat(phrases)
            : "GOODS_AND".Locale(string.Join(", ", phrases[..^1]), phrases[^1]);
    }

    /// <summary>A text about one kind of goods: {0} is their name, {1} their count, {2} both as a <see cref="Phrase"/>.</summary>
    public static string About(string key, ItemIdsData item) => key.Locale(item.name, item.item_count, Phrase(item));

    public static string Money(EItemType money, int amount) =>
        Phrase(new ItemIdsData { item_type = (int)money, item_count = amount });

    /// <summary>A language that counts writes its text as "one|many".</summary>
    public static string Phrase(ItemIdsData item)
    {
        if (item.IsUnlimited)
            return "GOODS_MINUTES".Locale(item.name.ToLowerInvariant(), item.Minutes);

        var forms = FormsKey(item).Locale(item.item_count.ToCommaString(), item.name).Split('|');
        return item.item_count == 1 ? forms[0] : forms[^1];
    }

    /// <summary>All boosters share one text, and so do all items of a stage; every other kind of goods has its own.</summary>
    static string FormsKey(ItemIdsData item) =>
        item switch
        {
            { ItemRow.category: (int)Item.ECategory.ACTIVE } => "GOODS_ACTIVE_ITEM",
            { item_type: (int)EItemType.ITEM, item_subId: not (int)EItemSubType.ROULETTE_TICKET } => "GOODS_BOOSTER",
            _ => "GOODS_" + ItemIdsData.NameKey(item.item_type, item.item_subId),
        };
}
