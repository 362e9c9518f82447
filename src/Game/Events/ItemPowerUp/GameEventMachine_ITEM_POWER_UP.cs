using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>While it runs, some boosters do more.</summary>
[GameEventKind(EGameEventId.ITEM_POWER_UP)]
public sealed class GameEventMachine_ITEM_POWER_UP : BaseGameEventMachine
{
    /// <summary>Names the boosters.</summary>
    public ItemPowerUpEvent? PowerUp =>
        gameEvent is { } row ? Statics.Instance.item_power_up_event.GetValueOrDefault(row.GetConnDataId()) : null;
}
