namespace Zemvora2;

/// <summary>The social platform that the player came through; none before the login.</summary>
public static class Sns
{
    public static ISnsData? Instance { get; set; }
}

public interface ISnsData
{
    SnsUser? userInfo { get; }
    SnsFriend? GetFriend(string platformId);
}

/// <summary>The player on the platform.</summary>
public sealed class SnsUser
{
    public string userId { get; init; } = "";
    public string countryIso { get; init; } = "";
}

public sealed class SnsFriend
{
    /// <summary>They want no messages from the platform.</summary>
    public bool messageBlocked { get; init; }
}
