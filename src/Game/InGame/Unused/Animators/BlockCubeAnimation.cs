/*
 * Plays one state on two figures at once and lets further states wait in a queue. ReserveAnimation
 * either plays a state or queues it, and the clip's EndAnimation mark starts the next one waiting.
 * The RemoveObject mark destroys the obstacle given to SetDefaultAnimation.
 */
namespace Zemvora2;

/// <summary>A cloud and the block on it, two figures that play in step. Reserved states follow each other.</summary>
public sealed class BlockCubeAnimation : ObjectAnimation
{
    public enum EAnimation
    {
        Idle,
        Ready,
        Create,
    }

    readonly Queue<EAnimation> _reserved = [];
    Figure? _blockAnimator;
    Obstacle? _parent;

    public void SetAnimator(Figure? baseAnimator, Figure? blockAnimator)
    {
        (Animator, _blockAnimator) = (baseAnimator, blockAnimator);
        // States reserved for the figures before must not play on the new ones.
        _reserved.Clear();
    }

    public void SetDefaultAnimation(Obstacle? parentView)
    {
        _parent = parentView;
        StartIdleAnimation();
    }

    public void StartIdleAnimation() => PlayAnimation(EAnimation.Idle);

    public void PlayAnimation(EAnimation animation)
    {
        // Needs both figures, or neither starts. Ready gives Cloud_Object_1_Ready_1 on the base
        // and Cloud_Object_2_Ready_1 on the block.
        if (_blockAnimator is not null && Play($"Cloud_Object_1_{animation}_1"))
            _blockAnimator.Play($"Cloud_Object_2_{animation}_1");
    }

    public void ReserveAnimation(EAnimation animation, bool isForce)
    {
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

    public void RemoveObject() => _parent?.Destroy();

    protected override Action? OperationOf(string moment) =>
        moment switch
        {
            nameof(EndAnimation) => EndAnimation,
            nameof(RemoveObject) => RemoveObject,
            _ => null,
        };
}
