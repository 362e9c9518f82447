using ServerDatas;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The spin board: two missions a day pay lucky coins, and those turn a prize wheel.</summary>
[GameEventKind(
    EGameEventId.SPIN,
    Banner = typeof(WorldMapBanner_SPIN),
    Start = typeof(PopupGameEventStart_SPIN),
    Reward = typeof(PopupSpinBoardReward)
)]
public sealed partial class GameEventMachine_SPIN : NonCompetitionEventBase, IndicatorComponent, IEtcPopup
{
    public const int INDICATOR_KEY = 1;
    public const int TERM_DOUBLE = 5;
    public const int COST_ROULETTE = 10;
    public const string SPIN_BOARD_CACHE_KEY = "spinboardcachekey";

    // Coins that were won and not yet announced. They outlast the machine, which is made anew on the way to the map.
    static bool needIndicator;
    static int totalRecievedCoin;

    public delegate void SpinCallback(bool isSuccess);

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_SPIN? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_SPIN>();

    public static int LuckyCoins => Info.lucky_coin.ToInt();
    public static int SpinsMade => Info.spin_count.ToInt();
    static SpinboardInfo Info => ServerModel.Instance.spinboard_info;

    public GameEventNonCompetitionInitComponent InitComponent { get; private set; } = null!;
    public float ExposureTime => 1.5f;
    public float HideTime => 0.2f;
    public float StanbyTime { get; set; }
    public TimeSpan TimeLeft => GetEndDateTime - TimeManager.localServerTime;

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        AddEventComponent(new GameEventCustomInfoComponent()).OnGetInfoBatch = SetStartCallBatch;
        InitComponent = AddEventComponent(new GameEventNonCompetitionInitComponent());
    }

    public override void SetStartCallBatch(List<JsonNode> batch) =>
        batch.Add(Server.Instance.spinboard(null, isBatch: true));

    public void CallServerMethodPlaySpin(SpinCallback callback) =>
        Server.Instance.zvroulette_pick(callback.Invoke, (int)gameEventId, null);

    public bool CheckNeedIndicator(Zemvora2.ClientDatas.Stage? stage) => IsUsable && needIndicator;

    public void ShowIndicator()
    {
        var param = new Hashtable { [INDICATOR_KEY] = totalRecievedCoin };
        needIndicator = false;
        totalRecievedCoin = 0;
        PopupManager.Instance.ShowIndicator<PopupSpinBoardIndicator>(param: param);
    }

    /// <summary>A prize of the last spin, kept until it was shown: "name:count:3_1", or nothing.</summary>
    public string GetRewardCache(int position) => LocalCacheComponent.Get(SPIN_BOARD_CACHE_KEY + position, "");

    public void SetRewardCache(int position, string prize) =>
        LocalCacheComponent.Set(SPIN_BOARD_CACHE_KEY + position, prize);

    public bool CheckRewardCache() => GetRewardCache(0) != "";

    public void ClearRewardCache()
    {
        SetRewardCache(0, "");
        SetRewardCache(1, "");
    }

    /// <summary>Shows the prize of a spin that was cut off.</summary>
    public IEnumerator ShowEtcPopup()
    {
        if (IsUsable && CheckRewardCache())
            yield return PopupManager.Instance.ShowUntilClosed<PopupSpinBoardReward>();
    }

    static void AnnounceLater(int coins)
    {
        needIndicator = true;
        totalRecievedCoin = coins;
    }
}
