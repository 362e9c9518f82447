namespace Zemvora2;

/// <summary>Whether a row counts in a store.</summary>
public static class MarketChecker
{
    public const string ALL = "all";

    /// <summary>A row that names no store counts in all of them.</summary>
    public static bool CheckEnableMarket(IMarketChecker row, string? market)
    {
        if (row.GetMarket().Length == 0)
            return true;
        var stores = SplitList(row.GetMarket().ToLowerInvariant());
        return stores.Contains(ALL) || stores.Contains(market.IsNullOrEmpty() ? "" : market.ToLowerInvariant());
    }

    /// <summary>The entries of a list with commas; blanks and line feeds mean nothing.</summary>
    internal static string[] SplitList(string list) => list.Replace(" ", "").Replace("\n", "").Split(',');
}
