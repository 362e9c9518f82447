namespace Zemvora2;

/// <summary>How names are shown.</summary>
static class Nickname
{
    public const string Empty = "...";

    /// <summary>What the records of device and server call every guest.</summary>
    public const string Guest = "GUEST";

    /// <summary>As lists and rankings show it.</summary>
    public static string InLists(string name) => name == Guest ? "GUEST_NAME".Locale() : name;

    /// <summary>As the game speaks to its owner: whoever has no name is a friend.</summary>
    public static string Spoken(string name) => name is "" or Empty or Guest ? "SHOP_NAMELESS".Locale() : name;

    /// <summary>The game's fonts have Latin and Korean letters, so names keep only those.</summary>
    public static string Filter(string name)
    {
        var shown = string.Concat(name.Where(letter => KZMCommon.IsValidCharacter(letter)));
        return shown.Length > 0 ? shown : Empty;
    }
}
