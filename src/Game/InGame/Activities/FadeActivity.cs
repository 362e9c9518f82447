namespace Zemvora2.InGame;

/// <summary>Changes the actor's alpha by one whole, towards the end alpha. Nobody waits for it.</summary>
public sealed class FadeActivity(float startAlpha, float endAlpha, float duration) : BaseActivity
{
    const float StepSeconds = 0.05f;

    /// <summary>Keeps a duration of whole steps from taking one more.</summary>
    const float Tolerance = 1e-4f;

    protected override bool OnRunning()
    {
        actor!.Run(Co_Fade(actor));
        return true;
    }

    IEnumerator Co_Fade(TileObject fading)
    {
        var (colour, alpha) = (fading.Color, startAlpha);
        var step = (endAlpha < startAlpha ? -StepSeconds : StepSeconds) / duration;
        for (var taken = 0; taken < duration / StepSeconds - Tolerance; taken++)
        {
            alpha += step;
            fading.Color = colour.WithAlpha(alpha);
            yield return Wait.Seconds(StepSeconds);
        }
    }
}
