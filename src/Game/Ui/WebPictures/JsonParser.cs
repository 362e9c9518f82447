/*
 * Copies values between the public instance fields of a record and a JSON object by reflection,
 * matching them by name. Encoding writes plain fields only, while decoding also takes uint, long,
 * arrays, lists and maps. DecodeTo creates the record, sets its plain fields and leaves the rest
 * to ParseField. Read turns one node into one value, and its null for an unknown type tells
 * ParseField to try a collection.
 */
using System.Reflection;

namespace KZMFramework.KZM_UrlImageLoader;

/// <summary>Maps the public fields of plain records to JSON members of the same names, and back.</summary>
public static class JsonParser
{
    static FieldInfo[] FieldsOf(Type type) => type.GetFields(BindingFlags.Instance | BindingFlags.Public);

    static bool IsPlain(Type type) =>
        Type.GetTypeCode(type)
            is TypeCode.Boolean
                or TypeCode.Int32
                or TypeCode.Single
                or TypeCode.Double
                or TypeCode.String;

    /// <summary>Bools, ints, floats, doubles and texts; other fields are left out.</summary>
    public static JsonNode EncodeToJsonClass<T>(T record)
        where T : notnull
    {
        var node = JsonNode.Object();
        foreach (var field in FieldsOf(record.GetType()).Where(static field => IsPlain(field.FieldType)))
            node[field.Name] = field.GetValue(record) switch
            {
                bool flag => flag,
                IFormattable number => JsonNode.Number(number),
                var text => (string?)text ?? "",
            };
        return node;
    }

    /// <summary>
    /// The type needs a public parameterless constructor and must fit T. Without a node the record
    /// keeps what that constructor set.
    /// </summary>
    public static T DecodeTo<T>(Type type, JsonNode? node)
    {
        var record = (T)Activator.CreateInstance(type)!;
        if (node is null)
            return record;
        // A plain field whose member is missing is read from an empty text, so it loses its
        // initial value; fields of other types keep theirs.
        foreach (var field in FieldsOf(type).Where(static field => IsPlain(field.FieldType)))
            field.SetValue(record, Read(field.FieldType, node.TryGet(field.Name, out var member) ? member : ""));
        ParseField(record, node);
        return record;
    }

    /// <summary>Fills the fields whose members are there. Lists and maps keep what they hold.</summary>
    public static void ParseField<T>(T record, JsonNode node)
    {
        // The record must be an instance of a class: SetValue would change only a boxed copy of a
        // struct.
        foreach (var field in FieldsOf(record!.GetType()))
        {
            if (!node.TryGet(field.Name, out var member))
                continue;
            if (field.FieldType.IsArray)
                field.SetValue(record, ReadArray(field.FieldType.GetElementType()!, member));
            else if (Read(field.FieldType, member) is { } value)
                field.SetValue(record, value);
            else if (field.FieldType.GenericTypeArguments is [.., var item])
                AddTo(field.GetValue(record), item, member);
        }
    }

    /// <summary>
    /// Elements of a type that Read doesn't know stay at their default, since SetValue stores null
    /// as that.
    /// </summary>
    static Array ReadArray(Type item, JsonNode node)
    {
        var array = Array.CreateInstance(item, node.Count);
        for (var i = 0; i < node.Count; i++)
            array.SetValue(Read(item, node[i]), i);
        return array;
    }

    /// <summary>
    /// The item type is the last type argument: a list's element or a map's value. A key that is
    /// there already gets the new value, while a list only grows. A null collection matches neither
    /// branch and stays null.
    /// </summary>
    static void AddTo(object? collection, Type item, JsonNode node)
    {
        if (collection is IDictionary map)
            foreach (var (key, value) in node.Members)
                map[key] = Read(item, value);
        else if (collection is IList list)
            foreach (var value in node.Items)
                list.Add(Read(item, value));
    }

    static object? Read(Type type, JsonNode node) =>
        Type.GetTypeCode(type) switch
        {
            TypeCode.Boolean => node.AsBool,
            TypeCode.Int32 => node.AsInt,
            TypeCode.UInt32 => (uint)node.AsDouble,
            TypeCode.Int64 => (long)node.AsDouble,
            TypeCode.Single => node.AsFloat,
            TypeCode.Double => node.AsDouble,
            TypeCode.String => node.Value,
            _ => null,
        };
}
