using Zemvora2;

namespace ServerStatics;

/// <summary>Settings of a run of the candy factory.</summary>
public sealed class CandyFactoryEvent : Row
{
    public int init_juice { get; init; }
    public int login_juice { get; init; }
    public int first_clear_juice { get; init; }
    public int clear_juice { get; init; }
    public int fail_juice { get; init; }
    public int juice_need { get; init; }
    public int juice_ruby { get; init; }
    public int buy_juice_count { get; init; }
    public string change_candy_ruby { get; init; } = ""; // the price of each change in turn
    public string repackaging_ruby { get; init; } = ""; // the price of each repacking in turn
    public int clean_time { get; init; } // seconds
    public int clean_ruby_max { get; init; } // finishes a whole cleaning
    public string candy_match_prob { get; init; } = ""; // "3:10,4:25": matches and their chance
    public int result_reward_group_id { get; init; }
}

/// <summary>A candy that the factory makes.</summary>
public sealed class CandyFactoryCandy : Row
{
    public int grade { get; init; }
    public string color { get; init; } = "";
    public int chance { get; init; } // weight in a draw
    public int score { get; init; }
}

/// <summary>A mission of the candy factory.</summary>
public sealed class CandyFactoryMission : Row
{
    public int type { get; init; }
    public int step { get; init; }
    public int count { get; init; }
    public string item_ids { get; init; } = "";

    public enum EType
    {
        NONE,
        COLLECT_GRADE_1,
        COLLECT_GRADE_2,
        COLLECT_GRADE_3,
        COLLECT_GRADE_4,
        COLLECT_GRADE_5,
    }
}

/// <summary>Settings of a run of the bakery.</summary>
public sealed class BakeryEvent : Row
{
    public string stage_clear_reward { get; init; } = "";
    public string first_stage_clear_reward { get; init; } = "";
    public string stage_fail_reward { get; init; } = "";
    public string attend_reward { get; init; } = "";
    public string perfect_ratio { get; init; } = "";
    public int perfect_cnt { get; init; }
    public int cook_data_group_id { get; init; }
    public int result_reward_group_id { get; init; }
    public int bakery_advanced_reward_group_id { get; init; }
    public int advanced_reward_cost { get; init; }
    public int instant_comp_cash_time { get; init; } // seconds that one ruby saves
}

/// <summary>A recipe of the bakery.</summary>
public sealed class BakeryCookData : Row
{
    public int group_id { get; init; }
    public string material { get; init; } = "";
    public int reward_hat { get; init; } // score
    public int cook_duration { get; init; } // seconds
    public int immediately_complete_ruby { get; init; }
    public int grade { get; init; }

    /// <summary>None when the recipe needs nothing.</summary>
    public ItemIdsData[]? MaterialItems
    {
        get => field ??= material.IsNullOrEmpty() ? null : ItemIdsData.ParseItemIDs(material);
        set;
    }
    public string Name => $"BAKERY_COOK_NAME_{id}".Locale();
}

/// <summary>An extra prize of the bakery.</summary>
public sealed class BakeryAdvancedReward : Row
{
    public int group_id { get; init; }
    public int item_id { get; init; }
    public string range { get; init; } = "";
    public int weight { get; init; }
}

/// <summary>Settings of a run of the fishing event.</summary>
public sealed class FishingEvent : Row
{
    public int rest_time { get; init; } // hours
    public int end_rest_cash_time { get; init; }
    public int end_rest_bonus_lure { get; init; }
    public int rest_ruby { get; init; }
    public int pond_fish_max { get; init; }
    public int event_start_lure { get; init; }
    public int login_lure { get; init; }
    public int first_clear_lure { get; init; }
    public int clear_lure { get; init; }
    public int fail_lure { get; init; }
    public int fishing_group_id { get; init; }
    public int bait_duration { get; init; }
    public int bait_ruby { get; init; }
    public int result_reward_group_id { get; init; }
    public int fishing_ruby { get; init; }
}

/// <summary>What a cast can bring up.</summary>
public sealed class FishData : Row
{
    public int group_id { get; init; }
    public int fish_id { get; init; }
    public int grade { get; init; }
    public int prob_default { get; init; }
    public int prob_bait { get; init; }
    public int weight_min { get; init; }
    public int weight_max { get; init; }

    public EFishGrade FishGrade => Enum.IsDefined((EFishGrade)grade) ? (EFishGrade)grade : EFishGrade.Fail;

    /// <summary>Nothing: the table names no goods, and the server's result says what a catch gives.</summary>
    public ItemIdsData RewardItem => default;
    public int RewardItemCount => RewardItem.item_count;
    public bool HasRewardItem => RewardItemCount > 0;

    /// <summary>What a cast in vain shows; -1 when the table lacks it.</summary>
    public static int FailId
    {
        get
        {
            var catches = Statics.Instance.fish_data.Values;
            if (catches.FirstOrDefault(fish => fish.grade == (int)EFishGrade.Fail) is { } fail)
                return fail.id;
            Log.Error(
                catches.Count == 0
                    ? "[FishData.FailId] fish_data is null or empty"
                    : "[FishData.FailId] Do not find a fish for failure."
            );
            return -1;
        }
    }
}
