using System.Reflection;
using System.Text;
using KZMFramework.KZM_UrlImageLoader;

namespace Zemvora2;

/// <summary>The game's small helpers for texts, numbers and lists.</summary>
public static partial class ExtensionMethod
{
    /// <summary>No text, "", "null" and "none" in any letter case: how servers and files write "nothing".</summary>
    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this string? text) =>
        string.IsNullOrEmpty(text)
        || text.Equals("null", StringComparison.OrdinalIgnoreCase)
        || text.Equals("none", StringComparison.OrdinalIgnoreCase);

    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] this JsonNode? node) =>
        node is null || (node.Count == 0 && node.Value.IsNullOrEmpty());

    public static int ToInt(this string? text) => TextReading.Int(text);

    public static long ToLong(this string? text) => TextReading.Long(text);

    public static double ToDouble(this string? text) => TextReading.Double(text);

    public static float ToFloat(this string? text) => TextReading.Float(text);

    public static int IntValue(this string? text) => TextReading.Int(text);

    public static float FloatValue(this string? text) => TextReading.Float(text);

    public static double DoubleValue(this string? text) => TextReading.Double(text);

    public static bool BoolValue(this string? text) => TextReading.Bool(text);

    /// <summary>From "(1.5,2,-3)"; zero for anything else.</summary>
    public static Vector3 ToVector3(this string text)
    {
        var parts = text.Length < 2 ? [] : text[1..^1].Split(',');
        return parts.Length == 3 ? new(parts[0].ToFloat(), parts[1].ToFloat(), parts[2].ToFloat()) : Vector3.Zero;
    }

    public static List<int> CommaStringToIntList(this string text) =>
        [.. text.Split(',').Select(part => int.Parse(part))];

    public static string ToCommaString(this IEnumerable<int> list) => string.Join(',', list);

    public static string Join<T>(this IEnumerable<T>? list, string delimiter = ",") =>
        list is null ? "" : string.Join(delimiter, list);

    /// <summary>A text above that length ends in dots.</summary>
    public static string Short(this string text, int length = 7) =>
        text is null || text.Length <= length ? text! : text.Start(length - 2) + "...";

    public static string MD5(this string text) =>
        Convert.ToHexStringLower(System.Security.Cryptography.MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Writes what is no printable ASCII as \uXXXX.</summary>
    public static string UTF8(this string text) =>
        string.Concat(text.Select(static letter => letter is >= ' ' and <= '~' ? $"{letter}" : $"\\u{(int)letter:x4}"));

    /// <summary>The text as it comes back from a file: half a surrogate pair is replaced.</summary>
    public static string Unicode(this string text) => Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text));

    /// <summary>Shifts every letter; the opposite shift brings the text back.</summary>
    public static string Obfuscate(this string? text, short shift) =>
        text.IsNullOrEmpty() ? "" : string.Concat(text.Select(letter => WrapAround(letter + shift)));

    static char WrapAround(int code) =>
        (char)(
            code switch
            {
                > char.MaxValue => code - char.MaxValue,
                < 0 => code + char.MaxValue,
                _ => code,
            }
        );

    /// <summary>The object, then "name:value" for each public field, a line each.</summary>
    public static string Obj2String(this object item) =>
        $"{item}\n" + string.Concat(FieldsOf(item).Select(field => $"{field.Name}:{field.GetValue(item)}\n"));

    /// <summary>The names of the public fields above their values, as a table with tabs.</summary>
    public static string ToStringTab(this object item)
    {
        var names = string.Concat(FieldsOf(item).Select(static field => $"{field.Name}\t"));
        var values = string.Concat(FieldsOf(item).Select(field => $"{field.GetValue(item)}\t"));
        return $"{names}\n{values}\n";
    }

    public static JsonNode EncodeToJsonClass(this object item) => JsonParser.EncodeToJsonClass(item);

    static FieldInfo[] FieldsOf(object item) => item.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);

    public static string Escape(this string text) => Uri.EscapeDataString(text);

    public static string Unescape(this string text) => Uri.UnescapeDataString(text);

    /// <summary>stage_clear_popup → StageClearPopup</summary>
    public static string ConvertClassString(this string text)
    {
        var name = new StringBuilder();
        var upper = true;
        foreach (var letter in text)
        {
            if (letter == '_' && name.Length > 0)
            {
                upper = true;
                continue;
            }
            name.Append(upper ? char.ToUpperInvariant(letter) : letter);
            upper = false;
        }
        return name.ToString();
    }

    public static bool CheckMarket(this ICollection<string> markets, string market) =>
        markets.Contains("all") || markets.Contains("ALL") || markets.Contains(market);

    public static bool CheckCountry(this ICollection<string> countries, string country) =>
        countries.CheckMarket(country);

    /// <summary>True in the test scene in which single stages are tried.</summary>
    public static bool IsIGMTScene() => SceneManager.Current.Name == "IGMTScene";

    // --- lists -----------------------------------------------------------

    /// <summary>Mixes with the looks' source; the board draws through <see cref="Rand.Game"/>.</summary>
    public static void Shuffle<T>(this IList<T> list) => Rand.Looks.Shuffle(list);

    /// <summary>Five times, swaps each of the first half with one of the second, by the board's source. The last of an odd number stays.</summary>
    public static void ShuffleList<T>(this object? owner, IList<T> list)
    {
        const int Passes = 5;
        var half = list.Count / 2;
        for (var pass = 0; pass < Passes; pass++)
        for (var i = 0; i < half; i++)
        {
            var other = half + Rand.Game.Range(0, half);
            (list[i], list[other]) = (list[other], list[i]);
        }
    }

    public static void ShuffleIntList(this object? owner, List<int> list) => owner.ShuffleList(list);

    public static void ShuffleIntArray(this object? owner, int[] array) => owner.ShuffleList(array);

    public static T? RandomValue<T>(this IReadOnlyList<T> list) => list.Count == 0 ? default : Rand.Game.Pick(list);

    public static T? Pop<T>(this List<T>? list) => Take(list, last: true, "[ExtensionMethod] can not Pop List!");

    public static T? Shift<T>(this List<T>? list) => Take(list, last: false, "[ExtensionMethod] can not Shift List!");

    static T? Take<T>(List<T>? list, bool last, string complaint)
    {
        if (list is null or { Count: 0 })
        {
            KzmDebug.LogError(complaint);
            return default;
        }
        var at = last ? list.Count - 1 : 0;
        var item = list[at];
        list.RemoveAt(at);
        return item;
    }

    /// <summary>Takes a piece out of the list; none when there is nothing to take.</summary>
    public static List<T>? Splice<T>(this List<T>? list, int start, int count)
    {
        if (list is null)
            KzmDebug.LogError("[ExtensionMethod] can not Splice List!");
        if (list is null or { Count: 0 } || count == 0)
            return null;
        var piece = list.GetRange(start, count);
        list.RemoveRange(start, count);
        return piece;
    }

    public static List<T> Clone<T>(this List<T> list) => [.. list];

    public static T[] Clone<T>(this T[] array) => [.. array];

    /// <summary>Replaces the first that equals the old one.</summary>
    public static List<T>? Replace<T>(this List<T>? list, T old, T replacement)
    {
        if (list is null or { Count: 0 })
            KzmDebug.LogError("[ExtensionMethod] can not Replace List!");
        else if (list.IndexOf(old) is >= 0 and var at)
            list[at] = replacement;
        else
            KzmDebug.LogError("[ExtensionMethod] can not find replace index!");
        return list;
    }

    public static void AddOrAssign<TKey, TValue>(this IDictionary<TKey, TValue> map, TKey key, TValue value) =>
        map[key] = value;
}
