/*
 * Turns a plain text file into numbered lines split into words, which callers then read by
 * position. Remarks and blank lines are dropped but still counted, so that Place matches the line
 * in an editor. The readers throw a mistake that carries file and line when a word is absent or is
 * no number.
 */
namespace ContentBuilder;

/// <summary>A line of a source file that a person wrote as plain words; what follows "//" is a remark.</summary>
public sealed record TextLine(string File, int Place, string Text, bool IsIndented)
{
    public string[] Words { get; } = Text.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);

    public static IEnumerable<TextLine> Read(string file)
    {
        var number = 0;
        foreach (var line in System.IO.File.ReadLines(file))
        {
            number++;
            var remark = line.IndexOf("//", StringComparison.Ordinal);
            // TrimEnd leaves the indent in text, so its first character tells whether the line was
            // indented.
            var text = (remark < 0 ? line : line[..remark]).TrimEnd();
            if (text.Trim() != "")
                yield return new(file, number, text.Trim(), char.IsWhiteSpace(text[0]));
        }
    }

    public MistakeException Mistake(string text) => new(File, Place, text);

    public string Word(int at) =>
        at < Words.Length ? Words[at] : throw Mistake($"something is missing behind \"{Text}\"");

    public float Number(int at) => Number(Word(at));

    /// <summary>
    /// The value of missing stands in just for an absent word; a word that is there but no number
    /// still throws.
    /// </summary>
    public float Number(int at, float missing) => at < Words.Length ? Number(at) : missing;

    public int Whole(int at) =>
        int.TryParse(Word(at), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            ? number
            : throw Mistake($"{Words[at]} is no whole number");

    public float Number(string word) =>
        float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : throw Mistake($"{word} is no number");
}
