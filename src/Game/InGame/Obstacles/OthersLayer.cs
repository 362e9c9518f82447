namespace Zemvora2.InGame.Layer;

/// <summary>Owns the actors that belong to the whole stage: black hole, kidnapper, ice creators.</summary>
public sealed class OthersLayer : Behaviour, IGameFlowSubscriber
{
    public GameEngine gameEngine { get; set; } = null!;

    public void Init(GameEngine engine) => gameEngine = engine;
    public void StartFlow(EOthersType kind) => gameEngine.gameFlowController!.AddFlow(EGameFlow.FLOW_OTHER_START);
    public IReadOnlyCollection<string> GetHandlerNames() => [];
    public bool IsNeedExecute() => false;
    public void DisplayDestroyAnimation() { }
    public void ResetHandler() { }
    public void Clear() { }
    public void OnBeforeGameFlowExecute(EGameFlow step) { }
    public void OnAfterGameFlowExecute(EGameFlow step) { }
}
