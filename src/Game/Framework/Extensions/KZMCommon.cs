using System.Collections.Concurrent;

namespace Zemvora2;

/// <summary>What the program tells servers about itself, versions, and other small things that all share.</summary>
public static partial class KZMCommon
{
    public const string OS = "a";
    public const string osKey = "aos";
    public const int serverOsKey = 0;

    /// <summary>Timers ask for the same few versions all the time.</summary>
    static readonly ConcurrentDictionary<string, double> _versionNumbers = [];

    /// <summary>The store that this build belongs to, as the tables' lists of stores name it, in any letter case.</summary>
    public static string market => KzmPaymentSettings.MarketName;

    /// <summary>Hours between universal time and the game's own clock.</summary>
    public const int timeZone = 9;
    public static readonly DateTime Time1970 = new(1970, 1, 1);

    public static string DeviceID => Device.Id;

    /// <summary>Where the newest program is to be had.</summary>
    public static string marketUrl =>
        Statics
            .Instance.systems.Get("market_url_" + market.ToLowerInvariant(), "")
            .Replace("{server}/", KzmGameService.ApiSpec.ServerUrl); // no server has filled in the tables that came with the program

    /// <summary>Popup parameters from keys and values in turn.</summary>
    public static Hashtable? Hash(params object?[] args)
    {
        if (args.Length % 2 != 0)
        {
            KzmDebug.LogError("Hash requires an even number of arguments!");
            return null;
        }
        var table = new Hashtable(args.Length / 2);
        for (var i = 0; i < args.Length; i += 2)
            table.Add(args[i]!, args[i + 1]);
        return table;
    }

    /// <summary>1 when current is newer, -1 when older. Parts compare as numbers; missing ones count 0.</summary>
    public static int CheckVersion(string? current, string? target) =>
        ChangeVersionToDouble(current).CompareTo(ChangeVersionToDouble(target));

    const int VersionParts = 3;

    /// <summary>Like <see cref="CheckVersion"/>, but no part, however large, outweighs the one before it.</summary>
    public static int CompareParts(string current, string target)
    {
        return Math.Sign(PartsOf(current).SequenceCompareTo(PartsOf(target)));

        static int[] PartsOf(string version)
        {
            var parts = version.Split('.');
            return [.. Enumerable.Range(0, VersionParts).Select(at => parts.ElementAtOrDefault(at).ToInt())];
        }
    }

    public static bool CheckEnableVersion(string? current, string? start, string? end) =>
        CheckVersion(current, start) >= 0 && CheckVersion(current, end) <= 0;

    public static float ChangeVersionToFloat(string? version) => (float)ChangeVersionToDouble(version);

    /// <summary>A single arrow includes the same version, a double one doesn't; "*" is always true.</summary>
    public static bool CheckEnableVersionWithCheckSign(string? current, string? target, string sign)
    {
        var order = CheckVersion(current, target);
        return sign switch
        {
            "*" => true,
            ">>" => order > 0,
            ">" => order >= 0,
            "=" => order == 0,
            "<" => order <= 0,
            "<<" => order < 0,
            _ => false,
        };
    }

    public static double ChangeVersionToDouble(string? version) => _versionNumbers.GetOrAdd(version ?? "", ReadVersion);

    static double ReadVersion(string version)
    {
        var parts = version.Split('.');
        return Part(0) * 1_000_000.0 + Part(1) * 1_000.0 + Part(2);
        int Part(int at) => at < parts.Length ? parts[at].ToInt() : 0;
    }

    public static bool CheckEnableDate(DateTime now, DateTime start, DateTime end) => start <= now && now <= end;

    public static DateTime ConvertToLocalTime(DateTime utc) => utc.AddHours(timeZone);

    public static DateTime ConvertToUTCTime(DateTime local) => local.AddHours(-timeZone);

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    // --- the screen ----------------------------------------------------------

    public static bool IsNotchScreen => false;
    public static bool isEnoughMaxCache => true;

    /// <summary>The height, in the camera's world, that the screen's lower edge hides.</summary>
    public static float GetNotchSpaceY(Camera camera) =>
        HeightIn(camera, Device.SafeInsets.Bottom) is > 0 and var hidden ? hidden : GetNotchSpaceYByDeviceModel();

    /// <summary>From the table's list "model:height|model:height".</summary>
    public static float GetNotchSpaceYByDeviceModel()
    {
        foreach (
            var entry in Statics.Instance.systems.Get("safe_area_device_model", "").ReplaceLineEndings("").Split('|')
        )
            if (entry.Split(':') is [var model, var height] && model == Device.Model)
                return height.ToFloat();
        return 0;
    }

    /// <summary>From the screen's top to that of its safe part, in the camera's world: 0 or less.</summary>
    public static float GetBottomSafeAreaDiffY(Camera camera) => -HeightIn(camera, Device.SafeInsets.Top);

    static float HeightIn(Camera camera, float height) => height * camera.Size.Y / Camera.Frame.Y;
}
