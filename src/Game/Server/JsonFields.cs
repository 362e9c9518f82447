using System.Globalization;
using System.Reflection;
using System.Text.Json.Serialization;
using KZMFramework;

namespace Zemvora2;

/// <summary>
/// Binds the settable properties of a class to the JSON members of the same names, for the rows of the tables and the player's
/// records alike. Reading never fails: a value of another kind reads as 0, false or empty, and what is missing stays as it was.
/// </summary>
sealed class JsonFields
{
    static readonly MethodInfo _bind = typeof(JsonFields).GetMethod(
        nameof(Bind),
        BindingFlags.Static | BindingFlags.NonPublic
    )!;
    static readonly Dictionary<Type, JsonFields> _known = [];

    readonly OrderedDictionary<string, Field> _fields = [];

    JsonFields(Type type)
    {
        if (type.BaseType is { } parent && parent != typeof(object))
            foreach (var (name, field) in Of(parent)._fields)
                _fields[name] = field;
        foreach (
            var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
        )
            if (IsBound(property) && _bind.MakeGenericMethod(type).Invoke(null, [property]) is Field field)
                _fields[property.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? property.Name] = field;
    }

    public static JsonFields Of(Type type) =>
        _known.TryGetValue(type, out var fields) ? fields : _known[type] = new(type);

    public void Read(object target, JsonNode node)
    {
        for (var i = 0; i < node.Keys.Count; i++)
            if (_fields.TryGetValue(node.Keys[i], out var field))
                field.Read(target, node.Items[i]);
    }

    /// <summary>Every value goes as a text, and an empty one as null.</summary>
    public JsonNode Write(object target)
    {
        var node = JsonNode.Object();
        foreach (var (name, field) in _fields)
            node[name] = field.Write(target);
        return node;
    }

    static bool IsBound(PropertyInfo property) =>
        property.SetMethod is not null && !property.IsDefined(typeof(JsonIgnoreAttribute));

    /// <summary>None for a property that is no text, number or flag.</summary>
    static Field? Bind<T>(PropertyInfo property) =>
        Type.GetTypeCode(property.PropertyType) switch
        {
            _ when property.PropertyType.IsEnum => null,
            TypeCode.String => new Field<T, string?>(property, static node => node.Value, static text => text),
            TypeCode.Int32 => new Field<T, int>(property, static node => node.Value.ToInt(), Text),
            TypeCode.Int64 => new Field<T, long>(property, static node => node.Value.ToLong(), Text),
            TypeCode.Double => new Field<T, double>(property, static node => node.Value.ToDouble(), Text),
            TypeCode.Single => new Field<T, float>(property, static node => node.Value.ToFloat(), Text),
            TypeCode.Boolean => new Field<T, bool>(property, IsTrue, static flag => flag.ToString()),
            _ => null,
        };

    static string Text<TNumber>(TNumber number)
        where TNumber : IFormattable => number.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>Servers write flags as they like: whatever is not empty and not "false" is one.</summary>
    public static bool IsTrue(JsonNode node) => bool.TryParse(node.Value, out var flag) ? flag : node.Value.Length > 0;

    abstract class Field
    {
        public abstract void Read(object target, JsonNode value);
        public abstract JsonNode Write(object target);
    }

    // Delegates made of the accessors cost as much as the accessors: a table may have thousands of rows.
    sealed class Field<T, TValue>(PropertyInfo property, Func<JsonNode, TValue> read, Func<TValue, string?> write)
        : Field
    {
        readonly Func<T, TValue> _get = property.GetMethod!.CreateDelegate<Func<T, TValue>>();
        readonly Action<T, TValue> _set = property.SetMethod!.CreateDelegate<Action<T, TValue>>();

        public override void Read(object target, JsonNode value) => _set((T)target, read(value));

        public override JsonNode Write(object target) =>
            write(_get((T)target)) is { } text && !KZMExtension.IsNullOrEmpty(text) ? text : JsonNode.Null;
    }
}
