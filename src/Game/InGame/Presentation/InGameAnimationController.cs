namespace Zemvora2;

/// <summary>Plays the long animations that change the board, one after another. The turn waits until all have ended.</summary>
public sealed partial class InGameAnimationController : Behaviour
{
    readonly List<InGameAnimationInfo> _animQueue = [];

    /// <summary>The item that holds the queue; the next one starts when it lets go.</summary>
    Step? _holding;

    /// <summary>Items that have let go of the queue but still play.</summary>
    int _playing;

    public GameEngine gameEngine { get; set; } = null!;

    public void Initialize()
    {
        _animQueue.Clear();
        (_holding, _playing, IsEnabled) = (null, 0, false);
    }

    public void AddAnimationList(InGameAnimationInfo anim, bool asFirst = false) =>
        _animQueue.Insert(asFirst ? 0 : _animQueue.Count, anim);

    public void AddIdleAnimation(float time) => AddAnimationList(new() { id = EAnimation.IDLE, time = time });

    public void StartAnimations() => IsEnabled = true;

    /// <summary>An equal item waits already: the same kind for the same first cell.</summary>
    public bool IsExistAnimation(InGameAnimationInfo anim)
    {
        foreach (var other in _animQueue)
            if (
                other.id == anim.id
                && other.indexs.Count > 0
                && anim.indexs.Count > 0
                && other.indexs[0] == anim.indexs[0]
            )
                return true;
        return false;
    }

    /// <summary>Nothing waits and nothing plays.</summary>
    public bool CheckEmptyQueue() => _animQueue.Count == 0 && _playing == 0 && _holding is not { IsDone: false };

    protected override void OnFrame()
    {
        if (GameEngine.IS_CLEARED || _holding is { IsDone: false })
            return;
        if (_animQueue.Count == 0)
        {
            IsEnabled = false;
            return;
        }
        var item = _animQueue.Shift()!;
        _holding = gameEngine.RunTurn(Play(item), this);
    }

    /// <summary>Lets the queue go on while this still plays; the turn waits for it all the same.</summary>
    public void GoOnBeside(IEnumerator rest) => gameEngine.RunTurn(Counted(rest), this);

    IEnumerator Counted(IEnumerator rest)
    {
        _playing++;
        try
        {
            yield return rest;
        }
        finally
        {
            _playing--;
        }
    }
}
