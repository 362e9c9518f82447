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
        if (IsDone) return;
        try
        {
            if (!IsReady()) return;
            while (!IsDone)
            {
                var current = _stack.Peek();
                if (current.MoveNext())
                {
                    if (IsDone) return; // stopped from inside
                    if (current.Current is IEnumerator inner) { _stack.Push(inner); continue; }
                    _waiting = current.Current;
                    if (_waiting is null || _waiting == Wait.FrameEnd || !IsReady()) return;
                }
                else
                {
                    if (IsDone) return;
                    (_stack.Pop() as IDisposable)?.Dispose();
                    if (_stack.Count == 0) IsDone = true;
                }
            }
        }
        catch (Exception error)
        {
            Error = error;
            Log.Exception(error, $"{Name} failed");
            Stop();
        }
    }

    bool IsReady()
    {
        switch (_waiting)
        {
            case Step step:
                if (!step.IsDone) return false;
                if (step.Error is not null) throw new InvalidOperationException($"{step.Name}, which it waited for, failed", step.Error);
                return true;
            case IWait wait: return wait.IsDone;
            case Task task:
                if (!task.IsCompleted) return false;
                task.GetAwaiter().GetResult();
                return true;
            default: return true;
        }
    }

    public void Stop()
    {
        IsDone = true;
        while (_stack.Count > 0)
        {
            // A sequence that stops itself can't be disposed while it runs; the runtime refuses that.
            try { (_stack.Pop() as IDisposable)?.Dispose(); }
            catch (NotSupportedException) { }
            catch (Exception error) { Log.Exception(error, $"{Name} failed to clean up"); }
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
