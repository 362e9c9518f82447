using System.Collections;

namespace Engine;

/// <summary>
/// A running sequence. It yields nothing for the next frame, an <see cref="IWait"/>, a <see cref="Task"/>,
/// another sequence (which it runs inside itself) or another step. Stopping it disposes it, innermost first,
/// so that <c>using</c> and <c>finally</c> always give back what was taken.
/// </summary>
public sealed class Step : IWait
{
    readonly Stack<IEnumerator> _stack = new();
    readonly Type _sequence;
    object? _waiting;
    bool _isRunning;

    internal Step(Behaviour? owner, IEnumerator sequence)
    {
        Owner = owner;
        _sequence = sequence.GetType();
        _stack.Push(sequence);
    }

    public Behaviour? Owner { get; }
    public bool IsDone { get; private set; }

    /// <summary>Why it ended early, if it failed.</summary>
    public Exception? Error { get; private set; }

    /// <summary>For those who wait on a step and go on even when it failed.</summary>
    public IWait Settled => Wait.For(() => IsDone);

    internal bool WaitsForFrameEnd => _waiting == Wait.FrameEnd;

    internal void Advance()
    {
        if (IsDone || _isRunning)
            return;
        _isRunning = true;
        try
        {
            if (IsReady())
                Continue();
        }
        catch (Exception error)
        {
            Error = error;
            Log.Exception(error, $"{Name} failed");
            IsDone = true;
        }
        _isRunning = false;
        if (IsDone)
            GiveBack();
    }

    /// <summary>Runs until the next wait, or until the sequence is over or has stopped itself.</summary>
    void Continue()
    {
        while (!IsDone)
        {
            var current = _stack.Peek();
            if (!current.MoveNext())
            {
                (_stack.Pop() as IDisposable)?.Dispose();
                IsDone |= _stack.Count == 0;
            }
            else if (current.Current is IEnumerator inner)
                _stack.Push(inner);
            else
            {
                _waiting = current.Current;
                if (_waiting is null || _waiting == Wait.FrameEnd || !IsReady())
                    return;
            }
        }
    }

    bool IsReady()
    {
        switch (_waiting)
        {
            case Step step:
                if (!step.IsDone)
                    return false;
                if (step.Error is not null)
                    throw new InvalidOperationException($"{step.Name}, which it waited for, failed", step.Error);
                return true;
            case IWait wait:
                return wait.IsDone;
            case Task task:
                if (!task.IsCompleted)
                    return false;
                task.GetAwaiter().GetResult();
                return true;
            case null:
                return true;
            default:
                return _waiting == Wait.FrameEnd
                    ? true
                    : throw new InvalidOperationException($"a sequence can't wait for {_waiting}");
        }
    }

    /// <summary>A sequence that stops itself goes on to its next wait and ends there.</summary>
    public void Stop()
    {
        IsDone = true;
        if (!_isRunning)
            GiveBack();
    }

    void GiveBack()
    {
        while (_stack.Count > 0)
        {
            try
            {
                (_stack.Pop() as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, $"{Name} failed to clean up");
            }
        }
    }

    /// <summary>The method that makes the sequence.</summary>
    string Name
    {
        get
        {
            var name = _sequence.Name;
            var end = name.IndexOf('>');
            return $"{_sequence.DeclaringType?.Name}.{(name.StartsWith('<') && end > 1 ? name[1..end] : name)}";
        }
    }
}
