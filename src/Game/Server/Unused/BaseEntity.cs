/*
 * Fills objects from JSON by reflection: the constructor calls Parse, which walks the public
 * instance fields of the runtime type, those of subclasses included, and looks up the member named
 * like each. Plain types go through a table of readers, arrays are built anew, and Fill adds to
 * the entities, lists and maps that the fields already hold. A field of a type that none of these
 * steps knows keeps its value.
 */
using System.Reflection;

namespace KzmGameService;

/// <summary>A record whose public fields take the members of a JSON object that have their names.</summary>
public class BaseEntity
{
    static readonly Dictionary<Type, Func<JsonNode, object>> _readers = new()
    {
        [typeof(bool)] = static node => node.AsBool,
        [typeof(int)] = static node => node.AsInt,
        [typeof(uint)] = static node => (uint)node.AsDouble,
        [typeof(long)] = static node => (long)node.AsDouble,
        [typeof(float)] = static node => node.AsFloat,
        [typeof(string)] = static node => node.Value,
    };

    /// <summary>
    /// A subclass's field initializers run before this and its constructor body after, so a list
    /// made in the body is still null here and takes nothing.
    /// </summary>
    public BaseEntity(JsonNode? node) => Parse(node);

    /// <summary>
    /// Runs before each fill from a node that is not null. As lists grow, parsing [1, 2] twice into
    /// a List&lt;int&gt; leaves four items unless an override empties it here.
    /// </summary>
    public virtual void Clear() { }

    /// <summary>Plain fields keep their values where a member is missing, arrays are replaced, lists and maps grow.</summary>
    public virtual void Parse(JsonNode? node)
    {
        if (node is null or { IsNull: true })
            return;
        Clear();
        foreach (var field in GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
        {
            var member = node.TryGet(field.Name, out var found) ? found : JsonNode.Null;
            if (_readers.TryGetValue(field.FieldType, out var read))
            {
                if (node.Has(field.Name))
                    field.SetValue(this, read(member));
            }
            else if (field.FieldType == typeof(string[]))
                field.SetValue(this, ArrayOf<string>(member));
            else if (field.FieldType == typeof(int[]))
                field.SetValue(this, ArrayOf<int>(member));
            else
                Fill(field.GetValue(this), member);
        }
    }

    static T[]? ArrayOf<T>(JsonNode member) =>
        member.IsArray ? [.. member.Items.Select(_readers[typeof(T)]).Cast<T>()] : null;

    static void Fill(object? holder, JsonNode member)
    {
        // The last type argument is the type of the items: int for List<int>, long for
        // Dictionary<string, long>. It is looked up only within the cases below, since holder may
        // be null.
        Func<JsonNode, object> ReaderOfItems() => _readers[holder!.GetType().GenericTypeArguments[^1]];

        switch (holder)
        {
            case BaseEntity entity:
                entity.Parse(member);
                break;
            case List<string> or List<int> or List<long> when member.IsArray:
                foreach (var item in member.Items)
                    ((IList)holder).Add(ReaderOfItems()(item));
                break;
            case Dictionary<string, string> or Dictionary<string, int> or Dictionary<string, long>:
                foreach (var (key, value) in member.Members)
                    ((IDictionary)holder)[key] = ReaderOfItems()(value);
                break;
        }
    }
}
