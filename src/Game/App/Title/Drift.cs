namespace Zemvora2;

/// <summary>Moves its node slowly to and fro. A few small steps a second do for that, and between them nothing has to be drawn.</summary>
[Control("Drift", Key = "drift")]
public sealed class Drift : Behaviour
{
    const double StepSeconds = 0.25,
        RoundSeconds = 120;

    /// <summary>How far to each side.</summary>
    [Word("drift")]
    public float Distance { get; set; }

    protected override void OnStart() => Run(Co_Drift());

    IEnumerator Co_Drift()
    {
        var middle = Object.Position2;
        for (var seconds = 0.0; ; seconds += StepSeconds)
        {
            Object.Position2 = middle + new Vector2(Distance * (float)Math.Sin(seconds / RoundSeconds * Math.Tau), 0);
            yield return Wait.Seconds(StepSeconds);
        }
    }
}
