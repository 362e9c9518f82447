namespace Zemvora2;

/// <summary>The game's fonts have Latin and Korean letters, so names keep only those.</summary>
static class Nickname
{
    public const string Empty = "...";

    public static string Filter(string name)
    {
        var shown = string.Concat(name.Where(letter => KZMCommon.IsValidCharacter(letter)));
        return shown.Length > 0 ? shown : Empty;
    }
}
