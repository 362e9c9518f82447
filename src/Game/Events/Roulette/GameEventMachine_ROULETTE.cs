using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The ticket roulette. The connected data id of its row names its prizes in the table roulette_reward.</summary>
[GameEventKind(EGameEventId.ROULETTE, Banner = typeof(WorldMapBanner_ROULETTE))]
public sealed class GameEventMachine_ROULETTE : BaseGameEventMachine;
