using R3;
using ServerStatics;

namespace Zemvora2;

// The moments of the rows, and the messages that tell of them.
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

    /// <summary>Published when the row of that id gets there. Its machine is bound anew only afterwards.</summary>
    public readonly record struct Message(int id, EState state);

    sealed record ChangeStateData(GameEvent Row, EState NewState, DateTime DueDate);

    static readonly TimeSpan PollInterval = TimeSpan.FromSeconds(0.5);

    readonly List<ChangeStateData> _changeStateDatas = [];
    readonly Dictionary<int, IDisposable> _eventReceiverDic = [];
    IDisposable? _stateUpdater;

    /// <summary>A receiver may ask for a reset while the queue is walked; the reset then waits for the end of the walk.</summary>
    bool _isTellingMoments;
    Action? _postponedReset;

    /// <summary>Tells of every row that is in play.</summary>
    public void SendPayingMessageToEventReceiver()
    {
        foreach (var id in GetPlayingIds())
            Broker.Publish(new Message(id, EState.AT_START));
    }

    /// <summary>Tells of every row that gives its rewards.</summary>
    public void SendRewardingMessageToEventReceiver()
    {
        foreach (var id in GetRewardingIds())
            Broker.Publish(new Message(id, EState.AT_REWARD));
    }

    /// <summary>Passes on the messages of one row, until the handle is removed or the scheduler is reset.</summary>
    public int AddEventReceiver(int rowId, Action<Message>? callback)
    {
        var subscription = Broker
            .Receive<Message>()
            .Where(message => message.id == rowId)
            .Subscribe(message => callback?.Invoke(message));
        var handle = subscription.GetHashCode();
        _eventReceiverDic[handle] = subscription;
        return handle;
    }

    public void RemoveEventReceiver(int handle)
    {
        if (_eventReceiverDic.Remove(handle, out var subscription))
            subscription.Dispose();
    }

    void ClearEventReceivers()
    {
        foreach (var subscription in _eventReceiverDic.Values)
            subscription.Dispose();
        _eventReceiverDic.Clear();
    }

    void ClearEventTrigger()
    {
        _stateUpdater?.Dispose();
        _changeStateDatas.Clear();
    }

    /// <summary>Queues what is to come of the next row of each kind, and tells what is on already.</summary>
    void ResetEventTrigger()
    {
        ClearEventTrigger();
        var now = Now;
        var nextRows = _enabledRows
            .Where(row => row.EndAt >= now)
            .GroupBy(row => row.event_id)
            .Select(rows => rows.MinBy(row => row.StartAt)!);
        _changeStateDatas.AddRange(nextRows.SelectMany(MomentsOf).Where(moment => moment.DueDate > now));
        if (_changeStateDatas.Count > 0)
            _stateUpdater = Observable.Interval(PollInterval, Time.Clock).Subscribe(_ => Poll());

        SendPayingMessageToEventReceiver();
        SendRewardingMessageToEventReceiver();
    }

    /// <summary>Moments that fall due in the same poll are told in this order, not by their dates.</summary>
    static IEnumerable<ChangeStateData> MomentsOf(GameEvent row)
    {
        yield return new(row, EState.AT_START, row.StartAt);
        yield return new(row, EState.AT_END, row.EndAt);
        if (row.contest_id < 1)
            yield break;
        yield return new(row, EState.AT_REWARD, row.RewardAt);
        yield return new(row, EState.AT_ATTENDANCE_END, row.AttendanceEndAt);
    }

    void Poll()
    {
        if (IsAnythingDue() || _postponedReset is not null || _changeStateDatas.Count == 0)
            TellDueMoments();
    }

    bool IsAnythingDue()
    {
        foreach (var moment in _changeStateDatas)
            if (IsDue(moment))
                return true;
        return false;
    }

    bool IsDue(ChangeStateData moment) => moment.DueDate <= Now && MachineOf(moment) is not null;

    void TellDueMoments()
    {
        var due = _changeStateDatas.FindAll(IsDue);
        _isTellingMoments = true;
        try
        {
            due.ForEach(Tell);
        }
        finally
        {
            _isTellingMoments = false;
        }

        if (_postponedReset is { } reset)
        {
            _postponedReset = null;
            reset();
        }
        else if (due.Exists(moment => moment.NewState == EState.AT_END))
            ResetEventTrigger();
        else if (_changeStateDatas.Count == 0)
            _stateUpdater?.Dispose();
    }

    void Tell(ChangeStateData moment)
    {
        Broker.Publish(new Message(moment.Row.id, moment.NewState));
        _changeStateDatas.Remove(moment);
        if (moment.NewState is EState.AT_START or EState.AT_REWARD)
            MachineOf(moment)?.Reset(moment.Row.id);
    }

    BaseGameEventMachine? MachineOf(ChangeStateData moment) =>
        GetEventMachine(BaseGameEventMachine.ConvertTo(moment.Row.event_id));
}
