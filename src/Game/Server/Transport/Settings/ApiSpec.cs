using System.Text.Json;
using System.Text.Json.Serialization;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>Where the game server is and which version of a call it speaks: "settings/api.json" beside the program.</summary>
public sealed class ApiSpec
{
    static readonly JsonSerializerOptions _json = new() { Converters = { new JsonStringEnumConverter() } };

    ServerMethodSetting?[] _serverMethods = [];
    string _serverUrl = "";

    public static ApiSpec Instance => field ??= Load(Path.Combine(AppContext.BaseDirectory, "settings", "api.json"));

    /// <summary>Ends in "/". A server named at the start, such as the program's own, comes before the one of the settings.</summary>
    public static string ServerUrl =>
        StartOptions.Current.Server is { Length: > 0 } chosen ? chosen.TrimEnd('/') + "/" : Instance._serverUrl;

    /// <summary>The maker's notices to all its players. Without a service of their own they lie beside the game server.</summary>
    public static string NoticeUrl => Instance.Notices is { Length: > 0 } service ? service : ServerUrl + "notices/";

    /// <summary>The page on which a guardian consents; without a service of its own that of the game server.</summary>
    public static string GuardianUrl => Instance.Guardian is { Length: > 0 } page ? page : ServerUrl + "agegate";

    /// <summary>Where the players' build reports its errors unless a table names a place; empty without such a service.</summary>
    public static string MonitorUrl =>
        Instance.Monitor is { Length: > 0 } host ? host.TrimEnd('/') + "/prod/reportV1" : "";

    /// <summary>The game's key at the install-attribution service; empty without one.</summary>
    public static string AttributionKey => Instance.Attribution;

    /// <summary>Follows every address.</summary>
    public static string URL_POSTFIX => Instance.UrlPostfix;

    [JsonPropertyName("servers")]
    public List<ServerUrlData> Servers { get; init; } = [];

    [JsonPropertyName("notices")]
    public string Notices { get; init; } = "";

    [JsonPropertyName("guardian")]
    public string Guardian { get; init; } = "";

    [JsonPropertyName("monitor")]
    public string Monitor { get; init; } = "";

    [JsonPropertyName("attribution_key")]
    public string Attribution { get; init; } = "";

    [JsonPropertyName("url_postfix")]
    public string UrlPostfix { get; init; } = "";

    /// <summary>The calls whose version is not 1.</summary>
    [JsonPropertyName("versions")]
    public Dictionary<EServerMethod, int> Versions { get; init; } = [];

    [JsonPropertyName("records")]
    public List<ServerModelUserData> Records { get; init; } = [];

    [JsonPropertyName("tables")]
    public List<StaticModelUserData> Tables { get; init; } = [];

    /// <summary>The records that the game must not change by itself.</summary>
    [JsonPropertyName("server_only_records")]
    public List<string> ServerOnlyRecords { get; init; } = [];

    public ServerMethodSetting? this[EServerMethod method]
    {
        get => _serverMethods.ElementAtOrDefault((int)method);
        set => _serverMethods[(int)method] = value;
    }

    /// <summary>Without a readable file the settings know no server.</summary>
    public static ApiSpec Load(string path)
    {
        var settings = Read(path) ?? Default();
        settings.InitServerMethod((int)EServerMethod.MAX);
        for (EServerMethod method = 0; method < EServerMethod.MAX; method++)
            settings[method] = new(method, settings.Versions.GetValueOrDefault(method, 1));
        settings._serverUrl = settings.GetServerUrl(KzmBuildSettings.Deploy, EMarket.google, ECountry.KO);
        return settings;
    }

    public static void SetServerUrl(EDeploy deploy, EMarket market, ECountry country) =>
        Instance._serverUrl = GetSeverUrl(deploy, market, country);

    public static string GetSeverUrl(EDeploy deploy, EMarket market, ECountry country) =>
        Instance.GetServerUrl(deploy, market, country);

    /// <summary>The first server that fits; empty when none does.</summary>
    public string GetServerUrl(EDeploy deploy, EMarket market, ECountry country) =>
        Servers.Find(server => server.CheckEnable(deploy, market, country))?.url ?? "";

    /// <summary>A call's path below the server's address: ITEM_USE is item/use/v1.</summary>
    public static string PathOf(EServerMethod api)
    {
        var setting = Instance[api] ?? throw new InvalidOperationException($"The call {api} has no setting");
        return $"{api.ToString().ToLowerInvariant().Replace('_', '/')}/v{setting.version}";
    }

    public static ServerModelUserData? GetServerModelUserData(string name) =>
        Instance.Records.Find(record => record.name == name);

    public static StaticModelUserData? GetStaticModelUserData(string name) =>
        Instance.Tables.Find(table => table.name == name);

    public static bool CheckServerModelAutoUpdateEnable(string name) => !Instance.ServerOnlyRecords.Contains(name);

    /// <summary>Makes so many empty places for the calls' settings.</summary>
    public void InitServerMethod(int count) => _serverMethods = new ServerMethodSetting?[count];

    /// <summary>The settings are written by hand: a running game saves nothing.</summary>
    public void Save() { }

    static ApiSpec? Read(string path)
    {
        try
        {
            return JsonSerializer.Deserialize<ApiSpec>(File.ReadAllBytes(path), _json);
        }
        catch (Exception error) when (error is IOException or JsonException)
        {
            Log.Warning($"The server's settings in {path} can't be read: {error.Message}");
            return null;
        }
    }

    static ApiSpec Default() =>
        new()
        {
            Records =
            [
                new(
                    "user_attr",
                    [
                        new("cash", "long", true),
                        new("coin", "long", true),
                        new("heart", "long", true),
                        new("tie", "int", true),
                        new("heart_last_changed", "double"),
                    ]
                ),
                new("item", [new("count", "long", true), new("item_id", "int")]),
            ],
            ServerOnlyRecords = ["user_attr", "item_set"],
        };

    /// <summary>A server, and the builds that it is for.</summary>
    public sealed record ServerUrlData(
        string url,
        List<EDeploy> deployList,
        List<EMarket> marketList,
        List<ECountry> countryList
    )
    {
        public bool CheckEnable(EDeploy deploy, EMarket market, ECountry country) =>
            deployList.Contains(deploy) && marketList.Contains(market) && countryList.Contains(country);
    }

    public sealed record ServerMethodSetting(EServerMethod method, int version, string url = "");

    /// <summary>The fields of a record of the player's model.</summary>
    public sealed record ServerModelUserData(string name, List<ServerModelFieldData> fieldDataArr)
    {
        public ServerModelFieldData? GetFieldData(string field) => fieldDataArr.Find(data => data.name == field);
    }

    public sealed record ServerModelFieldData(string name, string type, bool security = false);

    /// <summary>The columns of a table.</summary>
    public sealed record StaticModelUserData(string name, List<StaticModelFieldData> fieldDataArr)
    {
        public StaticModelFieldData? GetFieldData(string field) => fieldDataArr.Find(data => data.name == field);
    }

    public sealed record StaticModelFieldData(string name, string type, bool getterDisabled = false);
}
