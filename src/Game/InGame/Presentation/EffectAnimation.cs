namespace Zemvora2;

/// <summary>One passing effect over the board: a figure that is used again once it has been put away. Waiting on it waits for the end of its label.</summary>
public sealed class EffectAnimation(Figure figure) : Behaviour, IWait
{
    Action? _complete,
        _trigger;
    bool _hides;

    public Figure Figure { get; } = figure;
    public bool IsFree => !Object.ActiveSelf;
    public bool IsDone => !Figure.IsPlaying;

    protected override void OnCreate() => Figure.Event += Listen;

    /// <summary>Plays a label and stays; whoever plays it puts it away.</summary>
    public EffectAnimation Play(string label, float speed = 1)
    {
        Figure.Speed = speed;
        (_complete, _trigger, _hides) = (null, null, false);
        Figure.Play(label);
        return this;
    }

    /// <summary>Plays a label once and goes. The trigger comes at the label's first marked moment.</summary>
    public void PlayAndHide(string label, Action? complete = null, Action? trigger = null)
    {
        (_complete, _trigger, _hides) = (complete, trigger, true);
        Figure.Play(label, plays: 1);
    }

    public void Hide()
    {
        Figure.Stop();
        (_complete, _trigger) = (null, null);
        Object.SetActive(false);
    }

    void Listen(Figure _, string name)
    {
        if (name == DBEvent.TRIGGER)
        {
            var trigger = _trigger;
            _trigger = null;
            trigger?.Invoke();
        }
        else if (name == "complete" && _hides)
        {
            var complete = _complete;
            Hide();
            complete?.Invoke();
        }
    }
}
