using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Shows in a stage's result how the player's rank in a contest has changed.</summary>
public abstract class GameEventStageClearEffectBase : KzmUI
{
    /// <summary>False when it has nothing to show.</summary>
    public abstract bool SetView(GameResult result);
}
