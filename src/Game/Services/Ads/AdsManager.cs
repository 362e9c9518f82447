using KzmAgeGate.Core;
using ServerDatas;
using ServerStatics;
using Zemvora2;
using Zemvora2.StandIns;
using static KZMFramework.KZMExtension;

namespace KZMAds;

/// <summary>The only way to adverts: says where one may be offered, shows it, and has the server pay for a watched video.</summary>
public sealed partial class AdsManager(IAdSdk sdk) : KZMAdMediation(sdk)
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
        START = 100,
        WORDLD_MAP_ENTERANCE = 101,
        INGAME_START = 102,
        END = 200,
    }

    /// <summary>The tier of whoever the server has put in none.</summary>
    const int NoTier = -1;

    public AdsManager()
        : this(new LocalAdSdk()) { }

    public static AdsManager Instance => SingletonController.Get<AdsManager>();

    static AgeGateManager Gate => AgeGateManager.Instance;

    /// <summary>So is whoever has not told their age.</summary>
    static bool IsTooYoung => Gate.Age < Gate.BasisAge;
    static DateTime Now => TimeManager.localServerTime;

    // --- what may be offered -------------------------------------------------

    /// <summary>A player of unknown age is offered videos, and asked when they want one.</summary>
    public bool CheckRewardVideoUsable(ERewardVideoPlacementId inPlacement, bool inCheckCooltime) =>
        !(Gate.IsPassed && IsTooYoung) && CheckAdsUsable(EAdsType.REWARD_VIDEO, (int)inPlacement, inCheckCooltime);

    public bool CheckAdsInterstitialUsable(EInterstitialPlacementId inPlacement, bool inCheckCooltime) =>
        !IsTooYoung && CheckAdsUsable(EAdsType.INTERSTITIAL, (int)inPlacement, inCheckCooltime);

    public bool CheckAdsUsable(EAdsType adsType, int placement, bool checkCooltime)
    {
        if (!IsInitialized() || GetAdsPlacement(adsType, placement) is not { } row)
            return false;
        var spaceStage = ServerModel.Instance.stage_info_set.GetValueOrDefault("2")?.current_stage ?? 0;
        if (spaceStage < row.first_show)
            return false;
        return adsType switch
        {
            EAdsType.REWARD_VIDEO => IsVideoDue(row, checkCooltime),
            EAdsType.INTERSTITIAL => IsInterstitialDue(row, checkCooltime),
            _ => false,
        };
    }

    public AdsPlacement? GetAdsPlacement(EAdsType adsType, int placement)
    {
        foreach (var (_, row) in Statics.Instance.ads_placement)
            if (row.type == (int)adsType && row.placement == placement && IsForThisPlayer(row))
                return row;
        return null;
    }

    bool IsForThisPlayer(AdsPlacement row) =>
        row.tier == GetAdTier()
        && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION)
        && MarketChecker.CheckEnableMarket(row, KZMCommon.market);

    public override int GetAdTier() => ServerModel.Instance.tier_info.tier is not 0 and var tier ? tier : NoTier;

    /// <summary>True also while a turn waits that an earlier video has earned: it is given without another one.</summary>
    static bool IsVideoDue(AdsPlacement row, bool checkCooltime)
    {
        if (ViewsOf(row.placement) is not { unspent: 0 } views)
            return true;
        var isCooling = checkCooltime && SecondsSince(LastView(views)) < row.cool_time;
        return ViewsToday(views) < row.view_per_day && !isCooling;
    }

    /// <summary>The videos left today.</summary>
    public int GetCountRewardVideoCanSee(ERewardVideoPlacementId inPlacement)
    {
        if (GetAdsPlacement(EAdsType.REWARD_VIDEO, (int)inPlacement) is not { } row)
        {
            Log("[ AdsManager::GetHasAdsCount ] No ads Placement.");
            return 0;
        }
        if (ViewsOf(row.placement) is not { } views || LastView(views).Date < Now.Date)
            return row.view_per_day;
        if (LastView(views).IsItSameDay(Now))
            return row.view_per_day - views.view;
        Log("[ AdsManager::GetHasAdsCount ] Invalid update date.");
        return 0;
    }

    /// <summary>In local server time.</summary>
    public DateTime GetCooltimeEndAt(ERewardVideoPlacementId inPlacement)
    {
        if (GetAdsPlacement(EAdsType.REWARD_VIDEO, (int)inPlacement) is not { } row)
        {
            Log("[AdsManager.GetCooltimeEndAt] Invalid ads_placement");
            return Now.AddDays(365);
        }
        return ViewsOf((int)inPlacement) is { } views ? LastView(views).AddSeconds(row.cool_time) : Now.AddSeconds(-1);
    }

    /// <summary>The map asks every second. Small numbers have their text ready, where $"" would make a new one each time.</summary>
    static AdsInfo? ViewsOf(int placement) => ServerModel.Instance.ads_info_set.GetValueOrDefault(placement.ToString());

    /// <summary>The server starts the count again only when it is asked.</summary>
    static int ViewsToday(AdsInfo views) => LastView(views).Date < Now.Date ? 0 : views.view;

    static DateTime LastView(AdsInfo views) => TimeManager.GetTimeZoneDate(views.last_updated, isMilliSeconds: false);

    static double SecondsSince(DateTime time) => Math.Max(0, (Now - time).TotalSeconds);

    // --- videos --------------------------------------------------------------

    /// <summary>The callback learns whether the server has paid. What it paid waits in the reward manager under "ads/rwd/{placement}".</summary>
    public void ShowRewardVideo(Action<bool> inCallback, ERewardVideoPlacementId inPlacement)
    {
        if (inCallback is null)
            throw new ArgumentNullException(null, "inCallback action in ShowRewardVideo function is null!");
        _placementId = (int)inPlacement;
        if (!IsTooYoung)
        {
            PlayVideo(inCallback, inPlacement);
            return;
        }
        Gate.ShowPopup(
            onShow: null,
            (state, age) =>
            {
                if (state != EUserState.Passed)
                    inCallback(false);
                else if (age < Gate.BasisAge)
                    Refuse("ADS_DESC_INVAILED_AGE", inCallback);
                else
                    PlayVideo(inCallback, inPlacement);
            }
        );
    }

    void PlayVideo(Action<bool> callback, ERewardVideoPlacementId placement)
    {
        if (!CheckAdsUsable(EAdsType.REWARD_VIDEO, (int)placement, checkCooltime: true))
        {
            callback(false);
            return;
        }
        if (ViewsOf((int)placement) is { unspent: > 0 })
        {
            callback(true);
            return;
        }
        ShowRewardVideo(
            (int)placement,
            status =>
            {
                if (status == EAdStatus.SHOWN)
                    AskForReward(callback, placement);
                else if (SceneManager.Current.Name == nameof(ESceneType.WorldMapScene))
                    Refuse($"ADS_DESC_{status}", callback);
                else
                    callback(false);
            }
        );
    }

    void AskForReward(Action<bool> callback, ERewardVideoPlacementId placement)
    {
        var paysWithTurn = GetAdsPlacement(EAdsType.REWARD_VIDEO, (int)placement)?.reward is "";
        ShowLoading();
        Server.Instance.batch(
            isSuccess =>
            {
                HideLoading();
                // A claim that got no answer is settled before the turn is asked for; goods come by themselves.
                var isSure = isSuccess || ServerRequestManager.Instance.CountOnLostRequest();
                callback(isSuccess || isSure && paysWithTurn);
            },
            [Server.Instance.ads_reward(null, (int)placement, isBatch: true)]
        );
    }

    static void Refuse(string text, Action<bool> callback) =>
        SimplePopup.Alert<PopupManager>("TITLE_ALARM", text, inCenterButtonClick: () => callback(false));
}
