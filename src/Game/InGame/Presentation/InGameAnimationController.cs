namespace Zemvora2;

/// <summary>Plays the long animations that change the board, one after another. The turn waits until it is empty.</summary>
public sealed class InGameAnimationController : Behaviour
{
    readonly List<InGameAnimationInfo> _animQueue = [];

    public GameEngine gameEngine { get; set; } = null!;

    public void Initialize() => IsEnabled = false;
    public void AddAnimationList(InGameAnimationInfo anim, bool asFirst = false) => _animQueue.Insert(asFirst ? 0 : _animQueue.Count, anim);
    public void AddIdleAnimation(float time) => AddAnimationList(new() { id = EAnimation.IDLE, time = time });
    public void StartAnimations() => IsEnabled = true;
    public bool IsExistAnimation(InGameAnimationInfo anim) =>
        _animQueue.Exists(other => other.id == anim.id && other.indexs.Count > 0 && anim.indexs.Count > 0 && other.indexs[0] == anim.indexs[0]);
    public bool CheckEmptyQueue() => _animQueue.Count == 0;
}
