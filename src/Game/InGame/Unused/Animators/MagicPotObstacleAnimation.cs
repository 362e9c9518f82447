/*
 * Plays numbered popcorn states, at once or from a queue. The clip's EndAnimation mark starts the
 * next state waiting, and its OnEvent mark calls the owner once. SetAnimator empties the queue, so
 * nothing reserved for one figure plays on another.
 */
namespace Zemvora2;

/// <summary>A pot that fills with popcorn. Reserved states follow each other.</summary>
public sealed class MagicPotObstacleAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Idle = 1,
        Ready_1,
        Ready_2,
        Ready_3,
        Create,
    }

    readonly Queue<EAnimation> _reserved = [];

    public Obstacle? ParentView { get; private set; }

    public void SetAnimator(Figure? animator)
    {
        Animator = animator;
        _reserved.Clear();
    }

    public void SetDefaultAnimation(Obstacle? parentView)
    {
        ParentView = parentView;
        PlayAnimation(EAnimation.Idle);
    }

    /// <summary>
    /// The enum's values are part of the names: Idle plays ani_Block_popcorn_1, Create
    /// ani_Block_popcorn_5. It leaves the callback alone.
    /// </summary>
    public void PlayAnimation(EAnimation animation) => Animator?.Play($"ani_Block_popcorn_{(int)animation}");

    public void ReserveAnimation(EAnimation animation, bool isForce, Action? eventCallback = null)
    {
        // Kept at once, even when the state has to wait, and in place of the callback before it.
        _callback = eventCallback;
        if (isForce)
            PlayAnimation(animation);
        else
            _reserved.Enqueue(animation);
    }

    public void EndAnimation()
    {
        if (_reserved.TryDequeue(out var next))
            PlayAnimation(next);
    }

    public void OnEvent() => CallBackOnce();

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(OnEvent) => OnEvent,
            nameof(EndAnimation) => EndAnimation,
            _ => null,
        };
}
