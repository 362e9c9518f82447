/*
 * Names the reasons under which the server's gifts are looked up; RewardManager compares such a
 * text with the reason of each waiting reward by plain equality.
 */
namespace Zemvora2;

/// <summary>Why the server gives something. The last number after "ads/rwd/" is the place of the advert.</summary>
public static class RewardReason
{
    /// <summary>
    /// The texts have to match the server's letter for letter, case included. No reason covers a
    /// longer one that starts alike: asking for roulette/spinboard leaves the rewards under
    /// roulette/spinboard/double waiting. With a text that the server doesn't use, GetRewards
    /// returns false and the reward stays in the list.
    /// </summary>
    public const string REGISTER_REWARDS = "register/rwd",
        ROULLETE_REWARDS = "roulette/ticket",
        GAMEEVENT_BAKERY_STAGE_CLEAR_ADVANCED = "evt/bakery/play/advanced",
        GAMEEVENT_BAKERY_STAGE_CLEAR_NORMAL = "evt/bakery/play/normal",
        GAMEEVENT_BAKERY_BUY_MATERIAL = "evt/bakery/material",
        GAMEEVENT_BAKERY_ATTENDANCE = "evt/bakery/att",
        GAMEEVENT_WONDER_MISSION = "wonderland/mission",
        GAMEEVENT_WONDER_BUY_DICE = "evt/wonderland/buy/dice",
        GAMEEVENT_WONDER_ATTENDANCE = "evt/wonderland/att",
        GAMEEVENT_FISHING_ATTENDANCE = "evt/fishing/att",
        GAMEEVENT_SPIN_BOARD = "roulette/spinboard",
        GAMEEVENT_SPIN_BOARD_DOUBLE = "roulette/spinboard/double",
        GAMEEVENT_GACHA_FIRSTCOME = "evt/gacharace/firstcome",
        GAMEEVENT_GACHA_PICK = "evt/gacharace/pick",
        GAMEEVENT_CANDY_FACTORY_ATTENDANCE = "evt/candyfactory/att",
        ISLAND_STAGE_ALL_CLEAR = "evt/stage_clear/1/1320",
        ALL_STAGES_CLEAR = "evt/stage_clear/all",
        DAILY_STAGE_REWARD = "evt/daily_stage",
        HEART_0 = "ads/rwd/1",
        STAGE_CLEAR = "ads/rwd/4",
        STAGE_READY = "ads/rwd/5",
        FISHING_KING_BAIT = "ads/rwd/204",
        BAKERY_ADVANCED_MATERIAL = "ads/rwd/206",
        WONDERLAND_DICE = "ads/rwd/207",
        CANDY_FACTORY_REMAKE_CANDY = "ads/rwd/208",
        CANDY_FACTORY_REPACK_BOX = "ads/rwd/209",
        CANDY_FACTORY_MAKE_CANDY = "ads/rwd/210";
}
