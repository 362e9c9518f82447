/*
 * Plays the TNT_ states of a figure, such as TNT_boom for boom, and calls the owner back when the
 * clip marks EndBoom.
 */
namespace Zemvora2;

/// <summary>A bundle of dynamite.</summary>
public sealed class BlivObstacleAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        idle = 1,
        ready,
        boom,
        hit,
        back,
    }

    public Obstacle? ParentView { get; private set; }

    public void SetAnimator(Obstacle? obstacleView, Figure? animator) =>
        (ParentView, Animator) = (obstacleView, animator);

    public void PlayAnimation(EAnimation animation, Action? callback = null) => Play($"TNT_{animation}", callback);

    /// <summary>
    /// The callback stays kept after the call, until the next play replaces it.
    /// </summary>
    public void EndBoom() => _callback?.Invoke();

    protected override Action? OperationOf(string moment) => moment == nameof(EndBoom) ? EndBoom : null;
}
