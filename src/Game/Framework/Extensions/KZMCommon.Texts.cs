using System.Text.RegularExpressions;

namespace Zemvora2;

// Korean particles and other small work on texts.
public static partial class KZMCommon
{
    public enum JosaType
    {
        UL_RL = 0,
        EE_GA = 1,
        UN_NN = 2,
        WA_GWA = 3,
    }

    /// <summary>Each particle after a syllable with a final consonant, and after one without.</summary>
    static readonly (string Closed, string Open)[] Josas = [("을", "를"), ("이", "가"), ("은", "는"), ("과", "와")];

    internal static bool IsSyllable(char letter) => letter is >= '\uAC00' and <= '\uD7A3';

    internal static bool HasFinalConsonant(char syllable) => (syllable - 0xAC00) % 28 != 0;

    /// <summary>The particle that fits the word's last syllable; empty after anything but Hangul.</summary>
    public static string GetJosa(string word, JosaType type) =>
        word is [.., var last] && IsSyllable(last) && Enum.IsDefined(type)
            ? GetJosa(Josas[(int)type].Closed, HasFinalConsonant(last))
            : "";

    /// <summary>The right form of a particle that is given in either; what is none stays as it is.</summary>
    public static string GetJosa(string particle, bool hasFinalConsonant)
    {
        foreach (var (closed, open) in Josas)
            if (particle == closed || particle == open)
                return hasFinalConsonant ? closed : open;
        return particle;
    }

    /// <summary>returnString: with the word before it.</summary>
    public static string Josa(string? word, string particle, bool returnString)
    {
        if (word.IsNullOrEmpty())
            return "";
        if (!IsSyllable(word[^1]))
            return particle;
        return (returnString ? word : "") + GetJosa(particle, HasFinalConsonant(word[^1]));
    }

    public static bool IsKorean(char letter) => IsSyllable(letter) || letter is >= '\u3131' and <= '\u318E';

    /// <summary>ASCII or Hangul.</summary>
    public static bool IsValidCharacter(int code) =>
        code
            is (>= 0 and <= 127)
                or (>= 0x1100 and <= 0x11FF)
                or (>= 0x3130 and <= 0x318F)
                or (>= 0xAC00 and <= 0xD7AF);

    /// <summary>Finds the first "type:sub:count" in a text; a number that is too large counts 0.</summary>
    public static bool ExtractItemID(string text, out int type, out int sub, out long count)
    {
        var found = ItemId().Match(text);
        type = found.Groups["type"].Value.ToInt();
        sub = found.Groups["sub"].Value.ToInt();
        count = found.Groups["count"].Value.ToLong();
        return found.Success;
    }

    public static string Truncate(string? text, int startPos, int length) =>
        text is not null && startPos + length < text.Length ? text.Start(length - 1) + ".." : text ?? "";

    public static string ListToString(IEnumerable<string>? texts) => texts.Join();

    [GeneratedRegex("(?<type>[0-9]+):(?<sub>[0-9]+):(?<count>[0-9]+)")]
    private static partial Regex ItemId();
}
