/*
 * Holds a JSON tree whose nodes come from the static factories, the conversions or Parse.
 * Containers keep their children in _items; an object adds parallel _keys and an _index from key
 * to position, and whatever changes one of the three must keep the others in step. Leaves hold
 * text that the As properties interpret on demand. Parse moves a Utf8JsonReader through the
 * recursive Read, and ToString hands a Utf8JsonWriter to the recursive Write.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;

namespace Engine;

public enum JsonKind
{
    Null,
    Text,
    Number,
    Bool,
    Array,
    Object,
}

/// <summary>
/// The one JSON document type. Members keep their order, every leaf is a text, and reading never throws:
/// what is missing or of another kind reads as "", 0, false or an empty node.
/// </summary>
public sealed class JsonNode
{
    /// <summary>
    /// Limits Parse alone; a tree put together in code may go deeper.
    /// </summary>
    const int MaxDepth = 64;

    /// <summary>
    /// Null for leaves, which is how Count, Items and the position indexer tell them from
    /// containers.
    /// </summary>
    readonly List<JsonNode>? _items;
    readonly List<string>? _keys;
    /// <summary>
    /// Position of each key in both _keys and _items. It is null for everything but objects, so a
    /// null check here also serves as the kind check.
    /// </summary>
    Dictionary<string, int>? _index;

    JsonNode(JsonKind kind, string value = "")
    {
        (Kind, Value) = (kind, value);
        if (kind is JsonKind.Array or JsonKind.Object)
            _items = [];
        if (kind is JsonKind.Object)
        {
            _keys = [];
            _index = new(StringComparer.Ordinal);
        }
    }

    public JsonKind Kind { get; }

    /// <summary>The leaf's text: "null" for null, the literal for a number, "" for arrays and objects.</summary>
    public string Value { get; }

    /// <summary>
    /// A new node at each call, with the text "null"; the shared Missing node is of the same kind
    /// but has an empty text.
    /// </summary>
    public static JsonNode Null => new(JsonKind.Null, "null");

    public static JsonNode Object() => new(JsonKind.Object);

    public static JsonNode Array() => new(JsonKind.Array);

    public static JsonNode Array(IEnumerable<JsonNode> items)
    {
        var node = Array();
        foreach (var item in items)
            node.Add(item);
        return node;
    }

    public static JsonNode Text(string? value) => value is null ? Null : new(JsonKind.Text, value);

    /// <summary>
    /// The invariant culture keeps 1.5 from becoming "1,5" on some machines, which would be no JSON
    /// number.
    /// </summary>
    public static JsonNode Number(IFormattable value) =>
        new(JsonKind.Number, value.ToString(null, CultureInfo.InvariantCulture));

    public static JsonNode Bool(bool value) => new(JsonKind.Bool, value ? "true" : "false");

    public static implicit operator JsonNode(string? value) => Text(value);

    public static implicit operator JsonNode(int value) => Number(value);

    public static implicit operator JsonNode(long value) => Number(value);

    public static implicit operator JsonNode(double value) => Number(value);

    public static implicit operator JsonNode(bool value) => Bool(value);

    public bool IsNull => Kind == JsonKind.Null;
    public bool IsObject => Kind == JsonKind.Object;
    public bool IsArray => Kind == JsonKind.Array;
    public int Count => _items?.Count ?? 0;
    /// <summary>
    /// A view of the live list, not a copy: setting or removing members while enumerating it fails.
    /// </summary>
    public IReadOnlyList<string> Keys => _keys ?? (IReadOnlyList<string>)[];
    public IReadOnlyList<JsonNode> Items => _items ?? (IReadOnlyList<JsonNode>)[];
    public IEnumerable<(string Key, JsonNode Value)> Members => Keys.Zip(Items);

    /// <summary>
    /// Clamps before the cast and then drops the fraction: "3.9" gives 3, "-3.9" gives -3 and
    /// "1e12" gives 2147483647.
    /// </summary>
    public int AsInt => (int)Math.Clamp(AsDouble, int.MinValue, int.MaxValue);
    /// <summary>
    /// Works on the text whatever the kind, so the text "12" counts as 12. Infinity and NaN parse
    /// but give 0, as does "1e999", which overflows to infinity.
    /// </summary>
    public double AsDouble =>
        double.TryParse(Value, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
        && double.IsFinite(number)
            ? number
            : 0;
    public float AsFloat => (float)AsDouble;

    /// <summary>"true" in any letter case, or a number other than 0.</summary>
    public bool AsBool => Value.Equals("true", StringComparison.OrdinalIgnoreCase) || AsDouble != 0;

    /// <summary>The member of that name; an empty node when there is none.</summary>
    public JsonNode this[string key]
    {
        get => TryGet(key, out var value) ? value : Missing;
        set
        {
            if (_index is null)
                throw new InvalidOperationException($"'{key}' can't be set on a JSON {Kind}");
            if (_index.TryGetValue(key, out var at))
            {
                // Replacing keeps the member's place in the order, so _keys and _index need no
                // change.
                _items![at] = value;
                return;
            }
            // The count before the append is the new member's position, so this must come before
            // _items grows.
            _index[key] = _items!.Count;
            _keys!.Add(key);
            _items.Add(value);
        }
    }

    /// <summary>
    /// Takes objects too, by the order of their members.
    /// </summary>
    public JsonNode this[int position] =>
        _items is not null && position >= 0 && position < _items.Count ? _items[position] : Missing;

    /// <summary>
    /// One node can be shared by all failed lookups because a leaf accepts neither members nor
    /// items.
    /// </summary>
    static JsonNode Missing { get; } = new(JsonKind.Null);

    public bool Has(string key) => _index?.ContainsKey(key) ?? false;

    /// <summary>
    /// On false the value is null, unlike the indexer's Missing node, so it may be used only after
    /// true.
    /// </summary>
    public bool TryGet(string key, out JsonNode value)
    {
        value = null!;
        if (_index is null || !_index.TryGetValue(key, out var at))
            return false;
        value = _items![at];
        return true;
    }

    /// <summary>Appends to an array; an object takes the value under a new unique key.</summary>
    public void Add(JsonNode value)
    {
        if (Kind == JsonKind.Object)
        {
            this[Guid.NewGuid().ToString()] = value;
            return;
        }
        if (Kind != JsonKind.Array)
            throw new InvalidOperationException($"A JSON {Kind} takes no items");
        _items!.Add(value);
    }

    public void Remove(string key)
    {
        if (_index is null || !_index.TryGetValue(key, out var at))
            return;
        _items!.RemoveAt(at);
        _keys!.RemoveAt(at);
        // Members behind the removed one have moved up by one, so their positions are rebuilt;
        // removal takes time in proportion to the size of the object.
        _index.Clear();
        for (var i = 0; i < _keys.Count; i++)
            _index[_keys[i]] = i;
    }

    /// <summary>Reads a document; throws <see cref="FormatException"/> with the place of the mistake.</summary>
    public static JsonNode Parse(string text) => Parse(Encoding.UTF8.GetBytes(text));

    public static JsonNode Parse(ReadOnlySpan<byte> utf8)
    {
        try
        {
            var reader = new Utf8JsonReader(
                utf8,
                new JsonReaderOptions
                {
                    AllowTrailingCommas = true,
                    CommentHandling = JsonCommentHandling.Skip,
                    MaxDepth = MaxDepth,
                }
            );
            // Moves onto the first token, where Read expects to start. Empty input throws here and
            // becomes a FormatException below.
            reader.Read();
            var node = Read(ref reader);
            // Read stops on the document's last token, so one more step must find the end. The
            // filter below lets this FormatException through unwrapped.
            return reader.Read() ? throw new FormatException("There is more text behind the document") : node;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException)
        {
            // InvalidOperationException is caught because GetString throws it for strings that are
            // no valid Unicode, such as half of a surrogate pair.
            throw new FormatException($"This is no JSON document: {error.Message}", error);
        }
    }

    /// <summary>
    /// On failure, blank or null text included, the node is a JSON null and not a null reference.
    /// </summary>
    public static bool TryParse(string? text, out JsonNode node)
    {
        node = Null;
        if (string.IsNullOrWhiteSpace(text))
            return false;
        try
        {
            node = Parse(text);
            return true;
        }
        catch (FormatException)
        {
            return false;
        }
    }

    /// <summary>
    /// Enters on a node's first token and leaves on its last. The reader is a struct, so without
    /// ref the nested calls would advance only a copy.
    /// </summary>
    static JsonNode Read(ref Utf8JsonReader reader)
    {
        switch (reader.TokenType)
        {
            case JsonTokenType.StartObject:
                var map = Object();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndObject)
                {
                    var key = reader.GetString()!;
                    reader.Read();
                    // With a repeated key the last value wins but the first place stays: a:1, b:2,
                    // a:3 reads as a:3, b:2.
                    map[key] = Read(ref reader);
                }
                return map;
            case JsonTokenType.StartArray:
                var list = Array();
                while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                    list.Add(Read(ref reader));
                return list;
            case JsonTokenType.String:
                return Text(reader.GetString());
            case JsonTokenType.Number:
                // Takes the literal itself instead of a parsed value, so "1.0", "1e5" and very
                // long digits stay as written.
                return new(JsonKind.Number, Encoding.ASCII.GetString(reader.ValueSpan));
            case JsonTokenType.True or JsonTokenType.False:
                return Bool(reader.GetBoolean());
            default:
                return Null;
        }
    }

    static readonly JsonWriterOptions Compact = new()
    {
        Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
    };

    /// <summary>The document as compact text.</summary>
    public override string ToString()
    {
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, Compact))
            Write(writer);
        // The writer must be disposed before this, or its buffered text would be lacking. The
        // stream's buffer is usually longer than the text, hence the length.
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    void Write(Utf8JsonWriter writer)
    {
        switch (Kind)
        {
            case JsonKind.Object:
                writer.WriteStartObject();
                for (var i = 0; i < Count; i++)
                {
                    writer.WritePropertyName(_keys![i]);
                    _items![i].Write(writer);
                }
                writer.WriteEndObject();
                break;
            case JsonKind.Array:
                writer.WriteStartArray();
                foreach (var item in _items!)
                    item.Write(writer);
                writer.WriteEndArray();
                break;
            case JsonKind.Text:
                writer.WriteStringValue(Value);
                break;
            case JsonKind.Number:
                // Written raw, so that the stored literal comes out digit for digit.
                writer.WriteRawValue(Value);
                break;
            case JsonKind.Bool:
                writer.WriteBooleanValue(AsBool);
                break;
            default:
                // Goes by kind, so a Missing node put into a tree is written as null despite its
                // empty text.
                writer.WriteNullValue();
                break;
        }
    }
}
