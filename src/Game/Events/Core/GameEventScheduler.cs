using KZMGameEventMachine;
using R3;
using ServerStatics;

namespace Zemvora2;

/// <summary>
/// Owns the machines of all events. It binds each to the run that is on, and tells everybody when a run begins, changes and ends.
/// The times are those of the server's clock.
/// </summary>
public sealed partial class GameEventScheduler
{
    public enum EState
    {
        NONE,
        AT_START,
        AT_ATTENDANCE_END,
        AT_REWARD,
        AT_END,
    }

    /// <summary>Published when the run of that row gets there.</summary>
    public readonly record struct Message(int id, EState state);

    /// <summary>Every event that this program has; a new one takes a line here.</summary>
    public static SortedDictionary<EGameEventId, Func<BaseGameEventMachine>> Kinds { get; } =
        new()
        {
            [EGameEventId.RUBY_MINE] = static () => new GameEventMachine_RUBY_MINE(),
            [EGameEventId.WEEKLY_PLANNER] = static () => new GameEventMachine_WEEKLY_PLANNER(),
            [EGameEventId.HOTTIME_HEART] = static () => new GameEventMachine_HOTTIME_HEART(),
            [EGameEventId.ITEM_POWER_UP] = static () => new GameEventMachine_ITEM_POWER_UP(),
        };

    const double PollSeconds = 0.5;

    readonly List<BaseGameEventMachine> _eventMachines = [];
    readonly List<(DateTime Due, Message Message)> _changeStateDatas = [];
    List<GameEvent> _rows = [];
    IDisposable? _refreshUpdater,
        _stateUpdater;

    public static GameEventScheduler Instance => SingletonController.Get<GameEventScheduler>();

    static DateTime Now => TimeManager.localServerTime;

    public BaseGameEventMachine? GetEventMachine(EGameEventId kind) =>
        _eventMachines.Find(machine => machine.gameEventId == kind);

    public T? GetGameEventMachine<T>()
        where T : BaseGameEventMachine => _eventMachines.OfType<T>().FirstOrDefault();

    /// <summary>Reads the events anew, and does so again at every midnight.</summary>
    public void Reset()
    {
        _refreshUpdater?.Dispose();
        foreach (var machine in _eventMachines)
            machine.Dispose();
        _eventMachines.Clear();

        _rows =
        [
            .. Statics.Instance.game_event.Values.Where(row =>
                Kinds.ContainsKey((EGameEventId)row.event_id) && IsForUs(row)
            ),
        ];
        foreach (var (kind, make) in Kinds)
            AddMachine(kind, make);

        var now = Now;
        _refreshUpdater = Observable.Timer(now.Date.AddDays(1) - now, Time.Clock).Subscribe(_ => Reset());
        ResetEventTrigger();
    }

    static bool IsForUs(GameEvent row) =>
        TimeManager.TryParseDate(row.start_at, out _)
        && TimeManager.TryParseDate(row.end_at, out _)
        && MarketChecker.CheckEnableMarket(row, KZMCommon.market)
        && VersionChecker.CheckEnableVersion(row, KzmBuildSettings.CLIENT_VERSION);

    /// <summary>With the run that is on, or the last one.</summary>
    void AddMachine(EGameEventId kind, Func<BaseGameEventMachine> make)
    {
        try
        {
            var machine = make();
            machine.gameEventId = kind;
            _eventMachines.Add(machine);
            var runs = _rows.FindAll(row => row.event_id == (int)kind);
            if (
                (runs.FindLast(row => row.IsLive) ?? runs.Where(row => row.EndAt < Now).MaxBy(row => row.EndAt)) is
                { } run
            )
                machine.Reset(run.id);
        }
        // The other events go on.
        catch (Exception error)
        {
            Log.Exception(error, $"The event {kind} could not be set up");
        }
    }

    // --- the moments of the runs ------------------------------------------------

    /// <summary>Notes what is to come of the next run of each kind, and tells what is on already.</summary>
    void ResetEventTrigger()
    {
        _stateUpdater?.Dispose();
        var now = Now;
        _changeStateDatas.Clear();
        _changeStateDatas.AddRange(
            _rows
                .Where(row => row.EndAt >= now)
                .GroupBy(row => row.event_id)
                .SelectMany(runs => MomentsOf(runs.MinBy(row => row.StartAt)!))
                .Where(moment => moment.Due > now)
                .OrderBy(moment => moment.Due)
        );
        SendPayingMessageToEventReceiver();
        SendRewardingMessageToEventReceiver();
        if (_changeStateDatas.Count > 0)
            _stateUpdater = Observable
                .Interval(TimeSpan.FromSeconds(PollSeconds), Time.Clock)
                .Subscribe(_ => TellWhatIsDue());
    }

    static IEnumerable<(DateTime Due, Message Message)> MomentsOf(GameEvent run)
    {
        yield return (run.StartAt, new(run.id, EState.AT_START));
        if (run.contest_id > 0)
        {
            yield return (run.AttendanceEndAt, new(run.id, EState.AT_ATTENDANCE_END));
            yield return (run.RewardAt, new(run.id, EState.AT_REWARD));
        }
        yield return (run.EndAt, new(run.id, EState.AT_END));
    }

    void TellWhatIsDue()
    {
        var now = Now;
        var due = _changeStateDatas.TakeWhile(moment => moment.Due <= now).ToList();
        _changeStateDatas.RemoveRange(0, due.Count);
        foreach (var (_, message) in due)
        {
            Broker.Publish(message);
            if (message.state == EState.AT_START && Statics.Instance.game_event.TryGetValue(message.id, out var run))
                GetEventMachine((EGameEventId)run.event_id)?.Reset(run.id);
        }
        if (due.Exists(moment => moment.Message.state == EState.AT_END))
            ResetEventTrigger();
    }

    /// <summary>Tells of every run that is in play.</summary>
    public void SendPayingMessageToEventReceiver()
    {
        foreach (var id in GetPlayingIds())
            Broker.Publish(new Message(id, EState.AT_START));
    }

    /// <summary>Tells of every run that gives its rewards.</summary>
    public void SendRewardingMessageToEventReceiver()
    {
        foreach (var contest in JoinedContests.Where(contest => contest.State == EGameEventState.Reward).ToList())
            Broker.Publish(new Message(contest.id, EState.AT_REWARD));
    }

    /// <summary>The rows of the events that can be played, or offers that can be bought.</summary>
    public int[] GetPlayingIds() =>
        [
            .. _eventMachines
                .Where(machine =>
                    machine.IsUsable
                    && (
                        machine is ContestGameEventMachineBase contest
                            ? contest.JoinComponent.IsJoined && contest.IsContestPeriod
                            : machine.GetComponent<GameEventSeasonDataComponent>()?.CheckPurchasable != false
                    )
                )
                .Select(machine => machine.id),
        ];

    IEnumerable<ContestGameEventMachineBase> JoinedContests =>
        _eventMachines
            .OfType<ContestGameEventMachineBase>()
            .Where(contest => contest.IsUsable && contest.JoinComponent.IsJoined);
}
