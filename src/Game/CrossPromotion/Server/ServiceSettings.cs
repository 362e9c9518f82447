namespace CrossPromotion.Server;

/// <summary>"settings/xpromo.json" beside the program: where the service is, and the keys that it shares with its clients.</summary>
static class ServiceSettings
{
    const int Port = 8084;

    static readonly JsonNode _settings = JsonNode.Parse(
        File.ReadAllText(System.IO.Path.Combine(AppContext.BaseDirectory, "settings", "xpromo.json"))
    );

    public static string[] KeyTable { get; } = [.. _settings["scrambling_keys"].Items.Select(static key => key.Value)];

    /// <summary>Ends in "/". Without a host of its own the service lies beside the game server.</summary>
    public static string SiteOf(DEPLOY deploy) =>
        _settings["hosts"][deploy.ToString()].Value is { Length: > 0 } host
            ? $"{host}:{Port}/"
            : KzmGameService.ApiSpec.ServerUrl;
}
