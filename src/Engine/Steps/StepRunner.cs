using System.Collections;

namespace Engine;

/// <summary>Advances every running step once a frame, in the order in which they were started.</summary>
public static class StepRunner
{
    static readonly List<Step> _steps = [];

    /// <summary>Starts a sequence that belongs to nobody and ends only by itself.</summary>
    public static Step Start(IEnumerator sequence) => Start(null, sequence);

    internal static Step Start(Behaviour? owner, IEnumerator sequence)
    {
        var step = new Step(owner, sequence);
        if (owner is { Object: { IsDestroyed: true } or { IsActive: false } })
        {
            Log.Warning($"{owner.GetType().Name} is off and starts no sequence");
            step.Stop();
            return step;
        }
        step.Advance();
        if (!step.IsDone)
            _steps.Add(step);
        return step;
    }

    internal static void StopAll(Behaviour owner)
    {
        for (var i = 0; i < _steps.Count; i++)
            if (_steps[i].Owner == owner)
                _steps[i].Stop();
    }

    internal static void Clear() => _steps.Clear();

    internal static void Advance()
    {
        for (int i = 0, count = _steps.Count; i < count; i++)
        {
            var step = _steps[i];
            if (step.Owner is { IsAlive: false })
                step.Stop();
            else if (!step.WaitsForFrameEnd)
                step.Advance();
        }
        _steps.RemoveAll(static step => step.IsDone);
    }

    internal static void EndFrame()
    {
        for (int i = 0, count = _steps.Count; i < count; i++)
            if (_steps[i].WaitsForFrameEnd)
                _steps[i].Advance();
    }
}
