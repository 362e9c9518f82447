using Zemvora2.InGame.Handlers.Others;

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
        InitHandler(EOthersType.BLACK_HOLE);
        InitHandler(EOthersType.ICE_CREATOR);
        InitHandler(EOthersType.KIDNAPPER);
        Create();
    }

    public void InitHandler(EOthersType kind)
    {
        if (Kinds.HandlerOf(kind) is { } type)
            _handlers.Add(kind, type);
        else
            KzmDebug.LogError($"[ObstacleLayer] can not find Handler Type!!! type : {kind}");
    }

    /// <summary>Brings the actors on, as the stage has them.</summary>
    public void Create()
    {
        foreach (var record in gameEngine.StageData.IceCreatorData)
            GetHandler<IceCreatorHandler>()!.AddData(record);
        if (gameEngine.obstacleLayer.GetAllObstacleType().Contains(EObstacleType.KIDNAP_CAPSULE))
            GetHandler<KidnapperHandler>()!.Init();
        GetHandler<BlackHoleHandler>()!.Init(gameEngine.StageData.GetStage()!.blackHoleInfo);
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

    /// <summary>After the turn's steps a ship that has attacked leaves its blocks; it queues the next step itself.</summary>
    public bool IsNeedExecute()
    {
        if (GetHandler<KidnapperHandler>() is not { needTurnBlock: true } ship)
            return false;
        ship.needTurnBlock = false;
        ship.CreateTurnBlock();
        return true;
    }

    /// <summary>The stage is won; the ice creators leave.</summary>
    public void DisplayDestroyAnimation()
    {
        if (GetHandler<IceCreatorHandler>() is { } creators && creators.IsExist())
            creators.DestroyAll();
    }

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
