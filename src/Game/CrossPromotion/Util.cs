using System.Globalization;
using System.Reflection;
using System.Text;

namespace CrossPromotion;

/// <summary>Fills plain records from JSON by the names of their fields, and reads the values that they hold as text.</summary>
public static partial class Util
{
    const int HundredMillion = 100_000_000,
        TenThousand = 10_000,
        FirstShortened = 100_000;

    /// <summary>The ui texts of the units 10,000 and 100,000,000.</summary>
    public const string TenThousandKey = "XP_MILLION",
        HundredMillionKey = "XP_HUNDRED_MILLION";

    /// <summary>Sets every bool, int, float and text field; a missing member empties its field.</summary>
    public static bool DecodeTo<T>(JsonNode? node, ref T record)
        where T : class
    {
        var fields = PublicFields(record) is { Length: > 0 } open
            ? open
            : record.GetType().GetFields(BindingFlags.Instance | BindingFlags.NonPublic);
        if (node is null || fields.Length == 0)
            return false;
        foreach (var field in fields)
            if (Read(field.FieldType, node[field.Name]) is { } value)
                field.SetValue(record, value);
        return true;
    }

    /// <summary>A new record from a JSON object.</summary>
    public static T Decode<T>(JsonNode node)
        where T : class, new()
    {
        var record = new T();
        DecodeTo(node, ref record);
        return record;
    }

    static object? Read(Type type, JsonNode member) =>
        Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => bool.TryParse(member.Value, out var flag) ? flag : member.Value.Length > 0,
            TypeCode.Int32 => member.AsInt,
            TypeCode.Single => member.AsFloat,
            TypeCode.String => member.Value,
            _ => null,
        };

    /// <summary>Empty texts are left out.</summary>
    public static JsonNode EncodeToJSONClass(object record)
    {
        var node = JsonNode.Object();
        foreach (var field in PublicFields(record))
            if (Write(field.GetValue(record)) is { } member)
                node[field.Name] = member;
        return node;
    }

    static JsonNode? Write(object? value) =>
        value switch
        {
            bool flag => JsonNode.Bool(flag),
            Enum member => JsonNode.Number(Convert.ToInt32(member, CultureInfo.InvariantCulture)),
            int or float or double => JsonNode.Number((IFormattable)value),
            string text when !IsNullOrEmpty(text) => JsonNode.Text(text),
            _ => null,
        };

    public static string Obj2String(object record)
    {
        var text = new StringBuilder().Append(record).Append('\n');
        foreach (var field in PublicFields(record))
            text.Append(CultureInfo.InvariantCulture, $"{field.Name}:{field.GetValue(record)}\n");
        return text.ToString();
    }

    /// <summary>A stored JSON object; none when the file is missing or holds something else.</summary>
    internal static JsonNode? ReadDocument(string path)
    {
        if (!File.Exists(path) || !KZMFramework.FileHelper.TryReadAllBytes(path, out var bytes))
            return null;
        return JsonBinary.TryRead(bytes, out var document) && document.IsObject ? document : null;
    }

    static FieldInfo[] PublicFields(object record) =>
        record.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);

    // --- values ----------------------------------------------------------------

    /// <summary>Unlike the game's test, this takes neither "none" nor "NULL" for empty.</summary>
    public static bool IsNullOrEmpty([System.Diagnostics.CodeAnalysis.NotNullWhen(false)] string? text) =>
        text is null or "" or "null";

    public static int IntValue(string? text) => Parse<int>(text, NumberStyles.Integer);

    public static long LongValue(string? text) => Parse<long>(text, NumberStyles.Integer);

    public static float FloatValue(string? text) => Parse<float>(text, NumberStyles.Float);

    public static double DoubleValue(string? text) => Parse<double>(text, NumberStyles.Float);

    static T Parse<T>(string? text, NumberStyles styles)
        where T : INumber<T> =>
        T.TryParse(text, styles, CultureInfo.InvariantCulture, out var number) ? number : T.Zero;

    /// <summary>None for a text that is no date.</summary>
    public static DateTime? DateValue(string text) =>
        Zemvora2.TimeManager.TryParseDate(text, out var date) ? date : null;

    public static string MD5(string text) => Zemvora2.ExtensionMethod.MD5(text);

    /// <summary>A reward's count as it is shown: large ones in units of 10,000 or 100,000,000.</summary>
    public static string ParseLargeIntValue(string text) =>
        IntValue(text) switch
        {
            >= HundredMillion and var count => $"{count / HundredMillion}{Manager.GetUIText(HundredMillionKey)}",
            >= FirstShortened and var count => $"{count / TenThousand}{Manager.GetUIText(TenThousandKey)}",
            _ => text,
        };

    /// <summary>The service's texts are shown as they are, or in the player's language where they are keys of the game's.</summary>
    public static string Translate(string text) => Layout.Translate(text);

    /// <summary>A tier or a country code as it is compared.</summary>
    internal static string Normalize(string word) => word.Replace(" ", "").ToLowerInvariant();

    internal static HashSet<string> WordSet(string list) =>
        IsNullOrEmpty(list) ? [] : [.. list.Split(',').Select(Normalize)];
}
