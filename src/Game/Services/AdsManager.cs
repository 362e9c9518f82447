using Zemvora2;

namespace KZMAds;

public enum EAdsType
{
    REWARD_VIDEO = 1,
    INTERSTITIAL = 2,
}

public enum ELogStateV2
{
    EXPOSED,
    STARTED,
    CLOSED,
    REWARDED,
    FAILED,
    LOADED,
}

/// <summary>Adverts. This program shows none: no place offers one, and whoever asks for one hears at once that none was shown.</summary>
public sealed class AdsManager
{
    public enum ERewardVideoPlacementId
    {
        UNKNOWN = 0,
        BUY_HEART = 1,
        MESSAGE_BOX = 2,
        ROULETTE = 3,
        STAGE_SUCCESS = 4,
        STAGE_READY = 5,
        FISHING_KING_BAIT = 204,
        BAKERY_ADVANCED_MATERIAL = 206,
        WONDERLAND_DICE = 207,
        CANDY_FACTORY_REMAKE_CANDY = 208,
        CANDY_FACTORY_REPACK_BOX = 209,
        CANDY_FACTORY_MAKE_CANDY = 210,
    }

    public enum EInterstitialPlacementId
    {
        UNKNOWN = 0,
        WORDLD_MAP_ENTERANCE = 101,
        INGAME_START = 102,
    }

    public const string TODAY_PLAYING_STAGE_DATA = "AdsManager:today_playing_stage_data";

    public static AdsManager Instance => SingletonController.Get<AdsManager>();

    public bool CheckRewardVideoUsable(ERewardVideoPlacementId inPlacement, bool inCheckCooltime) => false;

    public bool CheckAdsInterstitialUsable(EInterstitialPlacementId inPlacement, bool inCheckCooltime) => false;

    public int GetCountRewardVideoCanSee(ERewardVideoPlacementId inPlacement) => 0;

    public DateTime GetCooltimeEndAt(ERewardVideoPlacementId inPlacement) => TimeManager.localServerTime.AddDays(365);

    /// <summary>The callback learns whether the player has earned the reward.</summary>
    public void ShowRewardVideo(Action<bool> inCallback, ERewardVideoPlacementId inPlacement) => inCallback(false);

    public void ShowInterstitial(Action<bool> inCallback, EInterstitialPlacementId inPlacement) => inCallback(false);

    /// <summary>Counts towards the next interstitial of that place.</summary>
    public void AddInterstitialTodayData(EInterstitialPlacementId inPlacement, string inKey, int inValue) { }

    public void SendLogToServerV2(EAdsType inType, int inPlacement, ELogStateV2 inState) { }
}
