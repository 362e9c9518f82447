using Zemvora2;

namespace ServerStatics;

// The server knows these forms of rows; no table of the game holds them.

/// <summary>A stage's map as a text, with its version.</summary>
public abstract class StageTextRow : Row
{
    public int stage_id { get; init; }
    public int version { get; init; }
    public string data { get; init; } = "";

    public JsonNode EncodeAsJson() => JsonFields.Of(GetType()).Write(this);

    /// <summary>The text is kept as it comes, so there is nothing to unpack.</summary>
    public void DecodeToCustomData() { }

    public void EncodeToCustomData() { }
}

public sealed class Stages : StageTextRow;

public sealed class StageData : StageTextRow;

/// <summary>Settings of a run of the fruit farm.</summary>
public sealed class KzmFruitFarmEvent : Row
{
    public int init_basket { get; init; }
    public int login_basket { get; init; }
    public int first_clear_basket { get; init; }
    public int clear_basket { get; init; }
    public int fail_basket { get; init; }
    public int ads_basket { get; init; }
    public int need_basket { get; init; }
    public string farm_open_day { get; init; } = "";
    public string farm_open_interval { get; init; } = "";
    public int result_reward_group_id { get; init; }
}

/// <summary>A meal of the fruit farm.</summary>
public sealed class KzmFruitFarmMeal : Row
{
    public int grade { get; init; }
    public string item_ids { get; init; } = "";
    public int chance { get; init; }
}

/// <summary>A tree of the fruit farm.</summary>
public sealed class KzmFruitFarmTree : Row
{
    public int open_order { get; init; }
    public int grade { get; init; }
    public string reward_grade_chance { get; init; } = "";
    public string get_fruit_first { get; init; } = "";
    public string get_fruit { get; init; } = "";
    public string reward_interval { get; init; } = "";
}

/// <summary>A mission of the fruit farm.</summary>
public sealed class KzmFruitFarmMission : Row
{
    public int type { get; init; }
    public string mission { get; init; } = "";
    public int count { get; init; }
    public string item_ids { get; init; } = "";
}
