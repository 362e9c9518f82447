using KZMAds;
using KzmGameService;
using KzmGameService.Server;
using ServerDatas;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The dice board: stages bring dice, a run over the board gathers points, and its finish adds them to the contest's score.</summary>
[GameEventKind(
    EGameEventId.WONDER,
    Banner = typeof(WorldMapBanner_WONDER),
    Start = typeof(PopupWonderlandStart),
    Reward = typeof(PopupWonderlandMain),
    Attendance = typeof(PopupReward),
    Main = typeof(PopupWonderlandMain)
)]
public sealed class GameEventMachine_WONDER : ContestGameEventMachineBase, IEtcPopup
{
    public const int LAST_BOARD_INDEX = 50,
        MAX_MISSION_COUNT = 2;
    public const string DICE_ID = "2";

    internal const int MissionsInAGroup = 10;

    public enum EBoard_Type
    {
        Empty,
        Start,
        Finish,
        Move,
        Score,
        Multi,
        Card,
    }

    /// <summary>Don't keep it: the scheduler makes new machines at each reset.</summary>
    public static GameEventMachine_WONDER? Current =>
        GameEventScheduler.Instance.GetGameEventMachine<GameEventMachine_WONDER>();

    public static WonderlandInfo Record => ServerModel.Instance.wonderland_info;

    /// <summary>What the last throw drew.</summary>
    public static (PopupWonderlandMain.ECard_Type Kind, int Value)? DrawnCard =>
        Record.cheshire_effect.Split(':') is [var kind, var value]
            ? ((PopupWonderlandMain.ECard_Type)kind.ToInt(), value.ToInt())
            : null;

    /// <summary>There is a die, or the last card gave a throw that is still to be made.</summary>
    public bool HasThrow => DiceCount > 0 || DrawnCard is { Kind: PopupWonderlandMain.ECard_Type.ONE_MORE };

    /// <summary>For each group the id of the last mission claimed, or 0. Empty when the record doesn't tell.</summary>
    public static int[] ClaimedMissions =>
        Record.mission_ids.Split(':') is { Length: MAX_MISSION_COUNT } ids ? [.. ids.Select(id => id.ToInt())] : [];

    public WonderlandEvent? WonderlandEvent =>
        gameEvent is { } row ? Statics.Instance.wonderland_event.GetValueOrDefault(row.GetConnDataId()) : null;

    public override Row? StaticData => WonderlandEvent;
    public override int FirstClearGoods => WonderlandEvent?.first_clear_dice ?? 0;
    public override int ClearGoods => WonderlandEvent?.re_clear_dice ?? 0;
    public override string RewardIconName => "GameEvent_WONDER_NORMAL";

    public int DiceCount => ServerModel.Instance.contest_item_set.GetValueOrDefault(DICE_ID)?.count.ToInt() ?? 0;
    public int MyRank => GroupComponent.CurrentRank;

    public override void Init(EGameEventId kind)
    {
        base.Init(kind);
        AddEventComponent(new GameEventCustomInfoComponent()).OnGetInfoBatch = static batch =>
            batch.Add(Server.Instance.wonderland(null, isBatch: true));
        AddEventComponent(new GameEventAttendanceComponent()).HasAttandanceReward = () =>
        {
            AttandanceRewardReason = RewardReason.GAMEEVENT_WONDER_ATTENDANCE;
            return RewardManager.Instance.GetRewards(AttandanceRewardReason, out var items) && items.Length > 0;
        };
    }

    protected override void Reset()
    {
        base.Reset();
        RewardComponent.IsCollectRewardsAutomatically = false;
        RewardComponent.OnFindRewardGroupId = () => WonderlandEvent?.result_reward_group_id ?? -1;
    }

    public bool CheckAdsEnable() => CheckAdsEnable(AdsManager.ERewardVideoPlacementId.WONDERLAND_DICE);

    // --- missions ------------------------------------------------------------

    public bool IsExistMissionReward() =>
        ClaimedMissions
            .Index()
            .Any(group =>
                NextMission(group.Index, group.Item) is { } mission
                && ProgressOf(group.Index, mission) >= mission.condition
            );

    /// <summary>None when the group is complete.</summary>
    public static WonderlandMission? NextMission(int group, int lastClaimed)
    {
        if (lastClaimed == (group + 1) * MissionsInAGroup)
            return null;
        var before = lastClaimed == 0 ? group * MissionsInAGroup : lastClaimed;
        return Statics.Instance.wonderland_mission.GetValueOrDefault(before + 1);
    }

    /// <summary>Finished boards or contest points, less what the missions before this one asked for.</summary>
    public int ProgressOf(int group, WonderlandMission mission)
    {
        var counted = group == 0 ? Record.finish_count.ToInt() : ScoreComponent.MyScore;
        var spent = Statics
            .Instance.wonderland_mission.Values.Where(row => row.type == mission.type)
            .TakeWhile(row => row.id < mission.id)
            .Sum(row => row.condition);
        return counted - spent;
    }

    // --- requests ------------------------------------------------------------

    /// <summary>Books a throw. After the end of play it ends without calling back.</summary>
    public IEnumerator RequestDiceCall(int index, Callback callback)
    {
        if (!IsContestPeriod)
            yield break;
        var reply = new Reply();
        Server.Instance.wonderland_update_index(reply.Take, index);
        yield return reply;
        callback(reply.IsSuccess);
    }

    public void RequestSpinCall(int isPaid, Callback callback)
    {
        if (IsContestPeriod)
            Server.Instance.wonderland_roulette(callback, isPaid);
        else
            callback(false);
    }

    public void RequestMissionCall(Callback callback, int id)
    {
        if (!IsUsable)
        {
            callback(false);
            return;
        }
        var done = GameEventBaseComponent.RefetchingOnRefusal(
            callback,
            static fetched => Server.Instance.wonderland(fetched)
        );
        Server.Instance.wonderland_mission(done, id);
    }

    /// <summary>After a failed throw, spin or finish: the server may have booked it all the same, or know of another device's.</summary>
    public static IEnumerator FetchRecord()
    {
        if (Current is not { IsContestPeriod: true })
            yield break;
        var fetched = new Reply();
        Server.Instance.wonderland(GameEventBaseComponent.BehindOverlay(fetched.Take));
        yield return fetched;
    }

    public void TryBuyDice(Callback? doneCallback) =>
        Server.Instance.wonderland_buy_dice(GameEventBaseComponent.BehindOverlay(doneCallback));

    // --- the finish ----------------------------------------------------------

    /// <summary>The piece stands on the last tile, and its points have not been counted yet.</summary>
    public bool CheckRouletteInfo() => IsContestPeriod && Record.index.ToInt() == LAST_BOARD_INDEX;

    public IEnumerator SetFinish()
    {
        if (!IsContestPeriod)
            yield break;
        yield return PopupManager.Instance.ShowUntilClosed<PopupWonderlandRoulette>();
        if (CheckRouletteInfo())
            yield return PopupManager.Instance.ShowUntilClosed<PopupWonderlandPoint>();
        else if (!IsContestPeriod)
            yield return WonderlandPrompts.SystemAlert("FINISH_CONTEST_PERIOD_MESSAGE");
    }

    public IEnumerator ShowEtcPopup()
    {
        if (CheckRouletteInfo())
            yield return SetFinish();
    }
}
