namespace Zemvora2;

/// <summary>The player or a friend, as one of the platform's answers tells of them.</summary>
public sealed class YelkoPerson(JsonNode entry)
{
    public string Id => entry.TextOf("user_id");
    public string Nickname => entry.TextOf("nickname");
    public string Picture => entry.TextOf("profile_image_url");
    public string HashedId => entry.TextOf("hashed_platform_user_id");
    public string Country => entry.TextOf("country_iso");
    public bool BlocksMessages => entry["message_blocked"].AsBool;
    public bool IsVerified => entry["verified"].AsBool;
    public bool HasSupportedDevice => !entry.Has("supported_device") || entry["supported_device"].AsBool;
}
