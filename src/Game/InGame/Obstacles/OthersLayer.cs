namespace Zemvora2.InGame.Layer;

/// <summary>Owns the actors that belong to the whole stage and stand on no cell of it.</summary>
public sealed class OthersLayer : Behaviour, IGameFlowSubscriber
{
    readonly HandlerSet<EOthersType, OthersHandler> _handlers;

    public OthersLayer() => _handlers = new(this);

    public GameEngine gameEngine { get; private set; } = null!;

    public void Init(GameEngine engine)
    {
        gameEngine = _handlers.GameEngine = engine;
        foreach (var kind in Enum.GetValues<EOthersType>())
            if (Kinds.HandlerOf(kind) is { } type)
                _handlers.Add(kind, type).Create();
    }

    /// <summary>Lets the actors of a kind take their turn; what the kind names comes next.</summary>
    public void StartFlow(EOthersType kind)
    {
        if (_handlers.Find(kind) is { } handler && handler.CheckFlowToStart())
            handler.StartFlow(gameEngine.gameFlowController!.AddFlow, false);
        else
            gameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_OTHER_START);
    }

    /// <summary>The steps that they take in a turn.</summary>
    public List<string> GetHandlerNames() => [.. _handlers.Kinds.Select(static kind => $"FLOW_OTHER_{kind}")];

    public T? GetHandler<T>()
        where T : OthersHandler => _handlers.Find<T>();

    /// <summary>Starts the first that still has work after the turn's steps.</summary>
    public bool IsNeedExecute()
    {
        for (var i = 0; i < _handlers.Count; i++)
            if (_handlers[i].Execute())
                return true;
        return false;
    }

    /// <summary>The stage is won; whatever could still disturb the bonus goes.</summary>
    public void DisplayDestroyAnimation() => _handlers.ForEach(static handler => handler.DestroyAll());

    public void OnBeforeGameFlowExecute(EGameFlow step) =>
        _handlers.StartSubscribers(step, Handler.ESubscribeType.Before);

    public void OnAfterGameFlowExecute(EGameFlow step) =>
        _handlers.StartSubscribers(step, Handler.ESubscribeType.After);

    public void ResetHandler() => _handlers.ForEach(static handler => handler.Reset());

    public void Clear()
    {
        _handlers.ForEach(static handler => handler.Dispose());
        _handlers.Clear();
    }
}

/// <summary>Acts for all actors of one kind.</summary>
public abstract class OthersHandler : Handler
{
    public OthersLayer Layer => (OthersLayer)Parent;

    /// <summary>Brings the actors on, as the stage has them.</summary>
    public abstract void Create();

    /// <summary>Starts what is left to do after the turn's steps; false when there is nothing.</summary>
    public virtual bool Execute() => false;

    public virtual void DestroyAll() { }
}
