namespace Engine;

/// <summary>The tags that texts may carry: colour and bold. Anything else in angle brackets is text.</summary>
public static class Markup
{
    /// <summary>Takes no room, and makes text of the tag in which it stands.</summary>
    internal const char Stop = '\u2060';

    static readonly Dictionary<string, Color> _colors = new(StringComparer.OrdinalIgnoreCase)
    {
        ["white"] = Color.White,
        ["black"] = Color.Black,
        ["red"] = new(1, 0, 0),
        ["green"] = new(0, 0.5f, 0),
        ["blue"] = new(0, 0, 1),
        ["yellow"] = new(1, 0.92f, 0.016f),
        ["orange"] = new(1, 0.65f, 0),
        ["grey"] = new(0.5f, 0.5f, 0.5f),
    };

    /// <summary>For what somebody has written, such as a name, when it becomes part of a text with tags.</summary>
    public static string Escape(string written) => written.Replace("<", $"<{Stop}");

    /// <summary>Reads the tag at i and leaves i on its last character; false when there is none.</summary>
    internal static bool Read(string text, ref int i, ref Color? color, ref bool bold)
    {
        var length = text.AsSpan(i).IndexOf('>');
        if (length < 2)
            return false;
        var tag = text.AsSpan(i + 1, length - 1);
        if (tag is "b")
            bold = true;
        else if (tag is "/b")
            bold = false;
        else if (tag is "/color")
            color = null;
        else if (tag.StartsWith("color=") && Find(tag[6..]) is { } found)
            color = found;
        else
            return false;
        i += length;
        return true;
    }

    static Color? Find(ReadOnlySpan<char> name)
    {
        name = name.Trim('"');
        if (_colors.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(name, out var color))
            return color;
        return
            name is ['#', ..]
            && name.Length is 7 or 9
            && uint.TryParse(name[1..], System.Globalization.NumberStyles.HexNumber, null, out _)
            ? Color.Parse(name.ToString())
            : null;
    }
}
