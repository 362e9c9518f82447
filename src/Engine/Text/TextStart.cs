namespace Engine;

public static class TextStart
{
    /// <summary>The beginning of a text, without half a letter at its end: some take two places.</summary>
    public static string Start(this string text, int length)
    {
        if (length >= text.Length)
            return text;
        return text[..(length > 0 && char.IsHighSurrogate(text[length - 1]) ? length - 1 : Math.Max(0, length))];
    }
}
