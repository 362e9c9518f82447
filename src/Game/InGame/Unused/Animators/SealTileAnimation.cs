/*
 * Plays the seal's states by name and tells the owner when the clip marks the bounce, not when the
 * state ends. The mark calls each callback once, and PlaySound is a mark of its own.
 */
namespace Zemvora2;

/// <summary>A seal that comes up from its hole and bounces a block.</summary>
public sealed class SealTileAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        seal_none,
        seal_out,
        seal_fail,
    }

    public void SetDefaultAnimation() => Play(nameof(EAnimation.seal_none));

    public void PlayAnimation(string name, Action? callback = null) => Play(name, callback);

    public void OnBlockBounceEvent() => CallBackOnce();

    public void PlaySound() => SoundManager.Instance.Play("SE_Dirt", Sounds);

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(OnBlockBounceEvent) => OnBlockBounceEvent,
            nameof(PlaySound) => PlaySound,
            _ => null,
        };
}
