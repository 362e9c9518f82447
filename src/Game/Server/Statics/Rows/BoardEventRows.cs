namespace ServerStatics;

/// <summary>Settings of a run of the dice board.</summary>
public sealed class WonderlandEvent : Row
{
    public int init_score { get; init; }
    public int init_dice { get; init; }
    public int login_dice { get; init; }
    public int first_clear_dice { get; init; }
    public int re_clear_dice { get; init; }
    public int fail_dice { get; init; }
    public int roulette_ruby { get; init; }
    public int dice_ruby { get; init; }
    public int buy_dice_count { get; init; }
    public int result_reward_group_id { get; init; }
}

/// <summary>A cell of a dice board.</summary>
public sealed class WonderlandBoard : Row
{
    public int board_id { get; init; }
    public int index { get; init; }
    public int type { get; init; } // 3 is a portal
    public string sub { get; init; } = ""; // where a portal leads
}

/// <summary>A card that a cell of the dice board deals; the id is its kind.</summary>
public sealed class WonderlandCard : Row
{
    public string noti { get; init; } = "";
    public string msg { get; init; } = "";
    public string value { get; init; } = "";
}

/// <summary>A mission of the dice board; the next of its kind has the next id.</summary>
public sealed class WonderlandMission : Row
{
    public int type { get; init; }
    public int condition { get; init; }
    public string reward { get; init; } = "";
}

/// <summary>A slot of the dice board's roulette.</summary>
public sealed class WonderlandRoulette : Row
{
    public int rate { get; init; }
    public int type { get; init; } // 1 times the score, 2 plus, 3 dice, 4 an item
    public string reward { get; init; } = "";
}

/// <summary>A step of a daily mission of the spin board.</summary>
public sealed class SpinboardEvent : Row
{
    public int day { get; init; }
    public int type { get; init; }
    public int step { get; init; }
    public int goal_count { get; init; }
    public int reward { get; init; }
}

/// <summary>A slot of a roulette.</summary>
public sealed class RouletteReward : Row
{
    public int event_id { get; init; } // an ERouletteEventId
    public int send_type { get; init; }
    public string name { get; init; } = "";
    public string item_ids { get; init; } = "";
    public int rate { get; init; }
}

/// <summary>Settings of a run of the capsule race.</summary>
public sealed class GachaEvent : Row
{
    public int stage_clear_swan { get; init; }
    public int first_stage_clear_swan { get; init; }
    public int stage_fail_swan { get; init; }
    public int space_all_clear_swan { get; init; }
    public int comp_swan_count { get; init; }
    public int first_come_reward_group_id { get; init; }
    public int result_reward_group_id { get; init; }
    public int gacha_reward_group_id { get; init; }
}

/// <summary>A prize in a capsule machine.</summary>
public sealed class GachaReward : Row
{
    public int group_id { get; init; }
    public string item_id { get; init; } = "";
    public int total_count { get; init; }
    public int sorting_order { get; init; }
    public int rareness { get; init; } // rarer prizes come first
}
