namespace ServerDatas;

/// <summary>The player's capsule race.</summary>
public sealed class GacharaceInfo : Record
{
    public string firstcome_reward { get; set; } = "";
}

/// <summary>One of the first to finish the capsule race.</summary>
public sealed class GacharaceFirstcome : Record
{
    public string user_id { get; set; } = "";
    public string rank { get; set; } = "";
}

/// <summary>A prize drawn in the capsule race.</summary>
public sealed class GacharaceHistory : Record
{
    public string user_id { get; set; } = "";
    public string static_id { get; set; } = "";
}

/// <summary>When the roulette was played.</summary>
public sealed class RouletteInterval : Record
{
    public string play_time { get; set; } = "";
    public string last_chk { get; set; } = "";
    public string today { get; set; } = "";
}

/// <summary>What the roulette gave.</summary>
public sealed class RouletteReward : Record
{
    public string id { get; set; } = "";
    public string item_ids { get; set; } = "";
}

/// <summary>A slot with a friend in it.</summary>
public sealed class SlotInfo : Record
{
    public string status { get; set; } = "";
    public string slot_num { get; set; } = "";
    public string animal_friends_id { get; set; } = "";
    public string tm { get; set; } = "";
    public string mktm { get; set; } = "";
}

/// <summary>The player's spin board.</summary>
public sealed class SpinboardInfo : Record
{
    public string lucky_coin { get; set; } = "";
    public string spin_count { get; set; } = "";
    public string season { get; set; } = "";
    public string day { get; set; } = "";
}

/// <summary>Progress on a mission of the spin board.</summary>
public sealed class SpinboardStep : Record
{
    public string count { get; set; } = "";
    public string step { get; set; } = "";
    public string updated { get; set; } = "";
}

/// <summary>The player's dice board.</summary>
public sealed class WonderlandInfo : Record
{
    public string index { get; set; } = "";
    public string score { get; set; } = "";
    public string roulette_count { get; set; } = "";
    public string board_id { get; set; } = ""; // joined by ":"
    public string mission_ids { get; set; } = "";
    public string finish_count { get; set; } = "";
    public string stepped_squares { get; set; } = ""; // a bit for each square
    public string dice_count { get; set; } = "";
    public string cheshire_effect { get; set; } = ""; // joined by ":"
    public string roulette_result { get; set; } = "";
}
