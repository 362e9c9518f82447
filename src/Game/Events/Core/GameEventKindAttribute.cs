using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>
/// Makes a machine the one of its kind of event, and names the event's banner and popups; most events have only some.
/// Nothing else has to be told of a new event: <see cref="GameEventKinds"/> finds it.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class GameEventKindAttribute(EGameEventId kind) : Attribute
{
    public EGameEventId Kind => kind;

    /// <summary>Stands at the side of the map while the event is on.</summary>
    public Type? Banner { get; init; }

    /// <summary>A <see cref="GameEventStageClearEffectBase"/> of 456 × 200 units, for the popups with a stage's result.</summary>
    public Type? ClearEffect { get; init; }

    /// <summary>Shown once in a season to those who take part.</summary>
    public Type? Start { get; init; }

    /// <summary>Shown once in a season when the reward was received.</summary>
    public Type? Reward { get; init; }

    /// <summary>Shown after a lost stage when the machine, as an <see cref="IContinueOffer"/>, says so.</summary>
    public Type? Continue { get; init; }

    /// <summary>Shown when the machine's <see cref="GameEventAttendanceComponent"/> has a reward.</summary>
    public Type? Attendance { get; init; }

    /// <summary>Shown when the machine's <see cref="GameEventEmphasisComponent"/> says that something waits.</summary>
    public Type? Main { get; init; }
}
