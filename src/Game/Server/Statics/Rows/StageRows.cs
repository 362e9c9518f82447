using Zemvora2;

namespace ServerStatics;

/// <summary>The description of a main mission; the id is its kind.</summary>
public sealed class StageMission : Row
{
    public string desc { get; init; } = "";
}

/// <summary>What a result gives.</summary>
public sealed class StageReward : Row
{
    public int clear_type { get; init; } // an EStageClearType
    public int add_bonus { get; init; }
    public string item_ids { get; init; } = "";

    /// <summary>None when the row gives nothing.</summary>
    public ItemIdsData[]? items => item_ids.IsNullOrEmpty() ? null : field ??= ItemIdsData.ParseItemIDs(item_ids);
    public int CoinCount => items?.FirstOrDefault(item => item.item_type == (int)EItemType.COIN).item_count ?? 0;

    public static StageReward? GetStageRewardWithClearType(EStageClearType clearType) =>
        Statics.Instance.stage_reward.Values.FirstOrDefault(row => row.clear_type == (int)clearType);
}

/// <summary>An extra gift for a stage during an event.</summary>
public sealed class StageClearEventReward : Row
{
    public int season { get; init; }
    public int stage_id { get; init; }
    public string item_ids { get; init; } = "";
    public int m_type { get; init; }
}

/// <summary>How many episodes of a world are open.</summary>
public sealed class EpisodeConfig : ReleaseRow
{
    public int season { get; init; } // 1 island, 2 space
    public int max_episode { get; init; }
    public string unlock_reward { get; init; } = "";
}

/// <summary>The gift for three stars on every stage of an episode.</summary>
public sealed class EpisodeReward : Row
{
    public int season { get; init; }
    public int episode_id { get; init; }
    public string star_reward { get; init; } = "";
}

/// <summary>The stars that a level asks for.</summary>
public sealed class StarLevel : Row
{
    public int level { get; init; }
    public int exp { get; init; }
}

/// <summary>A rule by which the server draws the daily stages.</summary>
public sealed class DailyStage : Row
{
    public string init_at { get; init; } = "";
    public int stage_num { get; init; }
    public int event_reward_group_id { get; init; }
    public string reward_grade_weight { get; init; } = "";
    public string temp_stages { get; init; } = "";
    public int min_stage { get; init; }
    public string exclude_stages { get; init; } = "";
    public string fail_rate { get; init; } = "";
    public string min_ver { get; init; } = "";
}

/// <summary>A step of the tutorial of a stage.</summary>
public sealed class TutorialPattern : Row
{
    public int world_type { get; init; }
    public int stage_num { get; init; }
    public int location { get; init; } // height of the advice, 1 to 3; 0: no advice
    public string highlight_index { get; init; } = "";
    public string swap_index { get; init; } = "";
    public string create_type { get; init; } = "";
    public string etc_info { get; init; } = ""; // "highlight_board", "disable_skip"

    public enum EHighlightIndex
    {
        ALL_TRIGGER = 98,
        ALL = 99,
        TURN_BG = 100,
        CLICK_BLIV = 101,
        STRIPE_BLIV = 102,
        CHANGE_BLIV = 103,
        CIRCLE_BLIV = 104,
        MAIN_MISSION_UI = 110,
        SUB_MISSION_UI_ALL = 111,
        SUB_MISSION_UI_1 = 112,
        SUB_MISSION_UI_2 = 113,
        SUB_MISSION_UI_3 = 114,
    }

    // Each is a new list: a tutorial uses it up.
    public List<int> highlightIndexList => Numbers(highlight_index);
    public List<int> swapIndexList => Numbers(swap_index);
    public List<int> createTypeList => Numbers(create_type);

    static List<int> Numbers(string list) =>
        list.IsNullOrEmpty() ? [] : [.. list.Split(',').Select(part => part.ToInt())];
}

/// <summary>What lightning hits first. The ids run from 1 without a gap.</summary>
public sealed class LightningPriority : Row
{
    public int priority { get; init; }
    public int type { get; init; } // 1 obstacle, 2 block, 3 floor
    public int subType { get; init; }
}

/// <summary>The speed of an animation on the board.</summary>
public sealed class IngameAnimation : NamedRow
{
    public float value { get; init; } // 1 is the usual speed

    public enum EKey
    {
        block_moving_acceleration,
        block_moving_max_speed,
        cloud_make_water,
        minion_attack,
        gear_rotate,
        vine_minion_make_vine,
        slot_box_make_special_block,
        matchable_obj_upgrade,
        lupin_minion_turn_effect,
        kidnapper_kidnap,
        octopus_minion_make_arm,
        teleporter_teleport,
        summon_stripe_bliv,
        lightning_bliv_rotate,
        summon_support_friend,
        double_turn,
        shuffle,
    }
}

/// <summary>What going on after a lost stage gives, by the package that buys it.</summary>
public sealed class GameContinue : Row
{
    public int item_package_id { get; init; }
    public int extra_turn { get; init; }
    public string item_ids { get; init; } = "";
}
