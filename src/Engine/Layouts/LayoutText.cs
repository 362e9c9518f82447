/*
 * Turns text into typed values without keeping any state. LayoutBuilder calls Read with the type
 * of a property, and Read picks the parser; LayoutPlace calls Number, Pair, Edges and Place
 * directly. Numbers are read with the invariant culture, so a layout means the same on every
 * machine.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Reads the values of layouts: "yes", "12", "12 40", "#FF9F2E" or a colour's name, the name of a picture.</summary>
static class LayoutText
{
    public static object Read(Type type, string text, IReadOnlyDictionary<string, string> colors)
    {
        // A nullable property is read as the type inside it.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string))
            return text;
        // Any other text, misspelt words included, gives false.
        if (type == typeof(bool))
            return text is "yes" or "true";
        if (type == typeof(int))
            return int.Parse(text, CultureInfo.InvariantCulture);
        if (type == typeof(float))
            return Number(text);
        // A name is looked up once; text that is no known name goes to Color.Parse as it stands.
        if (type == typeof(Color))
            return Color.Parse(colors.GetValueOrDefault(text, text));
        if (type == typeof(Vector2))
            return Pair(text);
        if (type == typeof(Vector4))
            return Edges(text);
        if (type == typeof(Sprite))
            return Assets.Sprite(text);
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (type.IsArray)
            return ReadList(type.GetElementType()!, text, colors);
        throw new FormatException($"A layout can't set values of the type {type.Name}");
    }

    /// <summary>
    /// Each item is one word, so an array of Vector2 reads "1 2" as (1, 1) and (2, 2). Empty text
    /// gives an empty array.
    /// </summary>
    static Array ReadList(Type type, string text, IReadOnlyDictionary<string, string> colors)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var list = Array.CreateInstance(type, words.Length);
        for (var i = 0; i < words.Length; i++)
            list.SetValue(Read(type, words[i], colors), i);
        return list;
    }

    public static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Two numbers, or one that stands for both.</summary>
    public static Vector2 Pair(string text)
    {
        // Needs at least one number. First and last are taken, so "3" gives (3, 3).
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(Number(parts[0]), Number(parts[^1]));
    }

    /// <summary>Left, top, right, bottom; two numbers for sides and ends; one for all.</summary>
    public static Vector4 Edges(string text)
    {
        // The order is X left, Y top, Z right, W bottom: "4 8" becomes (4, 8, 4, 8).
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(Number).ToArray();
        return parts.Length switch
        {
            1 => new(parts[0]),
            2 => new(parts[0], parts[1], parts[0], parts[1]),
            4 => new(parts[0], parts[1], parts[2], parts[3]),
            _ => throw new FormatException(
                $"'{text}' is no list of edges; write one number, two (sides, ends) or four (left, top, right, bottom)"
            ),
        };
    }

    /// <summary>"top left" and its kin as a point from 0 to 1; what isn't said is the middle.</summary>
    public static Vector2 Place(string text)
    {
        // Y grows upwards: "top left" is (0, 1), "left" is (0, 0.5), and empty text stays in the
        // middle. Of two words for one axis the last wins.
        var place = new Vector2(0.5f);
        foreach (var word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word is "left" or "right")
                place.X = word == "left" ? 0 : 1;
            else if (word is "bottom" or "top")
                place.Y = word == "bottom" ? 0 : 1;
            else if (word != "center")
                throw new FormatException($"'{word}' is no place; there are left, right, top, bottom and center");
        }
        return place;
    }
}
