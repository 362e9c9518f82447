namespace Zemvora2;

/// <summary>The social platform that the player comes through, or the guest's stand-in for one.</summary>
public static class Sns
{
    public enum Platform
    {
        STANDALONE,
        YELKO,
        APPLE,
    }

    public delegate void Callback(bool isSuccess);

    /// <summary>None before the title has chosen.</summary>
    public static ISnsData? Instance { get; private set; }

    static Sns() => App.Resetting += static () => Instance = null;

    /// <summary>Begins afresh, also with the same platform as before.</summary>
    public static void SetPlatform(Platform platform) =>
        Instance = platform switch
        {
            Platform.STANDALONE => new SnsDataStandAlone(),
            Platform.YELKO => new SnsDataYelko(),
            Platform.APPLE => new SnsDataApple(),
            _ => Instance,
        };
}
