namespace KZMVYQ;

/// <summary>Another app of the maker in one store.</summary>
public sealed class PublicNotificationAppData(JsonNode row)
{
    public const string PACKAGE_ID = "package_id";

    public int id { get; } = row["id"].AsInt;
    public int app_id { get; } = row["app_id"].AsInt;
    public EMarket market { get; } = PublicNotificationCommon.ParseEnum<EMarket>(row["market"].Value);
    public string marketUrl { get; } = row.TextOf("market_url") ?? "";

    /// <summary>The package's name, or in the market APPLE an address that opens the app.</summary>
    public string open_scheme { get; } = row.TextOf("open_scheme") ?? "";
}
