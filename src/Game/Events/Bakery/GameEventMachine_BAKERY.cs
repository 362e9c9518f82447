/*
 * Reads the bakery's state from the shared ServerModel and turns it into answers for the popups:
 * stock, recipes, ovens, prices and whether a set of materials is free. The Try methods check that
 * cached state first; if it doesn't fit they answer false at once, otherwise they send a request
 * whose callback goes through Awaited. Popups redraw themselves from the model once that callback
 * comes. A second path marks finished ovens as seen in the local cache, and CheckEmphasis compares
 * against those marks.
 */
using KzmGameService;
using ServerDatas;
using ServerStatics;
using Zemvora2;
using Zemvora2.ClientDatas;
using Stage = Zemvora2.ClientDatas.Stage;

namespace KZMGameEventMachine;

/// <summary>The bakery: stages bring materials, ovens bake them over time, and each dessert scores. An oven's id is its place in the list.</summary>
[GameEventKind(
    EGameEventId.BAKERY,
    Banner = typeof(WorldMapBanner_BAKERY),
    Start = typeof(PopupGameEventStart_BAKERY),
    Reward = typeof(PopupBakeryEventMain),
    Attendance = typeof(PopupBakeryPurchase),
    Main = typeof(PopupBakeryEventMain)
)]
public sealed class GameEventMachine_BAKERY : ContestGameEventMachineBase, IndicatorComponent, IReminderSource
{
    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_BAKERY? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_BAKERY>();

    /// <summary>
    /// The row is found through the event's connected data id. It is null without an event or a
    /// matching row, and readers then fall back: cost 0, reward group -1, and a price of 1 for
    /// skipping.
    /// </summary>
    public BakeryEvent? BakeryEvent =>
        gameEvent is { } row ? Statics.Instance.bakery_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public override Row? StaticData => BakeryEvent;
    public override string RewardIconName => "GameEvent_BAKERY_ADVANCED";

    public float ExposureTime => 1.5f;
    public float HideTime => 0.2f;
    public float StanbyTime { get; set; }

    /// <summary>One set is free on each calendar day.</summary>
    public bool IsMaterialFreeToBuy =>
        Model.bakery_info is { free_received: var taken }
        && (
            taken.IsNullOrEmpty()
            || TimeManager.GetTimeZoneDate(taken, isMilliSeconds: false).Date < TimeManager.GetNow().Date
        );

    /// <summary>The rubies for a set of materials that is not free.</summary>
    public int MaterialCost => BakeryEvent?.advanced_reward_cost ?? 0;
    /// <summary>
    /// The free set is tested first, so a player without rubies can still take it.
    /// </summary>
    public bool CanAffordMaterials => IsMaterialFreeToBuy || Me.Instance.GetMoney(EItemType.RUBY) >= MaterialCost;
    public bool HasCookingEndOven => Model.bakery_oven_list.Any(oven => oven.State == BakeryOven.EState.CookingEnd);

    /// <summary>
    /// Only ovens that are still cooking count, so this is null when all are idle or finished.
    /// </summary>
    public DateTime? ReadyAt =>
        FindOvenWhereCookingEndsFirst() is { } oven
            ? TimeManager.GetTimeZoneDate(oven.end, isMilliSeconds: false)
            : null;

    static ServerModel Model => ServerModel.Instance;

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        AddEventComponent(new GameEventCustomInfoComponent()).OnGetInfoBatch = static batch =>
            batch.Add(Server.Instance.bakery(null, isBatch: true));
        AddEventComponent(new GameEventAttendanceComponent()).HasAttandanceReward = static () =>
            RewardManager.Instance.GetRewards(RewardReason.GAMEEVENT_BAKERY_ATTENDANCE, out _);
        AddEventComponent(new GameEventEmphasisComponent(CheckEmphasis));
    }

    protected override void Reset()
    {
        base.Reset();
        // Rewards wait until they are asked for; PopupBakeryEventMain does that in ClaimDueReward
        // when it is entered.
        RewardComponent.IsCollectRewardsAutomatically = false;
        // The row is looked up when the group id is asked for, not here, so the answer follows the
        // event of that moment.
        RewardComponent.OnFindRewardGroupId = () => BakeryEvent?.result_reward_group_id ?? -1;
    }

    // --- materials, recipes and ovens ----------------------------------------

    public int GetMaterialCount(int subId) => CountGoods($"{subId}");

    /// <summary>
    /// Only event goods with a known sub id can be counted. Any other item counts as 0, so a recipe
    /// that needs at least one of it can't be baked.
    /// </summary>
    public int GetMaterialCount(ItemIdsData item) =>
        item.item_type == (int)EItemType.EVENT_GOOD && Enum.IsDefined((EEventGoodType)item.item_subId)
            ? GetMaterialCount(item.item_subId)
            : 0;

    public BakeryCookData? GetCookData(int cookId) => Statics.Instance.bakery_cook_data.GetValueOrDefault(cookId);

    public BakeryHistory? GetCookHistory(int cookId) => Model.bakery_history_set.GetValueOrDefault($"{cookId}");

    public bool HasAllMaterials(BakeryCookData? cook) => HasAllMaterials(cook, out _);

    public bool HasAllMaterials(int cookId, out bool[]? isEnough) => HasAllMaterials(GetCookData(cookId), out isEnough);

    /// <summary>The flags stand for the recipe's materials, in its order.</summary>
    public bool HasAllMaterials(BakeryCookData? cook, out bool[]? isEnough)
    {
        // A recipe that needs 2 and 3 with 2 and 1 in stock gives [true, false], and so false. An
        // unknown recipe or one without a material list gives null flags and false, while an empty
        // list gives no flags and true.
        isEnough = cook?.MaterialItems?.Select(item => GetMaterialCount(item) >= item.item_count).ToArray();
        return isEnough is not null && !isEnough.Contains(false);
    }

    /// <summary>
    /// Gives null for an id below zero or past the end of the list, so callers needn't check the
    /// range.
    /// </summary>
    public BakeryOven? GetOven(int ovenId) => Model.bakery_oven_list.ElementAtOrDefault(ovenId);

    /// <summary>
    /// Gives null when nothing is baking.
    /// </summary>
    public BakeryOven? FindOvenWhereCookingEndsFirst() =>
        Model.bakery_oven_list.Where(oven => oven.State == BakeryOven.EState.Cooking).MinBy(oven => oven.EndAt);

    /// <summary>The rubies for skipping so much time: one for each period that is begun, and just one where no period is set.</summary>
    public int PriceToSkip(TimeSpan left) =>
        BakeryEvent is { instant_comp_cash_time: > 0 and var period }
            ? (int)Math.Ceiling(Math.Truncate(left.TotalSeconds) / period)
            : 1;

    // --- requests ------------------------------------------------------------

    public void TryCook(int ovenId, int cookId, Callback? done = null)
    {
        // On a mismatch done is called before this method returns, so a caller must set its own
        // flags before calling.
        if (HasAllMaterials(GetCookData(cookId)) && GetOven(ovenId)?.State == BakeryOven.EState.Idle)
            Server.Instance.bakery_cook_start(Awaited(done), ovenId, cookId);
        else
            done?.Invoke(false);
    }

    public void TryGetCook(int ovenId, Callback? done = null)
    {
        // Only a finished oven can be emptied this way; one that is still baking goes through
        // TryCompleteCookImmediately.
        if (GetOven(ovenId)?.State == BakeryOven.EState.CookingEnd)
            CallCompleteCook(ovenId, isInstant: false, done);
        else
            done?.Invoke(false);
    }

    public void TryCompleteCookImmediately(int ovenId, Callback? done = null)
    {
        if (GetOven(ovenId)?.State == BakeryOven.EState.Cooking)
            CallCompleteCook(ovenId, isInstant: true, done);
        else
            done?.Invoke(false);
    }

    /// <summary>
    /// Sends the request without looking at the oven. The state is checked by TryGetCook and
    /// TryCompleteCookImmediately, so a new caller must check it too.
    /// </summary>
    public void CallCompleteCook(int ovenId, bool isInstant, Callback? done = null)
    {
        // Taken before the request because the model's score may have moved by the time Answered
        // reads it again. The log gets both numbers, after a refusal as well.
        var scoreBefore = ScoreComponent.MyScore;
        Server.Instance.bakery_cook_complete(Awaited(Answered), ovenId, isInstant);

        void Answered(bool isSuccess)
        {
            DataLoggingManager.Instance.AddContestScoreLog(gameEventId, scoreBefore, ScoreComponent.MyScore);
            done?.Invoke(isSuccess);
        }
    }

    public void TryBuyMaterials(Callback? done = null)
    {
        // Whether the set is free is worked out again for the request, so it holds for the moment
        // of sending and not for when a popup was drawn.
        if (CanAffordMaterials)
            Server.Instance.bakery_material_buy(Awaited(done), IsMaterialFreeToBuy);
        else
            done?.Invoke(false);
    }

    /// <summary>
    /// Every request that changes the bakery wraps its callback here and so names how the bakery is
    /// fetched again. The popups count on fresh data after a refusal.
    /// </summary>
    static Callback Awaited(Callback? done) =>
        GameEventBaseComponent.BehindOverlay(done, refetch: static fetched => Server.Instance.bakery(fetched));

    // --- on the map and after a stage ----------------------------------------

    /// <summary>Notes that the player has seen the finished ovens in this session.</summary>
    public void SetFlagEmphasisLocalCacheValue()
    {
        // Writes the same keys and marks that CheckEmphasis compares, so afterwards it is false
        // until another baking ends or the session changes.
        foreach (var (key, mark) in MarksOfFinishedOvens())
            LocalCacheComponent.Set(key, mark);
    }

    /// <summary>
    /// A missing entry reads as "", which no mark equals, since each contains an underscore.
    /// </summary>
    public bool CheckEmphasis() =>
        MarksOfFinishedOvens().Any(oven => LocalCacheComponent.Get(oven.Key, "") != oven.Mark);

    /// <summary>
    /// An oven at place 1 with end 500 in session 7 gives the key "ov_1" and the mark "500_7". A
    /// later baking changes the first number and a new session the second, and either makes the
    /// oven count as unseen again.
    /// </summary>
    static IEnumerable<(string Key, string Mark)> MarksOfFinishedOvens() =>
        Model
            .bakery_oven_list.Index()
            .Where(oven => oven.Item.State == BakeryOven.EState.CookingEnd)
            .Select(oven => ($"ov_{oven.Index}", $"{oven.Item.end}_{Model.user_data.sess_tm}"));

    /// <summary>
    /// Without a stage, or after a tutorial stage, nothing rises.
    /// </summary>
    public bool CheckNeedIndicator(Stage? stage) =>
        IsInPlay && JoinComponent.IsJoined && stage is { IsTutorialStage: false };

    public void ShowIndicator() => PopupManager.Instance.ShowIndicator<PopupBakeryEventClearStageReward>();
}
