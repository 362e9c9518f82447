namespace GameServer;

/// <summary>All that the features declare, collected once. What is declared twice stops the server at its start.</summary>
static class Features
{
    static readonly Lazy<FeatureCatalog> s_declared = new(static () => new(typeof(Features).Assembly.GetTypes()));

    /// <summary>Throws when a feature is wrongly declared, and names its method.</summary>
    public static FeatureCatalog Declared => s_declared.Value;

    public static IReadOnlyDictionary<string, Action<Call>> Calls => Declared.Calls;

    /// <summary>Reports of which nothing is kept.</summary>
    public static bool IsLog(string api) =>
        api.StartsWith("logs/", StringComparison.Ordinal) || api is "vyq/sessiontime" or "register/pushtoken";

    public static Func<Call, JsonNode?> RecordOf(string name) =>
        Declared.Records.GetValueOrDefault(name)
        ?? throw new InvalidOperationException($"no feature writes \"{name}\"");

    public static Action<Call, int, int> GiverOf(int type) =>
        Declared.Givers.GetValueOrDefault(type)
        ?? throw new InvalidDataException($"nothing is known of goods of type {type}");

    /// <summary>The route with the longest path that fits, or null.</summary>
    public static Func<WebCall, WebAnswer>? RouteOf(string method, string path) =>
        Declared
            .Routes.Where(route => route.Key.Method == method && Covers(route.Key.Path, path))
            .OrderByDescending(route => route.Key.Path.Length)
            .Select(route => route.Value)
            .FirstOrDefault();

    /// <summary>Runs the hooks for an event. Any record can be one.</summary>
    public static void Raise<TEvent>(Call call, TEvent happened)
    {
        foreach (var hook in Declared.Hooks.OfType<Action<Call, TEvent>>())
            hook(call, happened);
    }

    static bool Covers(string route, string path) =>
        route.EndsWith('/') ? path.StartsWith(route, StringComparison.Ordinal) : path == route;
}
