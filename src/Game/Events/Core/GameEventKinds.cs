/*
 * Scans the types of this assembly and keeps one entry for each event kind in a sorted table,
 * which Find and All read. Substitute writes to that same table, so later lookups see the swap,
 * and it must not happen while All is being enumerated.
 */
using System.Reflection;
using R3;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>The events that this program has: every machine with a <see cref="GameEventKindAttribute"/>, collected once.</summary>
public static class GameEventKinds
{
    public sealed record Entry(Type Machine, GameEventKindAttribute Declared)
    {
        public EGameEventId Kind => Declared.Kind;
    }

    static readonly SortedDictionary<EGameEventId, Entry> s_entries = Collect();

    /// <summary>In ascending order of their kinds.</summary>
    public static IEnumerable<Entry> All => s_entries.Values;

    public static Entry? Find(EGameEventId kind) => s_entries.GetValueOrDefault(kind);

    /// <summary>Lets a test's own machine serve its kind until the result is disposed.</summary>
    public static IDisposable Substitute<TMachine>()
        where TMachine : BaseGameEventMachine
    {
        // TMachine must carry the attribute itself, since it is not inherited; without it the
        // entry is null and the next line throws.
        var entry = EntryOf(typeof(TMachine))!;
        var real = Find(entry.Kind);
        s_entries[entry.Kind] = entry;
        // Puts back what stood at the time of the call, so nested substitutes of one kind must be
        // disposed in reverse order.
        return Disposable.Create(() =>
        {
            if (real is null)
                s_entries.Remove(entry.Kind);
            else
                s_entries[entry.Kind] = real;
        });
    }

    static SortedDictionary<EGameEventId, Entry> Collect()
    {
        SortedDictionary<EGameEventId, Entry> entries = [];
        foreach (var entry in typeof(GameEventKinds).Assembly.GetTypes().Select(EntryOf).OfType<Entry>())
        {
            // Runs in the static initializer, so a duplicate kind surfaces as a
            // TypeInitializationException at the first lookup.
            if (entries.TryGetValue(entry.Kind, out var other))
                throw new InvalidOperationException(
                    $"{other.Machine.Name} and {entry.Machine.Name} both serve the event {entry.Kind}"
                );
            entries[entry.Kind] = entry;
        }
        return entries;
    }

    static Entry? EntryOf(Type type) =>
        type.GetCustomAttribute<GameEventKindAttribute>() is { } declared ? new(type, declared) : null;
}
