/*
 * Starts tweens bound to a part's object: Lift builds the vertical move that both MoveUp forms
 * finish with a callback, and FadeOut drives the alpha. For a part that doesn't exist no tween
 * starts, so the callback doesn't run either.
 */
namespace Zemvora2;

/// <summary>Lifts a part of a view and lets it fade.</summary>
public static class ComponentEffectHelper
{
    public static void MoveUp(Behaviour? inComponent, float inValue, float inDuration, Action? inCallback = null) =>
        Lift(inComponent, inValue, inDuration)?.OnDone(() => inCallback?.Invoke());

    public static void MoveUp(
        CanvasGroup? inCanvasGroup,
        float inValue,
        float inDuration,
        Ease inEase,
        Action? inCallback = null
    ) => Lift(inCanvasGroup, inValue, inDuration)?.Ease(inEase).OnDone(() => inCallback?.Invoke());

    /// <summary>
    /// The goal is fixed at the call: from height 10 a way of 5 ends at 15, but a second call made
    /// at 12 aims at 17.
    /// </summary>
    static Tween? Lift(Behaviour? part, float way, float seconds) =>
        part.Exists()
            ? Tween.Value(
                part.Object,
                () => part.Object.Position.Y,
                part.Object.SetLocalY,
                part.Object.Position.Y + way,
                seconds
            )
            : null;

    /// <summary>
    /// inValue is the alpha to end at, not an amount to take off.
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
