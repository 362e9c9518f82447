/*
 * Dispatches named events to two separate sets of receivers: ExcuteState reaches only the
 * listeners, ExcuteStateFuncs only the callbacks. AddState fills both and nothing here removes an
 * entry, so a receiver added twice is called twice.
 */
namespace Zemvora2;

public interface IListener
{
    void OnEvent(string state, object? param);
}

/// <summary>Keeps listeners and callbacks by the name of a state, and calls them in the order in which they were added.</summary>
public sealed class StateManager
{
    readonly Dictionary<string, List<IListener?>> _listenerList = [];
    readonly Dictionary<string, List<Action<string, object?>?>> _funcList = [];

    public int State { get; set; }

    public void AddState(string state, IListener? listener) => ListOf(_listenerList, state).Add(listener);

    public void AddState(string state, Action<string, object?>? callback) => ListOf(_funcList, state).Add(callback);

    public void ExcuteState(string state, object? param)
    {
        // The copy lets a listener add another for the same state while it runs, which would
        // otherwise break the enumeration. The newcomer is first called next time.
        foreach (var listener in ListOf(_listenerList, state).ToArray())
            listener?.OnEvent(state, param);
    }

    public void ExcuteStateFuncs(string state, object? param)
    {
        foreach (var callback in ListOf(_funcList, state).ToArray())
            callback?.Invoke(state, param);
    }

    /// <summary>
    /// An unknown name gets an empty list stored under it, even if it is only executed.
    /// </summary>
    static List<T> ListOf<T>(Dictionary<string, List<T>> lists, string state) =>
        lists.TryGetValue(state, out var list) ? list : lists[state] = [];
}
