using R3;
using ServerStatics;
using Zemvora2.ClientDatas;

namespace Zemvora2;

/// <summary>
/// Owns the machines of all events. It binds each to the row that is on, and tells everybody when a row begins, changes and ends.
/// The times are those of the server's clock.
/// </summary>
public sealed partial class GameEventScheduler
{
    readonly SortedList<EGameEventId, BaseGameEventMachine> _eventMachines = [];

    /// <summary>The rows that are meant for this store and this version, in the table's order.</summary>
    List<GameEvent> _enabledRows = [];
    IDisposable? _refreshUpdater;
    bool _isResetting;

    public static GameEventScheduler Instance => SingletonController.Get<GameEventScheduler>();

    static DateTime Now => TimeManager.localServerTime;

    // --- making the machines -------------------------------------------------

    /// <summary>Reads the events anew, for the store and the version of this build.</summary>
    public void Reset() => Reset(KZMCommon.market, KzmBuildSettings.CLIENT_VERSION);

    /// <summary>Reads the events anew, and does so again at every midnight.</summary>
    public void Reset(string market, string clientVersion)
    {
        if (_isTellingMoments)
        {
            _postponedReset = () => Reset(market, clientVersion);
            return;
        }
        if (_isResetting)
            return; // a receiver of this very reset's messages asks for it

        _isResetting = true;
        try
        {
            Rebuild(market, clientVersion);
        }
        finally
        {
            _isResetting = false;
        }
    }

    void Rebuild(string market, string clientVersion)
    {
        Clear();
        _enabledRows = [.. Statics.Instance.game_event.Values.Where(row => IsEnabled(row, market, clientVersion))];
        foreach (var kind in GameEventKinds.All)
            AddMachine(kind);

        var now = Now;
        var untilMidnight = now.Date.AddDays(1) - now;
        _refreshUpdater = Observable.Timer(untilMidnight, Time.Clock).Subscribe(_ => Reset(market, clientVersion));
        ResetEventTrigger();
    }

    /// <summary>Drops all machines, timers and receivers.</summary>
    public void Clear()
    {
        Broker.Publish(new WorldMapBannerUI.MessageDestroyAllBanners());
        _refreshUpdater?.Dispose();
        _enabledRows = [];
        ClearEventReceivers();
        ClearEventTrigger();
        foreach (var machine in _eventMachines.Values)
            machine.Dispose();
        _eventMachines.Clear();
    }

    static bool IsEnabled(GameEvent row, string market, string clientVersion)
    {
        var hasDates = TimeManager.TryParseDate(row.start_at, out _) && TimeManager.TryParseDate(row.end_at, out _);
        return hasDates
            && MarketChecker.CheckEnableMarket(row, market)
            && VersionChecker.CheckEnableVersion(row, clientVersion);
    }

    /// <summary>A machine that fails is left out, and the other events go on.</summary>
    void AddMachine(GameEventKinds.Entry entry)
    {
        BaseGameEventMachine? machine = null;
        try
        {
            machine = (BaseGameEventMachine)Activator.CreateInstance(entry.Machine)!;
            machine.Init(entry.Kind);
            if (RowToBind(entry.Kind) is { } row)
                machine.Reset(row.id);
            _eventMachines[entry.Kind] = machine;
        }
        catch (Exception error)
        {
            machine?.Dispose();
            Log.Error($"[KZMGameEventMachine.GameEventMachine_{entry.Kind}] {error.GetBaseException()}");
        }
    }

    /// <summary>The row that is on, or else the one that ended last.</summary>
    GameEvent? RowToBind(EGameEventId kind)
    {
        var rows = _enabledRows.FindAll(row => row.event_id == (int)kind);
        return rows.FindLast(row => row.IsLive) ?? rows.Where(row => row.EndAt < Now).MaxBy(row => row.EndAt);
    }

    // --- finding machines ----------------------------------------------------

    public BaseGameEventMachine? GetEventMachine(EGameEventId kind) => _eventMachines.GetValueOrDefault(kind);

    public BaseGameEventMachine? GetGameEventMachine(Type machineClass)
    {
        // By index: the map's timers ask, and an enumerator would be allocated each time.
        for (var i = 0; i < _eventMachines.Count; i++)
            if (_eventMachines.GetValueAtIndex(i).GetType() == machineClass)
                return _eventMachines.GetValueAtIndex(i);
        return null;
    }

    public T? GetGameEventMachine<T>()
        where T : BaseGameEventMachine => (T?)GetGameEventMachine(typeof(T));

    /// <summary>The usable machines of that class or interface, in the order of their kinds.</summary>
    public List<T> GetGameEventMachinesWithThisClass<T>() =>
        [.. _eventMachines.Values.Where(machine => machine.IsUsable).OfType<T>()];

    /// <summary>The machines that follow the player through a stage, usable or not.</summary>
    public List<IStageHooks> StageHooks => [.. _eventMachines.Values.OfType<IStageHooks>()];

    public List<IndicatorComponent> GetEnableIndicatorComponentMachine(Stage stage) =>
        GetGameEventMachinesWithThisClass<IndicatorComponent>().FindAll(machine => machine.CheckNeedIndicator(stage));

    // --- what is on ----------------------------------------------------------

    /// <summary>The rows of the events that can be played, and of the offers that can be bought.</summary>
    public int[] GetPlayingIds() =>
        [.. GetGameEventMachinesWithThisClass<BaseGameEventMachine>().Where(IsPlaying).Select(machine => machine.id)];

    /// <summary>The rows of the joined contests whose reward time has come.</summary>
    public int[] GetRewardingIds() =>
        [
            .. UsableJoinedContests()
                .Where(contest => contest.RewardComponent.GetRewardDateTime < Now)
                .Select(contest => contest.id),
        ];

    /// <summary>The earliest date there is for an event that has no reward time.</summary>
    public DateTime GetRewardDateTime(int eventId) =>
        GetEventMachine(BaseGameEventMachine.ConvertTo(eventId)) is ContestGameEventMachineBase contest
            ? contest.RewardComponent.GetRewardDateTime
            : DateTime.MinValue;

    static bool IsPlaying(BaseGameEventMachine machine)
    {
        if (machine.gameEvent!.contest_id == 0)
            return machine.GetComponent<GameEventSeasonDataComponent>()?.CheckPurchasable ?? true;

        return machine is ContestGameEventMachineBase { JoinComponent.IsJoined: true } contest
            && Now < contest.RewardComponent.GetRewardDateTime;
    }

    List<ContestGameEventMachineBase> UsableJoinedContests() =>
        GetGameEventMachinesWithThisClass<ContestGameEventMachineBase>()
            .FindAll(contest => contest.JoinComponent.IsJoined);

    // --- hot times -----------------------------------------------------------

    /// <summary>Whether the hot time runs and is still to be announced. It is true at most once in a season of the contest.</summary>
    public bool IsHotTimeEventToLive<TOwnerEvent, THotTimeEvent>()
        where TOwnerEvent : ContestGameEventMachineBase
        where THotTimeEvent : HotTimeContestGameEventMachineBase =>
        GetGameEventMachine<THotTimeEvent>() is { State: EGameEventState.Run } hotTime
        && GetGameEventMachine<TOwnerEvent>() is { } contest
        && hotTime.TakeAnnouncement(contest);

    /// <summary>1970 for a hot time that doesn't run.</summary>
    public DateTime GetHotTimeEventEndAt<THotTimeEvent>()
        where THotTimeEvent : BaseGameEventMachine =>
        GetGameEventMachine<THotTimeEvent>() is { State: EGameEventState.Run, gameEvent: { } row }
            ? row.EndAt
            : KZMCommon.Time1970;
}
