/*
 * Runs one coroutine at a time that adds a fixed step to the shown number every 0.05 seconds until
 * the target is reached.
 */
using KZMFramework;

namespace Zemvora2;

/// <summary>A number that counts up to its new value; a lower one shows at once.</summary>
[Control("Rolling", With = "Text")]
public sealed class RollingText : Behaviour
{
    const float StepSeconds = 0.05f;

    Step? _running;

    /// <summary>Groups the thousands.</summary>
    [Word("comma")]
    public bool comma { get; set; }

    [Word("duration")]
    public float duration { get; set; } = 0.5f;

    public void Roll(int before, int after)
    {
        _running?.Stop();
        if (before == after)
            Show(after);
        else
            _running = Run(Co_Roll(before, after));
    }

    IEnumerator Co_Roll(int before, int after)
    {
        // From 0 to 250 in 0.5 seconds the step is 25, so ten ticks. A duration below one tick
        // counts as one tick. A lower target makes the step 1, and Math.Min lands on it at once.
        var step = Math.Max(1, (long)(StepSeconds / Math.Max(duration, StepSeconds) * ((long)after - before)));
        for (var value = before; value != after; )
        {
            value = (int)Math.Min(value + step, after);
            Show(value);
            yield return Wait.Seconds(StepSeconds);
        }
    }

    void Show(int value) => Get<Label>()!.Text = comma ? KZMExtension.ToCommaString(value) : $"{value}";
}
