/*
 * Turns a JsonNode tree into tagged bytes and back. Write walks the tree depth first and picks a
 * leaf's tag by its text alone, not by its JsonKind; Read takes the tag and rebuilds the node, so
 * the two must agree on tags and on the order of fields. Leaves come back as Text nodes: the
 * number 12 is stored as Int and returns as the text "12".
 */
using System.Globalization;
using System.Text;

namespace Engine;

/// <summary>
/// The compact form of a JSON document: a tag before each node, counts before lists, texts with their length.
/// A leaf is kept as the smallest kind of number that gives its exact text back, and is read back as that text.
/// </summary>
public static class JsonBinary
{
    /// <summary>
    /// These values are the stored bytes, so renumbering them would misread documents already
    /// written. Zero is no tag and fails in Read.
    /// </summary>
    enum Tag : byte
    {
        Array = 1,
        Object,
        Text,
        Int,
        Double,
        Bool,
        Float,
    }

    /// <summary>
    /// Keeps damaged input from recursing until the stack overflows, which no catch could stop. The
    /// root is at depth 0, so a leaf inside 64 containers still reads.
    /// </summary>
    const int MaxDepth = 64;

    public static byte[] Write(JsonNode node)
    {
        var stream = new MemoryStream();
        using (var to = new BinaryWriter(stream, Encoding.UTF8))
            Write(to, node);
        return stream.ToArray();
    }

    static void Write(BinaryWriter to, JsonNode node)
    {
        // The number kinds below are tried in turn and taken only when formatting gives the same
        // text: "0.1" fits a float, "3000000000" needs a double, and "007" would return as "7", so
        // it stays text.
        var text = node.Value;
        if (node.IsArray || node.IsObject)
        {
            to.Write((byte)(node.IsArray ? Tag.Array : Tag.Object));
            to.Write(node.Count);
            for (var i = 0; i < node.Count; i++)
            {
                if (node.IsObject)
                    to.Write(node.Keys[i]);
                Write(to, node.Items[i]);
            }
        }
        else if (
            int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var whole)
            && TextOf(whole) == text
        )
        {
            to.Write((byte)Tag.Int);
            to.Write(whole);
        }
        else if (
            float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var single)
            && TextOf(single) == text
        )
        {
            to.Write((byte)Tag.Float);
            to.Write(single);
        }
        else if (
            double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number)
            && TextOf(number) == text
        )
        {
            to.Write((byte)Tag.Double);
            to.Write(number);
        }
        else if (text is "true" or "false")
        {
            to.Write((byte)Tag.Bool);
            to.Write(text == "true");
        }
        else
        {
            to.Write((byte)Tag.Text);
            to.Write(text);
        }
    }

    static string TextOf(IFormattable value) => value.ToString(null, CultureInfo.InvariantCulture);

    /// <summary>Reads the first document of the bytes; what follows doesn't count. False when they are none.</summary>
    public static bool TryRead(byte[] bytes, out JsonNode node)
    {
        // Callers get this empty object on failure, as the assignment below happens only after a
        // complete read.
        node = JsonNode.Object();
        try
        {
            using var from = new BinaryReader(new MemoryStream(bytes), Encoding.UTF8);
            node = Read(from, 0);
            return true;
        }
        catch (Exception error) when (error is IOException or FormatException or ArgumentException or OverflowException)
        {
            return false;
        }
    }

    static JsonNode Read(BinaryReader from, int depth)
    {
        if (depth > MaxDepth)
            throw new FormatException("The document is too deep");
        switch ((Tag)from.ReadByte())
        {
            case Tag.Array:
                var array = JsonNode.Array();
                for (var count = Count(from); count > 0; count--)
                    array.Add(Read(from, depth + 1));
                return array;
            case Tag.Object:
                var map = JsonNode.Object();
                for (var count = Count(from); count > 0; count--)
                {
                    var key = from.ReadString();
                    // A repeated key replaces the earlier value, so the map can hold fewer members
                    // than the count says.
                    map[key] = Read(from, depth + 1);
                }
                return map;
            case Tag.Text:
                return from.ReadString();
            case Tag.Int:
                return TextOf(from.ReadInt32());
            case Tag.Float:
                return TextOf(from.ReadSingle());
            case Tag.Double:
                return TextOf(from.ReadDouble());
            case Tag.Bool:
                return from.ReadBoolean() ? "true" : "false";
            default:
                throw new FormatException("There is no such kind of node");
        }
    }

    /// <summary>A damaged file may claim billions of items; each takes at least a byte.</summary>
    static int Count(BinaryReader from)
    {
        // The position is already behind the count here: a count of 5 with 3 bytes left fails
        // before any item is read.
        var count = from.ReadInt32();
        return count >= 0 && count <= from.BaseStream.Length - from.BaseStream.Position
            ? count
            : throw new FormatException("A list has an impossible length");
    }
}
