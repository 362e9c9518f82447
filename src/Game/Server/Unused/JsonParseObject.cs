using System.Globalization;
using System.Reflection;

namespace Zemvora2;

/// <summary>The public fields of any object as JSON, as a map, and as two lines with tabs.</summary>
public static class JsonParseObject
{
    /// <summary>Only flags, whole numbers, floats and texts are written.</summary>
    public static JsonNode EncodeToJsonClass(object source)
    {
        var json = JsonNode.Object();
        foreach (var field in FieldsOf(source).Where(IsPlain))
            json[field.Name] = field.GetValue(source) switch
            {
                bool flag => flag,
                IFormattable number => JsonNode.Number(number),
                var text => JsonNode.Text((string?)text ?? ""),
            };
        return json;
    }

    /// <summary>Whatever is no text is empty.</summary>
    public static Dictionary<string, string> EncodeToDictionary(object source) =>
        FieldsOf(source).ToDictionary(static field => field.Name, field => field.GetValue(source) as string ?? "");

    /// <summary>A line of names and a line of values.</summary>
    public static string ToStringTab(object source)
    {
        var names = FieldsOf(source).Select(static field => field.Name + '\t');
        var values = FieldsOf(source).Select(field => Convert.ToString(field.GetValue(source)) + '\t');
        return $"{string.Concat(names)}\n{string.Concat(values)}\n";
    }

    /// <summary>Reads a line of names and a line of values; throws when a field has no value or one of another type.</summary>
    public static void ParseFromTsv(string[] lines, object target)
    {
        var (names, values) = (lines[0].Split('\t'), lines[1].Split('\t'));
        foreach (var field in FieldsOf(target).Where(IsPlain))
        {
            var text =
                values.ElementAtOrDefault(Array.IndexOf(names, field.Name))
                ?? throw new FormatException($"There is no value for {field.Name}");
            field.SetValue(target, Convert.ChangeType(text, field.FieldType, CultureInfo.InvariantCulture));
        }
    }

    static FieldInfo[] FieldsOf(object source) =>
        source.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);

    static bool IsPlain(FieldInfo field) =>
        !field.FieldType.IsEnum
        && Type.GetTypeCode(field.FieldType)
            is TypeCode.Boolean
                or TypeCode.Int32
                or TypeCode.Single
                or TypeCode.String;
}
