using System.Collections.Concurrent;
using System.Reflection;

namespace Zemvora2;

/// <summary>
/// A record of the stage data: read from a JSON object, written to one and copied, each by the names of its fields.
/// What a record only keeps during play is a property, and takes part in none of these.
/// </summary>
public abstract class BindableData
{
    const BindingFlags Declared =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly ConcurrentDictionary<Type, BoundField[]> _fields = [];

    BoundField[] Fields => _fields.GetOrAdd(GetType(), FindFields);

    /// <summary>Works out what follows from the fields once they are read.</summary>
    public virtual void BindCustomData() { }

    public void BindByJsonNode(JsonNode node)
    {
        foreach (var field in Fields)
            field.Read(this, node);
        BindCustomData();
    }

    /// <summary>Appends the node as an item of that type. Only numbers, truth values, texts and creation records can be read.</summary>
    public static void AddToList(Type itemType, IList? list, JsonNode node)
    {
        var item =
            itemType == typeof(ObjectCreationData)
                ? new ObjectCreationData(node)
                : BoundField.SimpleValue(itemType, node);
        if (item is not null)
            list?.Add(item);
    }

    /// <summary>The record's numbers, truth values and lists.</summary>
    public JsonNode ExportJsonObject()
    {
        var json = JsonNode.Object();
        foreach (var field in Fields)
            field.Write(this, json);
        return json;
    }

    public BindableData CreateClone()
    {
        var copy = (BindableData)Activator.CreateInstance(GetType())!;
        foreach (var field in Fields)
            field.Copy(this, copy);
        return copy;
    }

    public T? Clone<T>()
        where T : BindableData => CreateClone() as T;

    /// <summary>For copying constructors: takes over the fields as they are, so that both records share their lists.</summary>
    protected void TakeFieldsOf(BindableData source)
    {
        foreach (var field in Fields)
            field.Share(source, this);
    }

    /// <summary>The record's own fields, then those of its bases, except what a base keeps private.</summary>
    static BoundField[] FindFields(Type record)
    {
        List<BoundField> fields = [];
        for (var declaring = record; declaring != typeof(BindableData); declaring = declaring.BaseType!)
        {
            foreach (var field in declaring.GetFields(Declared))
            {
                var isOfProperty = field.Name.StartsWith('<');
                if (!isOfProperty && (declaring == record || !field.IsPrivate))
                    fields.Add(new(field));
            }
        }
        return [.. fields];
    }
}

/// <summary>A record of something on the board.</summary>
public class BaseData : BindableData
{
    /// <summary>The cell.</summary>
    [WhenMissing(-1)]
    public int index;

    /// <summary>The kind, of the enumeration that the record's family uses.</summary>
    [WhenMissing(-1)]
    public int type;

    /// <summary>The code in its layer doesn't say everything: a stage file holds an entry for it.</summary>
    public virtual bool HasCumtomDataForExport => false;
}
