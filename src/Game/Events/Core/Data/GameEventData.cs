/*
 * Stores long values by string key. Set, which Add also goes through, clamps a value to the key's
 * bounds, or to zero and above where none were given, then offers the key to the triggers, which
 * may act on this same object. Values, bounds and the list of bounded keys are held apart, and
 * only listed keys appear in ToDictionary and ToJson, with 0 for one that has no value.
 */
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>Numbers by key, each kept within its bounds, with triggers that hear of every change. Changes can be chained.</summary>
public class GameEventData
{
    public readonly record struct ClampData(long minValue, long maxValue);

    static readonly ClampData NotNegative = new(0, long.MaxValue);

    readonly Dictionary<string, ClampData> _clampData = [];
    readonly Dictionary<string, long> _values = [];
    readonly HashSet<string> _keys = [];
    readonly Dictionary<Type, GameEventDataTrigger> _triggers = [];

    /// <summary>When each contest's group was last asked for.</summary>
    public Dictionary<EGameEventId, DateTime> lastUpdateTimes { get; } = [];

    /// <summary>The keys that were given bounds.</summary>
    public string[] keys => [.. _keys];

    public static long Min(long a, long b) => Math.Min(a, b);

    public static long Max(long a, long b) => Math.Max(a, b);

    /// <summary>
    /// The upper bound is applied last: Clamp(12, 0, 10) gives 10, and a min above max yields max
    /// instead of an exception.
    /// </summary>
    public static long Clamp(long value, long min, long max) => Min(Max(value, min), max);

    // --- values --------------------------------------------------------------

    public long Get(string key) => _values.GetValueOrDefault(key);

    public GameEventData Set(string key, long value)
    {
        var (min, max) = GetClampData(key);
        _values[key] = Clamp(value, min, max);
        // Runs after the value is stored, even when clamping left it as it was. The copy lets a
        // trigger add or remove triggers meanwhile; one that calls Set re-enters this loop, so its
        // CheckTrigger must refuse at some point.
        foreach (var trigger in _triggers.Values.ToArray())
        {
            if (trigger.CheckTrigger(this, key))
                trigger.DoAction(this);
        }
        return this;
    }

    public GameEventData Add(string key, long delta) => Set(key, Get(key) + delta);

    /// <summary>Forgets the value; the key keeps its bounds.</summary>
    public GameEventData Remove(string key)
    {
        _values.Remove(key);
        return this;
    }

    /// <summary>
    /// Bounds stay in force, but the keys leave the exports until SetClampData names them again; no
    /// trigger is told.
    /// </summary>
    public GameEventData RemoveAllValues()
    {
        _keys.Clear();
        _values.Clear();
        return this;
    }

    public Dictionary<string, long> ToDictionary() => _keys.ToDictionary(key => key, Get);

    public JsonNode ToJson()
    {
        var json = JsonNode.Object();
        foreach (var key in _keys)
            json[key] = Get(key).ToString();
        return json;
    }

    // --- bounds --------------------------------------------------------------

    public ClampData GetClampData(string key) => _clampData.GetValueOrDefault(key, NotNegative);

    /// <summary>
    /// A value already stored is not clamped until the next Set: with 50 stored, bounds of 0 to 10
    /// leave Get at 50, and Add(key, 1) then stores 10.
    /// </summary>
    public GameEventData SetClampData(string key, long min, long max)
    {
        _keys.Add(key);
        _clampData[key] = new(min, max);
        return this;
    }

    public GameEventData RemoveAllClamps()
    {
        _clampData.Clear();
        return this;
    }

    // --- triggers, one of each class -----------------------------------------

    public GameEventData AddTrigger(GameEventDataTrigger trigger)
    {
        _triggers[trigger.GetType()] = trigger;
        return this;
    }

    public GameEventData RemoveTrigger<T>()
        where T : GameEventDataTrigger
    {
        _triggers.Remove(typeof(T));
        return this;
    }

    public GameEventData RefreshTirgger<T>()
        where T : GameEventDataTrigger
    {
        _triggers.GetValueOrDefault(typeof(T))?.Refresh();
        return this;
    }

    public GameEventData RefreshAllTriggers()
    {
        foreach (var trigger in _triggers.Values.ToArray())
            trigger.Refresh();
        return this;
    }

    public GameEventData RemoveAllTriggers()
    {
        _triggers.Clear();
        return this;
    }
}
