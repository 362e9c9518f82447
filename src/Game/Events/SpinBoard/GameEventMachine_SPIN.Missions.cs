using ServerDatas;
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

// The missions of the day, and how play counts for them.
public sealed partial class GameEventMachine_SPIN : IStageHooks
{
    public const int MISSION_MAX = 2;
    public const int MISSION_STEP_MAX = 5;

    /// <summary>Won by starting the stage that is being played; announced at its end.</summary>
    int savedCoinCount;

    public enum EMissionType
    {
        None,
        AWAKE,
        PLAY,
        INVITE,
        STRIPE,
        CIRCLE,
        RANDOM,
    }

    static IEnumerable<SpinboardEvent> AllSteps => Statics.Instance.spinboard_event.Values;

    /// <summary>From 1; counted back from the end of play.</summary>
    public int GetCurrDay() => AllSteps.Count() / (MISSION_MAX * MISSION_STEP_MAX) - TimeLeft.Days;

    /// <summary>The step in progress of each of today's missions.</summary>
    public List<SpinboardEvent> GetCurrMission()
    {
        var day = GetCurrDay();
        return [.. AllSteps.Where(row => row.day == day && CheckCurrMission(row)).DistinctBy(row => row.type)];
    }

    /// <summary>A finished mission stays at its last step.</summary>
    public bool CheckCurrMission(SpinboardEvent row) =>
        GetMyMissionStep((EMissionType)row.type) is not { } mine
        || row.step == Math.Min(mine.step.ToInt() + 1, MISSION_STEP_MAX);

    public SpinboardStep? GetMyMissionStep(EMissionType type) =>
        ServerModel.Instance.spinboard_step_set.GetValueOrDefault($"{(int)type}");

    public int StepsDone(EMissionType type) => GetMyMissionStep(type)?.step.ToInt() ?? 0;

    public int CountSoFar(EMissionType type) => GetMyMissionStep(type)?.count.ToInt() ?? 0;

    public SpinboardEvent GetLastMissionInfo(EMissionType type) =>
        AllSteps.Where(row => row.type == (int)type).MaxBy(row => row.step) ?? new();

    public int GetLastMissionStep(EMissionType type) => GetLastMissionInfo(type).step;

    /// <summary>0 for a finished mission, -1 while it counts as usual; one step beyond the last, what its goal lacks.</summary>
    public int GetCountForComplete(EMissionType type, SpinboardStep? step)
    {
        if (step is null)
            return -1;
        var last = GetLastMissionInfo(type);
        return (step.step.ToInt() - last.step) switch
        {
            0 => 0,
            1 => last.goal_count - step.count.ToInt(),
            _ => -1,
        };
    }

    /// <summary>Counts for today's mission of a type. The callback learns whether a request was sent, and whether it succeeded.</summary>
    public void CallServerMethodOfSpinEvent(EMissionType type, int count, Action<bool, bool>? callback = null)
    {
        var remaining = GetCountForComplete(type, GetMyMissionStep(type));
        var isOpen = IsUsable && remaining != 0 && GetCurrMission().Exists(row => row.type == (int)type);
        if (!isOpen || count == 0)
        {
            callback?.Invoke(false, false);
            return;
        }

        var stepsBefore = StepsDone(type);
        var coinsBefore = LuckyCoins;
        var total = CountSoFar(type) + (remaining > 0 ? remaining : count);
        Server.Instance.spinboard_update(OnAnswer, GetCurrDay(), (int)type, total);

        void OnAnswer(bool isSuccess)
        {
            callback?.Invoke(true, isSuccess);
            if (isSuccess && StepsDone(type) > stepsBefore)
                OnStepDone(type, LuckyCoins - coinsBefore);
        }
    }

    /// <summary>Reports the special blocks that a stage made.</summary>
    public IEnumerator CountMakeMission(GameResult gameResult)
    {
        if (!IsUsable)
            yield break;

        var coinsBefore = LuckyCoins - savedCoinCount;
        List<JsonNode> batch = [];
        foreach (var mission in GetCurrMission())
        {
            var type = (EMissionType)mission.type;
            if (BlocksToCount(type, gameResult) is not { } made)
                continue;
            var total = CountSoFar(type) + made;
            batch.Add(Server.Instance.spinboard_update(null, mission.day, mission.type, total, isBatch: true));
        }
        if (batch.Count == 0)
            yield break;

        var counted = new Reply();
        using (SimpleLoading.Wait())
        {
            Server.Instance.batch(counted.Take, batch);
            yield return counted;
        }
        if (counted.IsSuccess && LuckyCoins != coinsBefore)
            AnnounceLater(LuckyCoins - coinsBefore);
    }

    /// <summary>The stage begins even if the count fails: its heart is paid.</summary>
    public IEnumerator OnStageStart()
    {
        var counted = new Reply();
        CallServerMethodOfSpinEvent(EMissionType.PLAY, 1, (_, isSuccess) => counted.Take(isSuccess));
        yield return counted;
    }

    public IEnumerator OnStageEnd(GameResult result) => CountMakeMission(result);

    void OnStepDone(EMissionType type, int coins)
    {
        AnnounceLater(coins);
        if (type == EMissionType.PLAY)
            savedCoinCount = coins;
        else if (IsUsable && coins != 0)
            ShowIndicator();
    }

    /// <summary>Null for a mission that is finished or not about blocks.</summary>
    int? BlocksToCount(EMissionType type, GameResult result)
    {
        var remaining = GetCountForComplete(type, GetMyMissionStep(type));
        return type switch
        {
            _ when remaining == 0 => null,
            EMissionType.STRIPE when remaining > 0 => remaining,
            EMissionType.STRIPE => result.Get(GameResult.EKey.StraightBlivCount, 1),
            EMissionType.CIRCLE => result.Get(GameResult.EKey.CircleBlivCount, 1),
            EMissionType.RANDOM => result.Get(GameResult.EKey.RandomBlivCount, 1),
            _ => null,
        };
    }
}
