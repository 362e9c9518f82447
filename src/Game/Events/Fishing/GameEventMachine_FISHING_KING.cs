/*
 * Runs the fishing contest on the client: it answers what the player can do now, sends casts, bait
 * and rest requests to the server, and hands the outcome to callbacks. The state of the pond is
 * read from ServerModel at each access, prices and rewards from the season's static row, and hot
 * times from the scheduler. The Try methods check the simple conditions first and call back with
 * false when these fail, without a request. Casts, bait and rests go through Awaited, which also
 * supplies a fresh fetch of the fishing data.
 */
using KZMFramework;
using KzmGameService;
using ServerStatics;
using Zemvora2;
using Zemvora2.ClientDatas;
using Zemvora2.Util;

namespace KZMGameEventMachine;

/// <summary>The fishing contest: each lure is a cast that the server decides, and the weight of all catches is the score.</summary>
[GameEventKind(
    EGameEventId.FISHING_KING,
    Banner = typeof(WorldMapBanner_FISHING_KING),
    Start = typeof(PopupGameEventStart_FISHING_KING),
    Reward = typeof(PopupFishingEventMain),
    Attendance = typeof(PopupFishingLogin)
)]
public sealed class GameEventMachine_FISHING_KING : ContestGameEventMachineBase, IReminderSource
{
    public const int MAX_FISHING_COUNT = 10;
    public const string LURE_ID = "1";

    /// <summary>Both lists are in the order of the casts.</summary>
    public delegate void FishingCallback(bool isSuccess, List<int>? fishIds, List<int>? weights);

    /// <summary>
    /// Dropped when the app resets, and made again at the next access.
    /// </summary>
    static AnnoyingHelper? s_highScoreAnnoying,
        s_lureLackingAnnoying;

    static GameEventMachine_FISHING_KING() =>
        App.Resetting += static () => s_highScoreAnnoying = s_lureLackingAnnoying = null;

    public static AnnoyingHelper HighScoreAnnoying => s_highScoreAnnoying ??= new("fk_highscore");
    public static AnnoyingHelper LureLackingAnnoying => s_lureLackingAnnoying ??= new("fk_lurelacking");

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_FISHING_KING? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_FISHING_KING>();

    /// <summary>
    /// Null without a running event or a matching row. The values built on it then fall back to 0,
    /// or to -1 for the reward group.
    /// </summary>
    public FishingEvent? FishingEvent =>
        gameEvent is { } row ? Statics.Instance.fishing_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public override Row? StaticData => FishingEvent;
    public override int ClearGoods => FishingEvent?.clear_lure ?? 0;
    public override int FirstClearGoods => FishingEvent?.first_clear_lure ?? 0;
    public int ResultRewardGroupId => FishingEvent?.result_reward_group_id ?? -1;

    public int FishCount => Model.fishing_info.fish.ToInt();
    public int LureCount => CountGoods(LURE_ID);
    /// <summary>
    /// The smallest of the three limits: with 7 fish and 4 lures it is 4, and 0 when either has run
    /// out.
    /// </summary>
    public int MaxPossibleFishingCount => Math.Min(MAX_FISHING_COUNT, Math.Min(FishCount, LureCount));
    public bool HasFreeBait => Model.user_fishing_bait.is_free.ToInt() == 1;

    public int RubyFishingCost => FishingEvent?.fishing_ruby ?? 0;
    /// <summary>
    /// The price of a whole rest, of which PriceToSkip takes a share. With a rest of 2 hours and a
    /// price of 50, 30 minutes left cost 30 / 120 * 50 = 12.5, rounded up to 13.
    /// </summary>
    public int RubyEndingCooltimeCost => FishingEvent?.rest_ruby ?? 0;
    public int RubyPastBaitCost => FishingEvent?.bait_ruby ?? 0;

    /// <summary>
    /// The server gives this end, and that of the bait below, in seconds, hence the flag.
    /// </summary>
    public DateTime CooltimeEndAt => TimeManager.GetTimeZoneDate(Model.fishing_info.rest_end, isMilliSeconds: false);
    public DateTime BaitEndAt => TimeManager.GetTimeZoneDate(Model.user_fishing_bait.end, isMilliSeconds: false);
    public DateTime HotTimeBaitEndAt =>
        GameEventScheduler.Instance.GetHotTimeEventEndAt<GameEventMachine_HOTTIME_FISHING_KING_FREEBAIT>();
    public DateTime HotTimeLureEndAt =>
        GameEventScheduler.Instance.GetHotTimeEventEndAt<GameEventMachine_HOTTIME_FISHING_KING_LURE>();

    /// <summary>
    /// The comparison is strict, here and in the three below, so a period is over at the very
    /// moment of its end.
    /// </summary>
    public bool IsInCooltime => TimeManager.localServerTime < CooltimeEndAt;
    public bool IsInDurationBait => TimeManager.localServerTime < BaitEndAt;
    public bool IsInHotTimeBait => TimeManager.localServerTime < HotTimeBaitEndAt;
    public bool IsInHotTimeLure => TimeManager.localServerTime < HotTimeLureEndAt;
    public DateTime? ReadyAt => IsInCooltime ? CooltimeEndAt : null;

    static ServerModel Model => ServerModel.Instance;
    static long Rubies => Me.Instance.GetMoney(EItemType.RUBY);

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        // Adds the fishing request to the batch that fetches event information, so the pond's
        // state comes along with it.
        AddEventComponent(new GameEventCustomInfoComponent()).OnGetInfoBatch = static batch =>
            batch.Add(Server.Instance.fishing(null, isBatch: true));
        AddEventComponent(new GameEventItemHelpComponent()).SetOwnedItemIds([EEventGoodType.LURE]);
        AddEventComponent(new GameEventAttendanceComponent()).HasAttandanceReward = static () =>
            RewardManager.Instance.GetRewards(RewardReason.GAMEEVENT_FISHING_ATTENDANCE, out _);
    }

    protected override void Reset()
    {
        base.Reset();
        // With automatic collection off, the reward is requested through TryGetReward.
        RewardComponent.IsCollectRewardsAutomatically = false;
        // Passed as a function, so the group is looked up when it is asked for and not fixed at
        // this reset.
        RewardComponent.OnFindRewardGroupId = () => ResultRewardGroupId;
    }

    /// <summary>The rubies for skipping so much of a rest: its share of the whole price, rounded up.</summary>
    public int PriceToSkip(TimeSpan left) =>
        FishingEvent is { rest_time: > 0 and var hours }
            ? (int)MathF.Ceiling((float)left.TotalMinutes / (hours * 60f) * RubyEndingCooltimeCost)
            : RubyEndingCooltimeCost;

    public void TryFishing(bool useRuby, FishingCallback done) => _TryFishingNTimes(useRuby, 1, done);

    /// <summary>
    /// The limit of MAX_FISHING_COUNT comes in here through the count; _TryFishingNTimes itself
    /// cuts only to lures and fish.
    /// </summary>
    public void TryFishingMaxTimes(FishingCallback done) =>
        _TryFishingNTimes(useRuby: false, MaxPossibleFishingCount, done);

    /// <summary>A cast for rubies is always a single one.</summary>
    public void _TryFishingNTimes(bool useRuby, int count, FishingCallback done)
    {
        // The count is cut twice, first to the lures and then to the fish: 10 casts with 4 lures
        // and 3 fish become 3.
        if (LureCount < count)
        {
            Log.Warning("[GameEventMachine_FISHING_KING._TryFishingNTimes] Not enough lure.");
            count = LureCount;
        }
        if (FishCount < count)
        {
            Log.Warning("[GameEventMachine_FISHING_KING._TryFishingNTimes] Not enough fish.");
            count = FishCount;
        }
        // A count cut to 0 still permits a cast for rubies, if the player has enough of them.
        var canCast = count > 0 || (useRuby && Rubies >= RubyFishingCost);
        if (!canCast)
        {
            // A refusal without a request gives lists with a single 0, while a failed request
            // gives null for both. Callers must be ready for either form.
            done(false, [0], [0]);
            return;
        }

        // Read before the request, because a successful cast changes the score and the log needs
        // both values.
        var scoreBefore = ScoreComponent.MyScore;
        Server.Instance.fishing_fish(Awaited(Answered), is_paid: useRuby ? 1 : 0, count: useRuby ? 1 : count);

        // The callback carries only success or failure, so the catches and the new score are read
        // from the shared state after the answer.
        void Answered(bool isSuccess)
        {
            if (!isSuccess)
            {
                done(false, null, null);
                return;
            }
            DataLoggingManager.Instance.AddContestScoreLog(gameEventId, scoreBefore, ScoreComponent.MyScore);
            var catches = Model.fishing_result_list;
            done(true, [.. catches.Select(one => one.fish_id.ToInt())], [.. catches.Select(one => one.weight.ToInt())]);
        }
    }

    public void TryPastBait(Callback done)
    {
        // Free bait needs no rubies; without it, a player who has none is refused at once.
        if (HasFreeBait || Rubies > 0)
            Server.Instance.fishing_set_bait(Awaited(done));
        else
            done(false);
    }

    public void TryEndingCooltime(Callback done)
    {
        if (Rubies > 0)
            Server.Instance.fishing_end_rest(Awaited(done));
        else
            done(false);
    }

    public void TryGetReward(Callback done)
    {
        // The request needs a reward that is due and not yet collected, and a score above 0, so a
        // player who caught nothing gets false.
        if (RewardComponent is { IsRewarded: false, IsItTimeToGetReward: true } && ScoreComponent.MyScore > 0)
            RewardComponent.RequestReward(done);
        else
            done(false);
    }

    /// <summary>
    /// Wraps a callback for the requests that change the pond, and gives BehindOverlay the call
    /// that fetches the fishing state again.
    /// </summary>
    static Callback Awaited(Callback done) =>
        GameEventBaseComponent.BehindOverlay(done, refetch: static fetched => Server.Instance.fishing(fetched));
}
