namespace Engine;

/// <summary>Korean letters, as syllables and as the parts that a keyboard puts them together of.</summary>
static class Hangul
{
    public static bool Begins(string text) => text is [(>= 'ㄱ' and <= 'ㆎ') or (>= '가' and <= '힣'), ..];

    public static bool IsOther(string text) => text.Length > 0 && !Begins(text);
}
