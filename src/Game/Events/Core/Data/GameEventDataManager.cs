using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>What the events remember while the program runs. A machine can't keep it: it lives only until the scheduler's next reset.</summary>
public sealed class GameEventDataManager : GameEventData
{
    public static GameEventDataManager Instance => SingletonController.Get<GameEventDataManager>();
}
