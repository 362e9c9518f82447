using KZMFramework;

namespace Zemvora2;

/// <summary>A number that counts up or down to its new value.</summary>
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
        _running = Run(Co_Roll(before, after));
    }

    IEnumerator Co_Roll(int before, int after)
    {
        var label = Get<Label>()!;
        var steps = Math.Max(1, (int)MathF.Round(duration / StepSeconds));
        for (var step = 1; step <= steps; step++)
        {
            var value = before + (int)((long)(after - before) * step / steps);
            label.Text = comma
                ? KZMExtension.ToCommaString(value)
                : value.ToString(System.Globalization.CultureInfo.InvariantCulture);
            yield return Wait.Seconds(StepSeconds);
        }
    }
}
