namespace Corvialta;

/// <summary>Which store this build belongs to. Read from "PaymentSettings.json" in the folder "shipped" beside the program; without it the first of each.</summary>
public sealed class KzmPaymentSettings
{
    public enum MARKET
    {
        GOOGLE = 0,
        ONESTORE = 1,
        MYCARD = 2,
        GALAXY = 3,
        APPLE = 4,
    }

    public enum REGION
    {
        KR = 0,
        JP = 1,
        GLOBAL = 2,
        EU = 3,
    }

    public const string VERSION = "v5.0.0";
    public const string SettingsAssetName = "PaymentSettings";

    /// <summary>Of the resource in a phone's build.</summary>
    public const string SettingsAssetExtension = ".asset";

    static KzmPaymentSettings? _instance;

    static KzmPaymentSettings() => App.Resetting += static () => _instance = null;

    MARKET market;
    string? _marketName;
    REGION buildGroup;
    bool isDebugMode;
    bool runsWithoutStore;
    bool storeOffersFailure;

    public static MARKET Market => Instance.market;
    public static string MarketName => Instance._marketName ??= Market.ToString();
    public static REGION BuildGroup => Instance.buildGroup;
    public static bool IS_DEBUG => Instance.isDebugMode;

    /// <summary>Purchases skip the store, as they do in every development build. Only a development server accepts them.</summary>
    public static bool RunsWithoutStore => Instance.runsWithoutStore;

    /// <summary>The sheet of the store's stand-in has a button that lets the purchase fail.</summary>
    public static bool StoreOffersFailure => Instance.storeOffersFailure;

    static KzmPaymentSettings Instance =>
        _instance ??= Load(Path.Combine(Device.ShippedFolder, SettingsAssetName + ".json"));

    /// <summary>Does nothing: the settings are fixed when the program is built.</summary>
    public static void Save() { }

    /// <summary>Replaces the settings, as tests and tools do.</summary>
    public static void Use(JsonNode settings) => _instance = Read(settings);

    static KzmPaymentSettings Load(string path)
    {
        try
        {
            return File.Exists(path) ? Read(JsonNode.Parse(File.ReadAllText(path))) : new();
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            Log.Exception(error, $"{path} can't be read; this counts as a build for {default(MARKET)}");
            return new();
        }
    }

    static KzmPaymentSettings Read(JsonNode node) =>
        new()
        {
            market = (MARKET)node["market"].AsInt,
            buildGroup = (REGION)node["buildGroup"].AsInt,
            isDebugMode = node["isDebugMode"].AsBool,
            runsWithoutStore = node["runsWithoutStore"].AsBool,
            storeOffersFailure = node["storeOffersFailure"].AsBool,
        };
}
