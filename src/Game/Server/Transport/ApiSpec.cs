using System.Globalization;
using Corvialta;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>Where the game server is and which version of a call it speaks: settings beside the program.</summary>
public static class ApiSpec
{
    static readonly JsonNode _settings = JsonNode.Parse(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "settings", "api.json"))
    );

    /// <summary>Ends in "/". A server named at the start, such as the program's own, comes before the one of the settings.</summary>
    public static string ServerUrl =>
        StartOptions.Current.Server is { Length: > 0 } chosen
            ? chosen.TrimEnd('/') + "/"
            : _settings["servers"][KzmBuildSettings.Deploy.ToString()].Value;

    /// <summary>The maker's notices to all its players. Without a service of their own they lie beside the game server.</summary>
    public static string NoticeUrl =>
        _settings["notices"].Value is { Length: > 0 } service ? service : ServerUrl + "notices/";

    /// <summary>The game's key at the install-attribution service; empty without one.</summary>
    public static string AttributionKey => _settings["attribution_key"].Value;

    /// <summary>Follows every address.</summary>
    public static string URL_POSTFIX => _settings["url_postfix"].Value;

    /// <summary>A call's path below the server's address: ITEM_USE is item/use/v1.</summary>
    public static string PathOf(EServerMethod api)
    {
        var version = _settings["versions"].TryGet(api.ToString(), out var known) ? known.AsInt : 1;
        return string.Create(
            CultureInfo.InvariantCulture,
            $"{api.ToString().ToLowerInvariant().Replace('_', '/')}/v{version}"
        );
    }
}
