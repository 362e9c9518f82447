using System.Security.Cryptography;
using System.Text;
using Zemvora2;

namespace KZMVYQ;

/// <summary>How the values of the notice service's files are read. Nothing in them is a mistake: what can't be read is the least there is.</summary>
public static class PublicNotificationCommon
{
    const long MaxVersion = 999_999_999;

    public static string RemoveJunkString(string text) => text.Replace("\n", "").Replace(" ", "");

    public static DateTime ParseDateTime(string text) =>
        text switch
        {
            "" or "min" => DateTime.MinValue,
            "max" => DateTime.MaxValue,
            _ => TimeManager.GetParseDate(text),
        };

    /// <summary>False, and a line in the log, for a text that is neither a date nor one of the words for "always".</summary>
    public static bool IsDateTime(string? text) =>
        text is null or "" or "min" or "max" || TimeManager.TryParseDate(text, out _);

    /// <summary>1.2.3 is 1002003. A version of more or fewer than three parts is 0.</summary>
    public static long ParseVersion(string text) =>
        RemoveJunkString(text).ToLowerInvariant().Split('.') switch
        {
            ["max"] => MaxVersion,
            [var major, var minor, var patch] => Math.Min(
                MaxVersion,
                major.ToInt() * 1_000_000L + minor.ToInt() * 1_000L + patch.ToInt()
            ),
            _ => 0,
        };

    /// <summary>A member's exact name or its number; else UNKNOWN.</summary>
    public static T ParseEnum<T>(string text)
        where T : struct, Enum =>
        !text.Contains(',') && Enum.TryParse<T>(RemoveJunkString(text), out var value) && Enum.IsDefined(value)
            ? value
            : default;

    public static HashSet<EMarket> ParseMarkets(string? text) =>
        [.. text?.ToUpperInvariant().Split(',').Select(ParseEnum<EMarket>) ?? []];

    public static HashSet<string> ParseTexts(string? text) =>
        text is null ? [] : [.. RemoveJunkString(text).ToLowerInvariant().Split(',')];

    /// <summary>None when the member is missing.</summary>
    internal static string? TextOf(this JsonNode row, string key) => row[key].IsNull ? null : row[key].Value;

    /// <summary>A file of the cache folder, whose name is the same at every start.</summary>
    internal static string CachePath(string text) =>
        FormattableString.Invariant(
            $"{Device.CacheFolder}/{BitConverter.ToUInt32(SHA256.HashData(Encoding.UTF8.GetBytes(text)))}"
        );
}
