using KZMFramework;

namespace Zemvora2;

/// <summary>
/// A made-up player of the platform, with friends. They ship as "settings/TestUser.json"; a file of that name in the data folder
/// takes its place. content/settings/README.md tells the form.
/// </summary>
public sealed class TestUser
{
    public sealed record FreindsInfo(string user_id, string profile_image_url, string nickname, bool message_blocked)
    {
        /// <summary>How long after an invitation the friend begins to play; none for one who never does.</summary>
        public TimeSpan? JoinsAfter { get; init; }
    }

    const string AssetName = "TestUser";

    static TestUser? s_instance;

    static TestUser() => App.Resetting += static () => s_instance = null;

    public bool enabled { get; init; }
    public Sns.Platform platform { get; init; }
    public string nickname { get; init; } = "";
    public string country_iso { get; init; } = "";
    public string profile_image_url { get; init; } = "";
    public bool message_blocked { get; init; }
    public string user_id { get; init; } = "";
    public string device_id { get; init; } = "";
    public List<FreindsInfo> app_friends_info { get; init; } = [];
    public List<FreindsInfo> friends_info { get; init; } = [];
    public string configAssetName { get; init; } = AssetName;

    /// <summary>The status with which the platform refuses a request, by the request's name.</summary>
    public Dictionary<string, string> Failures { get; init; } = [];

    /// <summary>The file is there, and makes no sense.</summary>
    public bool IsDamaged { get; init; }

    /// <summary>That of the people, for the game's own server, which runs beside the game's thread.</summary>
    public static string Language { get; private set; } = ServerStatics.LocaleCode.KO;

    /// <summary>Not enabled when the file is missing or damaged.</summary>
    public static TestUser Instance => s_instance ??= Load();

    /// <summary>The file in use: the player's own if there is one.</summary>
    public static string FilePath
    {
        get
        {
            var own = $"{PathManager.localSavePath}/{AssetName}.json";
            return File.Exists(own) ? own : Path.Combine(AppContext.BaseDirectory, "settings", $"{AssetName}.json");
        }
    }

    /// <summary>The platform's answer about the player; none when the user isn't enabled.</summary>
    public static JsonNode? GetLocalUser()
    {
        if (Instance is not { enabled: true } user)
            return null;
        var result = JsonNode.Object();
        result["nickname"] = user.nickname;
        result["message_blocked"] = user.message_blocked.ToString();
        result["country_iso"] = user.country_iso;
        result["user_id"] = user.user_id;
        result["profile_image_url"] = user.profile_image_url;
        result["hashed_platform_user_id"] = "";
        result["status"] = "0";
        result["verified"] = "true";
        return Answer("LocalUser", result);
    }

    /// <summary>The platform's answer about the friends; none when the user isn't enabled.</summary>
    public static JsonNode? GetFriendsList()
    {
        if (Instance is not { enabled: true } user)
            return null;
        var count = user.app_friends_info.Count + user.friends_info.Count;
        var result = JsonNode.Object();
        result["friends_count"] = $"{count}";
        result["status"] = "0";
        result["friends_info"] = JsonNode.Array(user.friends_info.Select(Write));
        result["app_friends_info"] = JsonNode.Array(user.app_friends_info.Select(Write));
        return Answer("Friends", result);
    }

    /// <summary>The file is a person's to edit; the game never writes it.</summary>
    public static void Save() { }

    static JsonNode Answer(string action, JsonNode result)
    {
        var answer = JsonNode.Object();
        answer["action"] = action;
        answer["result"] = result;
        return answer;
    }

    static JsonNode Write(FreindsInfo friend)
    {
        var node = JsonNode.Object();
        node["user_id"] = friend.user_id;
        node["nickname"] = friend.nickname;
        node["message_blocked"] = friend.message_blocked.ToString();
        node["profile_image_url"] = friend.profile_image_url;
        return node;
    }

    static TestUser Load()
    {
        Language = ServerStatics.LocaleUrl.Language;
        if (!FileHelper.Exists(FilePath))
            return new();
        if (
            !FileHelper.TryReadAllText(FilePath, out var text)
            || !JsonNode.TryParse(text, out var file)
            || file.TextOf("user_id") == ""
        )
        {
            Log.Warning($"{FilePath} is no JSON object with a \"user_id\", so the platform knows nobody");
            return new() { IsDamaged = true };
        }
        return new()
        {
            enabled = file["enabled"].AsBool,
            platform = (Sns.Platform)file["platform"].AsInt,
            nickname = ReadName(file),
            country_iso = file.TextOf("country_iso"),
            profile_image_url = file.TextOf("profile_image_url"),
            message_blocked = file["message_blocked"].AsBool,
            user_id = file.TextOf("user_id"),
            device_id = file.TextOf("device_id"),
            app_friends_info = ReadFriends(file["app_friends_info"]),
            friends_info = ReadFriends(file["friends_info"]),
            Failures = file["failures"].Members.ToDictionary(failure => failure.Key, failure => failure.Value.Value),
        };
    }

    static List<FreindsInfo> ReadFriends(JsonNode list) =>
        [.. list.Items.Select(ReadFriend).Where(friend => friend.user_id != "")];

    /// <summary>One for all languages, or one for each.</summary>
    static string ReadName(JsonNode person) =>
        person["nickname"].TryGet(Language, out var name) ? name.Value : person.TextOf("nickname");

    static FreindsInfo ReadFriend(JsonNode entry)
    {
        var joins = entry["life"].TryGet("joins_after_minutes", out var minutes);
        return new(
            entry.TextOf("user_id"),
            entry.TextOf("profile_image_url"),
            ReadName(entry),
            entry["message_blocked"].AsBool
        )
        {
            JoinsAfter = joins ? TimeSpan.FromMinutes(minutes.AsInt) : null,
        };
    }
}
