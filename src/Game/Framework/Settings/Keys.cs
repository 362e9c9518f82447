namespace Zemvora2;

/// <summary>
/// The keys that scramble requests and stored files: settings beside the program. Stored files depend on theirs; those of the
/// requests only have to be the server's.
/// </summary>
static class Keys
{
    static readonly JsonNode _settings = JsonNode.Parse(
        File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "settings", "keys.json"))
    );

    /// <summary>A request names its key by its place in this list.</summary>
    public static string[] Scrambling { get; } = [.. _settings["scrambling_keys"].Items.Select(key => key.Value)];

    /// <summary>The cipher's default key is made of it.</summary>
    public static string PackageIdentifier { get; } = _settings["package_identifier"].Value;
    public static string Statics { get; } = _settings["statics_key"].Value;
    public static string FriendSet { get; } = _settings["friend_set_key"].Value;
    public static string UserConfig { get; } = _settings["user_config_key"].Value;
}
