namespace Corvialta;

/// <summary>Which store this build belongs to. Read from "PaymentSettings.json" beside the program; without it the first of each.</summary>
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

    const string SettingsAssetName = "PaymentSettings";

    static readonly KzmPaymentSettings _instance = Load(
        Path.Combine(Device.ShippedFolder, SettingsAssetName + ".json")
    );

    MARKET market;
    REGION buildGroup;
    bool isDebugMode;

    public static MARKET Market => _instance.market;
    public static REGION BuildGroup => _instance.buildGroup;
    public static bool IS_DEBUG => _instance.isDebugMode;

    static KzmPaymentSettings Load(string path)
    {
        if (!File.Exists(path))
            return new();
        try
        {
            var node = JsonNode.Parse(File.ReadAllText(path));
            return new()
            {
                market = (MARKET)node["market"].AsInt,
                buildGroup = (REGION)node["buildGroup"].AsInt,
                isDebugMode = node["isDebugMode"].AsBool,
            };
        }
        catch (Exception error) when (error is FormatException or IOException)
        {
            Log.Exception(error, $"{path} can't be read; this counts as a build for {default(MARKET)}");
            return new();
        }
    }
}
