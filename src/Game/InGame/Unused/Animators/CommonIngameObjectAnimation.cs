/*
 * Plays named states at a chosen speed, with the resting state and the sound set at creation. The
 * clip's marks EndAnimation and PlaySound call the owner and start the sound; an empty name leaves
 * either out.
 */
namespace Zemvora2;

/// <summary>Any object with a state of rest and one sound.</summary>
public sealed class CommonIngameObjectAnimation : ObjectAnimation
{
    public string DefaultAnimation { get; init; } = "";
    public string SoundName { get; init; } = "";

    public void PlayAnimation(string name, Action? callback = null, float timeScale = 1)
    {
        Play(name, callback);
        // Set at each play, so a speed from an earlier one doesn't carry over.
        Animator?.Speed = timeScale;
    }

    public void StartIdleAnimation()
    {
        if (!DefaultAnimation.IsNullOrEmpty())
            PlayAnimation(DefaultAnimation);
    }

    public void EndAnimation() => _callback?.Invoke();

    public void PlaySound()
    {
        if (!SoundName.IsNullOrEmpty())
            SoundManager.Instance.Play(SoundName, Sounds);
    }

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(EndAnimation) => EndAnimation,
            nameof(PlaySound) => PlaySound,
            _ => null,
        };
}
