/*
 * Each method starts a tween on a canvas group's object; for a group that doesn't exist nothing
 * starts, and the callback doesn't come either.
 */
namespace Zemvora2;

/// <summary>Lifts a part of a view and lets it fade.</summary>
public static class ComponentEffectHelper
{
    /// <summary>
    /// The distance is added to the position at the time of the call: from y 10, an inValue of 30
    /// ends at 40.
    /// </summary>
    public static void MoveUp(
        CanvasGroup? inCanvasGroup,
        float inValue,
        float inDuration,
        Ease inEase,
        Action? inCallback = null
    )
    {
        if (inCanvasGroup.Exists())
            inCanvasGroup
                .Object.MoveTo(inCanvasGroup.Object.Position2 + new Vector2(0, inValue), inDuration)
                .Ease(inEase)
                .OnDone(() => inCallback?.Invoke());
    }

    /// <summary>
    /// Here inValue is the alpha to end at, not a change, so one above the current alpha fades in.
    /// </summary>
    public static void FadeOut(
        CanvasGroup? inCanvasGroup,
        float inValue,
        float inDuration,
        Ease inEase,
        Action? inCallback = null
    )
    {
        if (inCanvasGroup.Exists())
            Tween
                .Value(
                    inCanvasGroup.Object,
                    () => inCanvasGroup.Alpha,
                    alpha => inCanvasGroup.Alpha = alpha,
                    inValue,
                    inDuration
                )
                .Ease(inEase)
                .OnDone(() => inCallback?.Invoke());
    }
}
