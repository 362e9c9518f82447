using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The stall of a toy. The extra settings of its row name the product and its package.</summary>
public abstract class SupermarketOfferGameEventMachineBase : SeasonOfferMachine;

[GameEventKind(EGameEventId.SUPERMARKET_VANU, Banner = typeof(WorldMapBanner_SUPERMARKET_VANU))]
public sealed class GameEventMachine_SUPERMARKET_VANU : SupermarketOfferGameEventMachineBase;

[GameEventKind(EGameEventId.SUPERMARKET_TIRPO, Banner = typeof(WorldMapBanner_SUPERMARKET_TIRPO))]
public sealed class GameEventMachine_SUPERMARKET_TIRPO : SupermarketOfferGameEventMachineBase;

[GameEventKind(EGameEventId.SUPERMARKET_ZEM, Banner = typeof(WorldMapBanner_SUPERMARKET_ZEM))]
public sealed class GameEventMachine_SUPERMARKET_ZEM : SupermarketOfferGameEventMachineBase;
