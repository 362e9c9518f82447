using System.Reflection;

namespace Zemvora2;

/// <summary>The value that a whole-number field takes when its record is read and the key is missing.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WhenMissingAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}

/// <summary>One field of a <see cref="BindableData"/>, and the key of the same name.</summary>
sealed class BoundField(FieldInfo info)
{
    /// <summary>A list may be spread over keys such as path0 to path9.</summary>
    const int NumberedKeys = 10;

    readonly Type _type = info.FieldType;
    readonly int? _whenMissing = info.GetCustomAttribute<WhenMissingAttribute>()?.Value;

    bool IsList => _type.IsGenericType && _type.GetGenericTypeDefinition() == typeof(List<>);
    bool IsTable => _type.IsGenericType && _type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

    /// <summary>The node as a number, a truth value or a text; none for other types.</summary>
    public static object? SimpleValue(Type type, JsonNode node)
    {
        if (type == typeof(int))
            return node.Value.ToInt();
        if (type == typeof(bool))
            return node.IsTrueText();
        return type == typeof(string) ? node.Value : null;
    }

    public void Read(BindableData record, JsonNode node)
    {
        if (ValueIn(node) is { } value)
            info.SetValue(record, value);
    }

    /// <summary>None when the field keeps what it has.</summary>
    object? ValueIn(JsonNode node)
    {
        if (node.TryGet(info.Name, out var value))
            return IsList ? ListOf(value.IsArray ? value.Items : [value]) : SimpleValue(_type, value);
        if (!IsList)
            return _whenMissing;

        var keys = Enumerable.Range(0, NumberedKeys).Select(n => $"{info.Name}{n}").Where(node.Has).ToList();
        return keys.Count > 0 ? ListOf(keys.Select(key => node[key])) : null;
    }

    IList ListOf(IEnumerable<JsonNode> values)
    {
        var list = (IList)Activator.CreateInstance(_type)!;
        foreach (var value in values)
            BindableData.AddToList(_type.GenericTypeArguments[0], list, value);
        return list;
    }

    public void Write(BindableData record, JsonNode json)
    {
        switch (info.GetValue(record))
        {
            case IList items when IsList:
                json[info.Name] = JsonNode.Array(items.Cast<object>().Select(TextOf));
                break;
            case var other when _type.IsGenericType:
                if (other is not null)
                    KzmDebug.Log("fail to cast.....!!");
                break;
            case var number and (int or ECharacterType):
                if ((int)number >= 0)
                    json.SetText(info.Name, (int)number);
                break;
            case bool isSet:
                json.SetText(info.Name, isSet);
                break;
            default:
                KzmDebug.Log($"don't add value, please add this type[{_type.Name}] code...");
                break;
        }
    }

    static JsonNode TextOf(object item) => Convert.ToString(item);

    /// <summary>Lists and tables get a copy of their own; references to other records and to board objects stay behind.</summary>
    public void Copy(BindableData from, BindableData to)
    {
        if (_type.IsValueType || _type == typeof(string))
            info.SetValue(to, info.GetValue(from));
        else if ((IsList || IsTable) && info.GetValue(from) is { } items)
            info.SetValue(to, Activator.CreateInstance(_type, items));
    }

    public void Share(BindableData from, BindableData to)
    {
        if (info.DeclaringType!.IsInstanceOfType(from))
            info.SetValue(to, info.GetValue(from));
    }
}
