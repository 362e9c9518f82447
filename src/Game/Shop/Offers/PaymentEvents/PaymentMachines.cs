using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The first rubies that a player buys are doubled.</summary>
[GameEventKind(EGameEventId.RUBY_PLUS_FIRST_PAYMENT)]
public sealed class GameEventMachine_RUBY_PLUS_FIRST_PAYMENT : BaseGameEventMachine;

/// <summary>All rubies come with 30 % more.</summary>
[GameEventKind(EGameEventId.RUBY_PLUS_30PERCENTS, Banner = typeof(WorldMapBanner_RUBY_PLUS_30PERCENTS))]
public sealed class GameEventMachine_RUBY_PLUS_30PERCENTS : GameEventMachine_PAYMENT_BASE
{
    public RubyBonusEvent? Bonus =>
        Statics.Instance.ruby_bonus_event.GetValueOrDefault(gameEvent?.GetConnDataId() ?? 0);

    public override Gift? Gift => null;
}

// A gift comes with the product of that price.

[GameEventKind(EGameEventId.PAYMENT_33000WON)]
public sealed class GameEventMachine_PAYMENT_33000WON : GameEventMachine_PAYMENT_BASE;

[GameEventKind(EGameEventId.PAYMENT_55000WON)]
public sealed class GameEventMachine_PAYMENT_55000WON : GameEventMachine_PAYMENT_BASE;

[GameEventKind(EGameEventId.PAYMENT_99000WON, Banner = typeof(WorldMapBanner_PAYMENT_99000WON))]
public sealed class GameEventMachine_PAYMENT_99000WON : GameEventMachine_PAYMENT_BASE;
