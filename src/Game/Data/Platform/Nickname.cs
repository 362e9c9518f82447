namespace Zemvora2;

/// <summary>The game's fonts have Latin and Korean letters, so names keep only those.</summary>
static class Nickname
{
    public const string Empty = "...";

    /// <summary>ASCII, Hangul Jamo, compatibility Jamo and Hangul syllables.</summary>
    static readonly (int First, int Last)[] ShownRanges =
    [
        (0, 0x7F),
        (0x1100, 0x11FF),
        (0x3130, 0x318F),
        (0xAC00, 0xD7AF),
    ];

    public static bool IsShown(int codePoint) =>
        ShownRanges.Any(range => range.First <= codePoint && codePoint <= range.Last);

    public static string Filter(string name)
    {
        var shown = string.Concat(name.Where(letter => IsShown(letter)));
        return shown.Length > 0 ? shown : Empty;
    }
}
