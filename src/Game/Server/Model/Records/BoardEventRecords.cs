namespace ServerDatas;

/// <summary>The player's capsule race.</summary>
public sealed class GacharaceInfo : KzmServerModelDataBase
{
    public string firstcome_reward { get; set => Set(ref field, value); } = "";
}

/// <summary>One of the first to finish the capsule race.</summary>
public sealed class GacharaceFirstcome : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string rank { get; set => Set(ref field, value); } = "";
}

/// <summary>A prize drawn in the capsule race.</summary>
public sealed class GacharaceHistory : KzmServerModelDataBase
{
    public string user_id { get; set => Set(ref field, value); } = "";
    public string static_id { get; set => Set(ref field, value); } = "";
}

/// <summary>When the roulette was played.</summary>
public sealed class RouletteInterval : KzmServerModelDataBase
{
    public string play_time { get; set => Set(ref field, value); } = "";
    public string last_chk { get; set => Set(ref field, value); } = "";
    public string today { get; set => Set(ref field, value); } = "";
}

/// <summary>What the roulette gave.</summary>
public sealed class RouletteReward : KzmServerModelDataBase
{
    public string id { get; set => Set(ref field, value); } = "";
    public string item_ids { get; set => Set(ref field, value); } = "";
}

/// <summary>A slot with a friend in it.</summary>
public sealed class SlotInfo : KzmServerModelDataBase
{
    public string status { get; set => Set(ref field, value); } = "";
    public string slot_num { get; set => Set(ref field, value); } = "";
    public string animal_friends_id { get; set => Set(ref field, value); } = "";
    public string tm { get; set => Set(ref field, value); } = "";
    public string mktm { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's spin board.</summary>
public sealed class SpinboardInfo : KzmServerModelDataBase
{
    public string lucky_coin { get; set => Set(ref field, value); } = "";
    public string spin_count { get; set => Set(ref field, value); } = "";
    public string season { get; set => Set(ref field, value); } = "";
    public string day { get; set => Set(ref field, value); } = "";
}

/// <summary>Progress on a mission of the spin board.</summary>
public sealed class SpinboardStep : KzmServerModelDataBase
{
    public string count { get; set => Set(ref field, value); } = "";
    public string step { get; set => Set(ref field, value); } = "";
    public string updated { get; set => Set(ref field, value); } = "";
}

/// <summary>The player's dice board.</summary>
public sealed class WonderlandInfo : KzmServerModelDataBase
{
    public string index { get; set => Set(ref field, value); } = "";
    public string score { get; set => Set(ref field, value); } = "";
    public string roulette_count { get; set => Set(ref field, value); } = "";
    public string board_id { get; set => Set(ref field, value); } = ""; // joined by ":"
    public string mission_ids { get; set => Set(ref field, value); } = "";
    public string finish_count { get; set => Set(ref field, value); } = "";
    public string stepped_squares { get; set => Set(ref field, value); } = ""; // a bit for each square
    public string dice_count { get; set => Set(ref field, value); } = "";
    public string cheshire_effect { get; set => Set(ref field, value); } = ""; // joined by ":"
    public string roulette_result { get; set => Set(ref field, value); } = "";
}

/// <summary>The coins of the capsule race. No answer holds one.</summary>
public sealed class GacharaceItemInfo : KzmServerModelDataBase
{
    public string coin { get; set => Set(ref field, value); } = "";
}
