using Zemvora2.Common;

namespace Zemvora2;

/// <summary>Small effects that the popups of the candy factory share.</summary>
static class CandyFactoryEffects
{
    const float GlowStep = 0.05f;
    const int GlowSteps = 10;
    const float FloatDistance = 20;
    const float FloatedAlpha = 0.2f;

    public static void PlayUiSound(string clip) => SoundManager.Instance.PlayWithClipAtGroup($"{clip}@ui");

    public static Reply PlayOnce(SimpleSpine figure, string animation)
    {
        var played = new Reply();
        figure.PlayAnimation(animation, played.Take);
        return played;
    }

    /// <summary>Down to half and up again, for ever.</summary>
    public static IEnumerator Co_GlowHighlight(Action<float> setAlpha)
    {
        for (var step = 0; ; step = (step + 1) % (2 * GlowSteps))
        {
            setAlpha(1 - GlowStep * Math.Min(step, 2 * GlowSteps - step));
            yield return Wait.Seconds(GlowStep);
        }
    }

    /// <summary>Shows the group at a place of its parent, from where it rises and fades.</summary>
    public static Tween FloatUp(CanvasGroup group, Vector2 from, double seconds, Ease fading)
    {
        Tween.KillAll(group.Object);
        group.SetActive(true);
        Show(0);
        return Tween.Run(group.Object, seconds, Show).Ease(Eases.Linear);

        void Show(float part)
        {
            group.Object.Position2 = from + new Vector2(0, FloatDistance * part);
            group.Alpha = float.Lerp(1, FloatedAlpha, fading(part));
        }
    }
}
