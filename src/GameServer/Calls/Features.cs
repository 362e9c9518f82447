using System.Reflection;

namespace GameServer;

/// <summary>All that the features declare, collected once. What is declared twice stops the server at its start.</summary>
static class Features
{
    static readonly Dictionary<string, Action<Call>> s_calls = [];
    static readonly Dictionary<string, Func<Call, JsonNode?>> s_records = [];
    static readonly Dictionary<int, Action<Call, int, int>> s_givers = [];
    static readonly Dictionary<(string Method, string Path), Func<WebCall, WebAnswer>> s_routes = [];
    static readonly List<Delegate> s_hooks = [];

    static Features()
    {
        const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        var types = typeof(Features).Assembly.GetTypes().OrderBy(type => type.Name, StringComparer.Ordinal);
        foreach (var method in types.SelectMany(type => type.GetMethods(Static)))
        foreach (var declaration in method.GetCustomAttributes())
            try
            {
                Collect(method, declaration);
            }
            catch (ArgumentException error)
            {
                throw new InvalidOperationException($"{method.DeclaringType}.{method.Name}: {error.Message}", error);
            }
    }

    public static IReadOnlyDictionary<string, Action<Call>> Calls => s_calls;

    /// <summary>Reports of which nothing is kept.</summary>
    public static bool IsLog(string api) =>
        api.StartsWith("logs/", StringComparison.Ordinal) || api is "vyq/sessiontime" or "register/pushtoken";

    public static Func<Call, JsonNode?> RecordOf(string name) =>
        s_records.GetValueOrDefault(name) ?? throw new InvalidOperationException($"no feature writes \"{name}\"");

    public static Action<Call, int, int> GiverOf(int type) =>
        s_givers.GetValueOrDefault(type) ?? throw new InvalidDataException($"nothing is known of goods of type {type}");

    /// <summary>The route with the longest path that fits, or null.</summary>
    public static Func<WebCall, WebAnswer>? RouteOf(string method, string path) =>
        s_routes
            .Where(route => route.Key.Method == method && Covers(route.Key.Path, path))
            .OrderByDescending(route => route.Key.Path.Length)
            .Select(route => route.Value)
            .FirstOrDefault();

    /// <summary>Runs the hooks for an event. Any record can be one.</summary>
    public static void Raise<TEvent>(Call call, TEvent happened)
    {
        foreach (var hook in s_hooks.OfType<Action<Call, TEvent>>())
            hook(call, happened);
    }

    static bool Covers(string route, string path) =>
        route.EndsWith('/') ? path.StartsWith(route, StringComparison.Ordinal) : path == route;

    static void Collect(MethodInfo method, Attribute declaration)
    {
        switch (declaration)
        {
            case ApiAttribute api:
                AddOnce(s_calls, api.Path.ToLowerInvariant(), method.CreateDelegate<Action<Call>>());
                break;
            case RecordAttribute record:
                AddOnce(s_records, record.Name, RecordWriter(method));
                break;
            case GoodsKindAttribute kind:
                AddOnce(s_givers, kind.Type, method.CreateDelegate<Action<Call, int, int>>());
                break;
            case WebRouteAttribute route:
                AddOnce(s_routes, (route.Method, route.Path), method.CreateDelegate<Func<WebCall, WebAnswer>>());
                break;
            case HookAttribute:
                var eventType = method.GetParameters().Last().ParameterType;
                s_hooks.Add(method.CreateDelegate(typeof(Action<,>).MakeGenericType(typeof(Call), eventType)));
                break;
        }
    }

    static Func<Call, JsonNode?> RecordWriter(MethodInfo method)
    {
        if (method.GetParameters().Single().ParameterType == typeof(Call))
            return method.CreateDelegate<Func<Call, JsonNode?>>();
        var write = method.CreateDelegate<Func<Player, JsonNode?>>();
        return call => write(call.Player);
    }

    static void AddOnce<TKey, TValue>(Dictionary<TKey, TValue> declared, TKey key, TValue value)
        where TKey : notnull
    {
        if (!declared.TryAdd(key, value))
            throw new ArgumentException($"{key} is declared twice.");
    }
}
