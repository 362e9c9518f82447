namespace Zemvora2.Util;

/// <summary>A sequence that runs another one and then an action.</summary>
public class CoroutineAction : IEnumerator
{
    IEnumerator? _inner;

    public Func<IEnumerator>? MainAction { get; set; }
    public Action? FinishAction { get; set; }
    public virtual object? Current => _inner?.Current;

    public virtual bool MoveNext()
    {
        _inner ??= MainAction?.Invoke();
        if (_inner?.MoveNext() == true)
            return true;
        FinishAction?.Invoke();
        return false;
    }

    public virtual void Reset()
    {
        MainAction = null;
        FinishAction = null;
    }
}

/// <summary>A sequence after which a step of the turn is queued.</summary>
public sealed class AddGameFlowAtferCoroutineAction : CoroutineAction
{
    public AddGameFlowAtferCoroutineAction(GameEngine gameEngine, EGameFlow flow) =>
        FinishAction = () => gameEngine.gameFlowController?.AddFlow(flow);
}
