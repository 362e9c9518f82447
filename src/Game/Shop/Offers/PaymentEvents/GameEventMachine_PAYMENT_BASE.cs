using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>An event that adds something to a product of the cash shop, and so decorates it there.</summary>
public abstract class GameEventMachine_PAYMENT_BASE : BaseGameEventMachine
{
    public const string JSON_NODE_STANDRAD_ID = "standard_id";

    public static IReadOnlyList<EGameEventId> EventIds { get; } =
    [
        EGameEventId.PAYMENT_33000WON,
        EGameEventId.PAYMENT_55000WON,
        EGameEventId.PAYMENT_99000WON,
        EGameEventId.RUBY_PLUS_30PERCENTS,
    ];

    /// <summary>Of the decorated product; -1 for none.</summary>
    public int StandardId =>
        gameEvent?.ETCJson is { } etc && etc.Has(JSON_NODE_STANDRAD_ID) ? etc[JSON_NODE_STANDRAD_ID].AsInt : -1;

    public virtual Gift? Gift => Statics.Instance.gift.GetValueOrDefault(gameEvent?.GetConnDataId() ?? 0);

    /// <summary>What comes with a product now, if anything.</summary>
    public static Gift? GiftWith(Payment product) =>
        Usable().FirstOrDefault(machine => machine.StandardId == product.standard_id)?.Gift;

    public static IEnumerable<GameEventMachine_PAYMENT_BASE> Usable() =>
        EventIds
            .Select(GameEventScheduler.Instance.GetEventMachine)
            .OfType<GameEventMachine_PAYMENT_BASE>()
            .Where(machine => machine.IsUsable);
}
