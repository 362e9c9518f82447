/*
 * Finds the static methods that carry a declaring attribute and keeps each as a typed delegate, so
 * that serving a call needs no reflection. The constructor does all the work: it walks the types,
 * Collect picks the collection by the attribute, and AddOnce refuses a key that is already taken.
 */
using System.Reflection;

namespace GameServer;

/// <summary>What the static methods of some types declare with their attributes. Nothing but a hook may be declared twice.</summary>
sealed class FeatureCatalog
{
    public FeatureCatalog(IEnumerable<Type> types)
    {
        const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        // Sorting by name fixes the order in which hooks are added and later run, whatever order
        // the types come in.
        var methods = types
            .OrderBy(type => type.Name, StringComparer.Ordinal)
            .SelectMany(type => type.GetMethods(Static));
        foreach (var method in methods)
        foreach (var declaration in method.GetCustomAttributes())
            try
            {
                Collect(method, declaration);
            }
            catch (ArgumentException error)
            {
                // A method whose signature does not fit its delegate and a key declared twice both
                // arrive as ArgumentException; here the message gains the method's name.
                throw new InvalidOperationException($"{method.DeclaringType}.{method.Name}: {error.Message}", error);
            }
    }

    public Dictionary<string, Action<Call>> Calls { get; } = [];
    public Dictionary<string, Func<Call, JsonNode?>> Records { get; } = [];
    public Dictionary<int, Action<Call, int, int>> Givers { get; } = [];
    public Dictionary<(string Method, string Path), Func<WebCall, WebAnswer>> Routes { get; } = [];
    /// <summary>
    /// Kept as plain delegates because each has its own event type; Features.Raise picks those that
    /// fit the event.
    /// </summary>
    public List<Delegate> Hooks { get; } = [];

    void Collect(MethodInfo method, Attribute declaration)
    {
        switch (declaration)
        {
            case ApiAttribute api:
                AddOnce(Calls, api.Path.ToLowerInvariant(), method.CreateDelegate<Action<Call>>());
                break;
            case RecordAttribute record:
                AddOnce(Records, record.Name, RecordWriter(method));
                break;
            case GoodsKindAttribute kind:
                AddOnce(Givers, kind.Type, method.CreateDelegate<Action<Call, int, int>>());
                break;
            case WebRouteAttribute route:
                AddOnce(Routes, (route.Method, route.Path), method.CreateDelegate<Func<WebCall, WebAnswer>>());
                break;
            case HookAttribute:
                // The last parameter decides the event: a method that takes (Call, StagePlayed)
                // becomes an Action<Call, StagePlayed>.
                var eventType = method.GetParameters().Last().ParameterType;
                Hooks.Add(method.CreateDelegate(typeof(Action<,>).MakeGenericType(typeof(Call), eventType)));
                break;
        }
    }

    static Func<Call, JsonNode?> RecordWriter(MethodInfo method)
    {
        if (method.GetParameters().Single().ParameterType == typeof(Call))
            return method.CreateDelegate<Func<Call, JsonNode?>>();
        // Bound now and not inside the lambda, so a wrong signature shows while collecting. The
        // writer refuses a call that has no player.
        var write = method.CreateDelegate<Func<Player, JsonNode?>>();
        return call => write(call.Player);
    }

    static void AddOnce<TKey, TValue>(Dictionary<TKey, TValue> declared, TKey key, TValue value)
        where TKey : notnull
    {
        // Call paths arrive in lower case, so "Item/Use" and "item/use" count as the same key.
        if (!declared.TryAdd(key, value))
            throw new ArgumentException($"{key} is declared twice.");
    }
}
