namespace Zemvora2;

/// <summary>What the program tells servers about itself, versions, and Korean particles.</summary>
public static class KZMCommon
{
    public enum JosaType
    {
        UL_RL = 0,
        EE_GA = 1,
        UN_NN = 2,
        WA_GWA = 3,
    }

    static readonly (char Closed, char Open)[] Josas = [('을', '를'), ('이', '가'), ('은', '는'), ('과', '와')];

    public const string OS = "a";
    public const string osKey = "aos";
    public const int serverOsKey = 0;

    /// <summary>The store that this build belongs to, as the tables' lists of stores name it, in any letter case.</summary>
    public static string market { get; } = KzmPaymentSettings.Market.ToString();

    /// <summary>Hours between universal time and the game's own clock.</summary>
    public const int timeZone = 9;
    public static readonly DateTime Time1970 = new(1970, 1, 1);

    public static string DeviceID => Device.Id;

    /// <summary>Where the newest program is to be had.</summary>
    public static string marketUrl => Statics.Instance.systems.Get("market_url_" + market.ToLowerInvariant(), "");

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
    public static int CheckVersion(string? current, string? target) => Weigh(current).CompareTo(Weigh(target));

    public static bool CheckEnableVersion(string? current, string? start, string? end) =>
        CheckVersion(current, start) >= 0 && CheckVersion(current, end) <= 0;

    public static float ChangeVersionToFloat(string? version) => (float)Weigh(version);

    static double Weigh(string? version)
    {
        var parts = (version ?? "").Split('.');
        return Part(0) * 1_000_000.0 + Part(1) * 1_000.0 + Part(2);
        int Part(int at) => at < parts.Length ? parts[at].ToInt() : 0;
    }

    /// <summary>The particle that fits the word's last syllable; empty after anything but Hangul.</summary>
    public static string GetJosa(string word, JosaType type)
    {
        if (word.Length == 0 || word[^1] is < '\uAC00' or > '\uD7A3' || (int)type is < 0 or > 3)
            return "";
        var (closed, open) = Josas[(int)type];
        return ((word[^1] - 0xAC00) % 28 != 0 ? closed : open).ToString();
    }
}
