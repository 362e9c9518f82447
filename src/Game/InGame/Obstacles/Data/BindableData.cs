using System.Collections.Concurrent;
using System.Reflection;

namespace Zemvora2;

/// <summary>The value that a whole-number field takes when its record is read and the key is missing.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class WhenMissingAttribute(int value) : Attribute
{
    public int Value { get; } = value;
}

/// <summary>A record of the stage data: filled from a JSON object by the names of its fields, and copied field by field.</summary>
public abstract class BindableData
{
    static readonly ConcurrentDictionary<Type, BoundField[]> _fields = [];

    /// <summary>Works out what follows from the fields once they are read.</summary>
    public virtual void BindCustomData() { }

    public void BindByJsonNode(JsonNode node)
    {
        foreach (var field in FieldsOf(GetType()))
            field.Read(this, node);
        BindCustomData();
    }

    public BindableData CreateClone()
    {
        var copy = (BindableData)Activator.CreateInstance(GetType())!;
        foreach (var field in FieldsOf(GetType()))
            field.Copy(this, copy);
        return copy;
    }

    public T? Clone<T>()
        where T : BindableData => CreateClone() as T;

    /// <summary>The record's own fields, then those of its bases, except what a base keeps private.</summary>
    static BoundField[] FieldsOf(Type record) =>
        _fields.GetOrAdd(
            record,
            static type =>
            {
                List<BoundField> fields = [];
                for (var at = type; at != typeof(BindableData); at = at.BaseType!)
                    foreach (
                        var field in at.GetFields(
                            BindingFlags.Instance
                                | BindingFlags.Public
                                | BindingFlags.NonPublic
                                | BindingFlags.DeclaredOnly
                        )
                    )
                        if (!field.Name.StartsWith('<') && (at == type || !field.IsPrivate))
                            fields.Add(new(field));
                return [.. fields];
            }
        );

    sealed class BoundField(FieldInfo field)
    {
        readonly Type _type = field.FieldType;
        readonly int? _whenMissing = field.GetCustomAttribute<WhenMissingAttribute>()?.Value;

        bool IsList => _type.IsGenericType && _type.GetGenericTypeDefinition() == typeof(List<>);
        bool IsTable => _type.IsGenericType && _type.GetGenericTypeDefinition() == typeof(Dictionary<,>);

        public void Read(BindableData record, JsonNode node)
        {
            if (node.TryGet(field.Name, out var value))
            {
                if (IsList)
                    field.SetValue(record, ListOf(value.IsArray ? value.Items : [value]));
                else if (_type == typeof(int))
                    field.SetValue(record, value.Value.ToInt());
                else if (_type == typeof(bool))
                    field.SetValue(record, IsTrue(value));
                else if (_type == typeof(string))
                    field.SetValue(record, value.Value);
            }
            else if (IsList)
            {
                // A list may be spread over the keys path0 to path9.
                var parts = Enumerable
                    .Range(0, 10)
                    .Where(i => node.Has($"{field.Name}{i}"))
                    .Select(i => node[$"{field.Name}{i}"])
                    .ToList();
                if (parts.Count > 0)
                    field.SetValue(record, ListOf(parts));
            }
            else if (_whenMissing is { } missing)
                field.SetValue(record, missing);
        }

        IList ListOf(IEnumerable<JsonNode> values)
        {
            var list = (IList)Activator.CreateInstance(_type)!;
            var item = _type.GenericTypeArguments[0];
            foreach (var value in values)
            {
                if (item == typeof(int))
                    list.Add(value.Value.ToInt());
                else if (item == typeof(bool))
                    list.Add(IsTrue(value));
                else if (item == typeof(string))
                    list.Add(value.Value);
                else if (item == typeof(ObjectCreationData))
                    list.Add(new ObjectCreationData(value));
            }
            return list;
        }

        static bool IsTrue(JsonNode value) =>
            value.Value.Length > 0 && !value.Value.Equals("false", StringComparison.OrdinalIgnoreCase);

        /// <summary>Lists and tables get a copy of their own; references to other records and to board objects stay behind.</summary>
        public void Copy(BindableData from, BindableData to)
        {
            if (_type.IsValueType || _type == typeof(string))
                field.SetValue(to, field.GetValue(from));
            else if ((IsList || IsTable) && field.GetValue(from) is { } items)
                field.SetValue(to, Activator.CreateInstance(_type, items));
        }
    }
}

/// <summary>A record of something on the board.</summary>
public abstract class BaseData : BindableData
{
    /// <summary>The cell.</summary>
    [WhenMissing(-1)]
    public int index;

    /// <summary>The kind, of the enumeration that the record's family uses.</summary>
    [WhenMissing(-1)]
    public int type;
}
