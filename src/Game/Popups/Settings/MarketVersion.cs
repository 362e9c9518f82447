using ServerStatics;

namespace Zemvora2;

/// <summary>The version of the program that the store offers.</summary>
public static class MarketVersion
{
    /// <summary>None while this program is up to date, or the server names no version.</summary>
    public static string? Newer =>
        Statics.Instance.systems.Get("aos_market_version", "") is { Length: > 0 } version
        && KZMCommon.CheckVersion(KzmBuildSettings.CLIENT_VERSION, version) < 0
            ? version
            : null;
}
