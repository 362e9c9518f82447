using System.Text;

namespace KZMFramework;

/// <summary>The bytes of what an object file holds: a text as JSON, an object as its class's name and its data. The name is only compared.</summary>
static class StoredForm
{
    public static byte[] Write(object item)
    {
        var node = item switch
        {
            IStoredObject stored => JsonNode.Array([stored.GetType().Name, stored.Encode()]),
            string text => JsonNode.Text(text),
            _ => throw new FormatException($"{item.GetType().Name} can't be stored"),
        };
        return Encoding.UTF8.GetBytes(node.ToString());
    }

    /// <summary>Throws a <see cref="FormatException"/> when the bytes hold no T.</summary>
    public static T Read<T>(byte[] bytes)
        where T : class
    {
        var node = JsonNode.Parse(bytes);
        if (typeof(T) == typeof(string))
            return node.Kind == JsonKind.Text ? (T)(object)node.Value : throw new FormatException("It holds no text");
        if (!typeof(T).IsAssignableTo(typeof(IStoredObject)))
            throw new FormatException($"{typeof(T).Name} can't be stored");
        var item = Activator.CreateInstance<T>();
        ((IStoredObject)item).Decode(DataOf(node, typeof(T).Name));
        return item;
    }

    /// <summary>Files of earlier versions hold the data alone.</summary>
    static JsonNode DataOf(JsonNode node, string className) =>
        node switch
        {
            { IsArray: true, Items: [var name, var data] } when name.Value == className => data,
            { IsObject: true } => node,
            _ => throw new FormatException($"It holds no {className}"),
        };
}
