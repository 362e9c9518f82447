namespace Zemvora2.Common;

public interface IStateData
{
    string State { get; set; }
    Action? EndCallback { get; set; }

    /// <summary>None or empty ends the run.</summary>
    string? NextState { get; set; }
}

public sealed class CoroutineStateData(
    string state,
    Func<IEnumerator>? function,
    Action? endCallback,
    string? nextState
) : IStateData
{
    public Func<IEnumerator>? Function { get; set; } = function;
    public string State { get; set; } = state;
    public Action? EndCallback { get; set; } = endCallback;
    public string? NextState { get; set; } = nextState;
}

/// <summary>Runs named states, each of which says which comes next.</summary>
public abstract class StateHelper : Behaviour
{
    public virtual void SetData<T>(IDictionary<string, T> states, T[]? data)
        where T : IStateData
    {
        foreach (var state in data ?? [])
            states[state.State] = state;
    }

    public abstract void Play(string? state = null);

    public abstract void Stop();

    public abstract void Clear();
}

/// <summary>Each state is a sequence. A state without one ends the run.</summary>
public sealed class CoroutineStateHelper : StateHelper
{
    readonly OrderedDictionary<string, CoroutineStateData> _stateDataSet = [];
    Step? _running;

    public void SetData(params CoroutineStateData[]? data) => SetData(_stateDataSet, data);

    /// <summary>Without a name it begins with the first state that it was given.</summary>
    public override void Play(string? state = null) =>
        _running = Run(Co_Run(state ?? _stateDataSet.Keys.FirstOrDefault()));

    public override void Stop()
    {
        _running?.Stop();
        _running = null;
    }

    public override void Clear()
    {
        Stop();
        _stateDataSet.Clear();
    }

    IEnumerator Co_Run(string? name)
    {
        while (!name.IsNullOrEmpty() && _stateDataSet.GetValueOrDefault(name) is { Function: not null } state)
        {
            yield return state.Function();
            state.EndCallback?.Invoke();
            name = state.NextState;
        }
    }
}
