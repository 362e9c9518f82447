namespace Engine;

/// <summary>Korean letters, as syllables and as the parts that a keyboard puts them together of.</summary>
static class Hangul
{
    public static bool IsOther(string text) => text is [not ((>= 'ㄱ' and <= 'ㆎ') or (>= '가' and <= '힣')), ..];
}
