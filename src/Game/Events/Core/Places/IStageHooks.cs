using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A machine that follows the player through a stage. It is called whether its event is on or not, and takes the hooks that it needs.</summary>
public interface IStageHooks
{
    /// <summary>The stage is paid for; it begins when the sequence has ended.</summary>
    IEnumerator? OnStageStart() => null;

    /// <summary>The stage was cleared or lost and the server knows it, or it was left; the map comes when the sequence has ended.</summary>
    IEnumerator? OnStageEnd(GameResult result) => null;

    /// <summary>The popup with the stage's result has opened.</summary>
    void OnResultShown() { }
}
