/*
 * Shows the flash object when an animation starts and hides it again at the moment named
 * EndAnimation. The moment named EventFunction runs the inherited _callback in between, without
 * hiding anything.
 */
namespace Zemvora2;

/// <summary>A flash that shows only while it plays.</summary>
public sealed class ThunderBlockAnimation : ObjectAnimation
{
    public Figure? animator
    {
        get => Animator;
        set => Animator = value;
    }

    public void PlayAnimation(string name, Action? eventCallback = null)
    {
        animator?.Object.SetActive(true);
        Play(name, eventCallback);
    }

    public void EventFunction() => _callback?.Invoke();

    public void EndAnimation() => animator?.Object.SetActive(false);

    /// <summary>
    /// Moments are matched by method name, so renaming either method also changes the moment it
    /// answers to.
    /// </summary>
    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(EventFunction) => EventFunction,
            nameof(EndAnimation) => EndAnimation,
            _ => null,
        };
}
