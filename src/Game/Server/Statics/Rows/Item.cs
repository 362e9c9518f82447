using System.Text.Json.Serialization;
using Zemvora2;

namespace ServerStatics;

/// <summary>A booster, an item for use in play, or a timed form of one. The id is its sub id.</summary>
public sealed class Item : Row
{
    public enum ECategory
    {
        NONE = 0,
        PASSIVE = 1,
        ACTIVE = 2,
        LUCKY_TICKET = 5,
    }

    static readonly (EItemSubType Booster, EItemSubType Timed)[] TimedForms =
    [
        (EItemSubType.ADD_3TURNS, EItemSubType.INFINITE_ADD_3TURNS),
        (EItemSubType.RANDOM_BLIV, EItemSubType.INFINITE_RANDOM_BLIV),
        (EItemSubType.CALLING_STRAIGHT_BLIV, EItemSubType.INFINITE_CALLING_STRAIGHT_BLIV),
        (EItemSubType.FIRECRACKER_BLIV, EItemSubType.INFINITE_FIRECRACKER_BLIV),
    ];

    public int category { get; init; }
    public int type { get; init; }
    public int sub_id { get; init; }
    public int infinite_target_id { get; init; } // the booster whose timed form this is
    public int value { get; init; } // minutes; above 0 it is a timed item
    public int grade { get; init; }

    [JsonPropertyName("name")]
    public string BaseName { get; init; } = "";

    public string name => ItemIdsData.NameKey((int)EItemType.ITEM, id).Locale();
    public string desc => ItemIdsData.DescKey((int)EItemType.ITEM, id).Locale();
    public bool IsUnlimited => value > 0;

    /// <summary>0 for an unknown item.</summary>
    public static int GetGrade(int id) => Statics.Instance.item.TryGetValue(id, out var item) ? item.grade : 0;

    /// <summary>The timed form of a booster; 0 when it has none.</summary>
    public static int ToInfiniteSubType(int subId) =>
        (int)Array.Find(TimedForms, form => (int)form.Booster == subId).Timed;

    /// <summary>The booster of a timed form; 0 for any other item.</summary>
    public static int ToSubType(int subId) => (int)Array.Find(TimedForms, form => (int)form.Timed == subId).Booster;

    /// <summary>One of the three fields of "kind:sub id:count"; none for any other text.</summary>
    public static string? Parse(string? itemId, int index) =>
        itemId?.Split(':') is { Length: 3 } fields ? fields.ElementAtOrDefault(index) : null;

    public static string? ToId(string? itemId) => Parse(itemId, 0);

    public static string? ToSubId(string? itemId) => Parse(itemId, 1);

    /// <summary>-1 when there is none.</summary>
    public static int ToCount(string? itemId) => Parse(itemId, 2) is { Length: > 0 } count ? count.ToInt() : -1;
}
