namespace Zemvora2.InGame;

/// <summary>Hears of the steps that the engine itself carries out.</summary>
public interface IGameFlowSubscriber
{
    void OnBeforeGameFlowExecute(EGameFlow step);
    void OnAfterGameFlowExecute(EGameFlow step);
}
