using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Tells in a stage's result more about the goods that the stage has brought.</summary>
public abstract class GameEventStageClearEventItemDetailBase : KzmUI
{
    /// <summary>False when it has nothing to show.</summary>
    public abstract bool SetView(GameResult result, GameEventItemChangeDetector detector);
}
