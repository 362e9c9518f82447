namespace Zemvora2;

/// <summary>Plays the long animations that change the board, one after another. The turn waits until all have ended.</summary>
public sealed partial class InGameAnimationController : Behaviour
{
    readonly List<InGameAnimationInfo> _animQueue = [];

    readonly Dictionary<EAnimation, bool> _playingAnimationSet = [];

    /// <summary>One entry for each item that plays: the last of a kind clears its mark, or the turn would end once for each.</summary>
    readonly List<EAnimation> _playingItems = [];

    public GameEngine gameEngine { get; set; } = null!;

    /// <summary>Comes once, when the next snow ball has been placed.</summary>
    public Action? completeCallback { get; set; }

    public void Initialize()
    {
        IsEnabled = false;
        _playingAnimationSet.Clear();
        _playingItems.Clear();
    }

    public void StopAnimation()
    {
        Initialize();
        _animQueue.Clear();
    }

    public void AddAnimationList(InGameAnimationInfo anim, bool asFirst = false) =>
        _animQueue.Insert(asFirst ? 0 : _animQueue.Count, anim);

    public void AddIdleAnimation(float time) => AddAnimationList(new() { id = EAnimation.IDLE, time = time });

    /// <summary>The next item starts with the next frame, also while an earlier one still plays.</summary>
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

    public bool IsExistAnimationWithThieName(EAnimation id) => _animQueue.Exists(item => item.id == id);

    public bool CheckQepHammerAnim() => IsExistAnimationWithThieName(EAnimation.QEP_HAMMER);

    /// <summary>The turn waits while a kind is marked as playing.</summary>
    public void SetIsPlay(EAnimation id, bool playing) => _playingAnimationSet[id] = playing;

    public bool IsAllAnimationDone() => !_playingAnimationSet.ContainsValue(true);

    /// <summary>Nothing waits and nothing plays.</summary>
    public bool CheckEmptyQueue() => _animQueue.Count == 0 && IsAllAnimationDone();

    protected override void OnFrame()
    {
        if (_animQueue.Count == 0 || GameEngine.IS_CLEARED)
            IsEnabled = false;
        else
            DisplayAnimaions();
    }

    /// <summary>Starts the first item. The queue rests until that has ended or something new is queued.</summary>
    public void DisplayAnimaions()
    {
        if (GameEngine.IS_CLEARED || gameEngine.blockBoard is null || _animQueue.Shift() is not { } item)
            return;
        IsEnabled = false;
        if (item.id == EAnimation.IDLE)
            gameEngine.RunTurn(Co_Delay(item.time), this);
        else if (item.id == EAnimation.EXPLODE_RANDOMBLIV_RANDOMBLIV_END)
            gameEngine.RunTurn(Co_EndSweeps(), this);
        else if (Play(item) is { } playback)
            gameEngine.RunTurn(Co_Hold(item.id, playback), this);
    }

    /// <summary>A pause holds back the items behind it, but not the turn.</summary>
    public IEnumerator Co_Delay(float seconds)
    {
        yield return Wait.Seconds(seconds);
        StartAnimations();
        if (_animQueue.Count == 0)
            gameEngine.gameFlowController?.isPlayingFlowAnimation = false;
    }

    IEnumerator Co_Hold(EAnimation id, IEnumerator playback)
    {
        yield return Co_Marked(id, playback);
        StartAnimations();
    }

    /// <summary>Lets the queue go on while this still plays; the turn waits for it all the same.</summary>
    public void GoOnBeside(EAnimation id, IEnumerator rest) => gameEngine.RunTurn(Co_Marked(id, rest), this);

    IEnumerator Co_Marked(EAnimation id, IEnumerator playback)
    {
        _playingItems.Add(id);
        SetIsPlay(id, true);
        try
        {
            yield return playback;
        }
        finally
        {
            _playingItems.Remove(id);
            SetIsPlay(id, _playingItems.Contains(id));
        }
    }
}
