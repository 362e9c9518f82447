using System.Collections.Concurrent;

namespace Zemvora2;

/// <summary>Whether a row counts in a store.</summary>
public static class MarketChecker
{
    public const string ALL = "all";

    /// <summary>Timers ask for the same few lists all the time.</summary>
    static readonly ConcurrentDictionary<string, HashSet<string>> _storesOfList = [];

    /// <summary>A row that names no store counts in all of them.</summary>
    public static bool CheckEnableMarket(IMarketChecker row, string? market)
    {
        if (row.GetMarket().Length == 0)
            return true;
        var stores = _storesOfList.GetOrAdd(
            row.GetMarket(),
            static list => new(SplitList(list), StringComparer.OrdinalIgnoreCase)
        );
        return stores.Contains(ALL) || stores.Contains(market.IsNullOrEmpty() ? "" : market);
    }

    /// <summary>The entries of a list with commas; blanks and line feeds mean nothing.</summary>
    internal static string[] SplitList(string list) => list.Replace(" ", "").Replace("\n", "").Split(',');
}
