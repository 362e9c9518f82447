/*
 * Holds what the platform tells about the player, a friend and the device, as plain data that
 * SnsDataYelko fills in CreateSnsUser, CreateSnsFriend and SetCoreInfoFromJSON.
 */
namespace Zemvora2;

/// <summary>The player on the platform.</summary>
public sealed class SnsUser
{
    public string userId { get; set; } = "";
    /// <summary>
    /// An assigned name passes through Nickname.Filter, so the text read back can differ from the
    /// text set; the empty initial value goes straight to the backing field.
    /// </summary>
    public string nickName
    {
        get;
        set => field = Nickname.Filter(value);
    } = "";
    public string email { get; set; } = "";
    public string profileImageUrl { get; set; } = "";
    public string hashedTalkUserId { get; set; } = "";
    public string countryIso { get; set; } = "";
    public bool messageBlocked { get; set; }
    public bool verified { get; set; }

    public static bool isValidateCharacter(int codePoint) => KZMCommon.IsValidCharacter(codePoint);
}

public sealed class SnsFriend
{
    public string nickname
    {
        get;
        set => field = Nickname.Filter(value);
    } = "";
    public string userid { get; set; } = "";
    public string profileImageUrl { get; set; } = "";

    /// <summary>The friend wants no messages from the platform.</summary>
    public bool messageBlocked { get; set; }
    public bool supportedDevice { get; set; }

    public static bool isValidateCharacter(int codePoint) => KZMCommon.IsValidCharacter(codePoint);
}

/// <summary>Where the device is, as the platform sees it.</summary>
public sealed class CoreInfo(string country, string carrier)
{
    /// <summary>
    /// SetCoreInfoFromJSON passes empty text, not null, for a member that the answer lacks.
    /// </summary>
    public string country { get; set; } = country;
    public string carrier { get; set; } = carrier;
}
