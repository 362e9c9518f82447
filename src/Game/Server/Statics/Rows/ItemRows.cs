using Zemvora2;

namespace ServerStatics;

/// <summary>A package in which an item is sold.</summary>
public sealed class ItemShop : Row
{
    public int item_id { get; init; }
    public int item_package_id { get; init; }
}

/// <summary>The boosters that an event strengthens.</summary>
public sealed class ItemPowerUpEvent : Row
{
    public string item_ids { get; init; } = "";

    // How many blocks a strengthened booster makes.
    public const int COUNT_RANDOM_BLIV = 3,
        COUNT_SUMMON_STRIPE_BLIV = 3,
        COUNT_SUPPORT_FRIEND_SPECIAL_BLIV = 4,
        COUNT_FIRECRACKER_BLIV = 2;

    public List<int> ItemIds
    {
        get => field ??= [.. item_ids.Split(',').Select(part => part.ToInt()).Where(id => id > 0)];
        set;
    }
}

/// <summary>A good that exists in an event only.</summary>
public sealed class EventItem : Row
{
    public int contest_id { get; init; }
    public string name { get; init; } = "";
}

/// <summary>A prize of the random box.</summary>
public sealed class Randombox : Row
{
    public int item_id { get; init; }
    public int value { get; init; }
}
