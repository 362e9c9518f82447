namespace Zemvora2;

/// <summary>Counts only in the stores that it lists; see <see cref="MarketChecker"/>.</summary>
public interface IMarketChecker
{
    string GetMarket();
}

/// <summary>Counts only for programs from one version to another; see <see cref="VersionChecker"/>.</summary>
public interface IVersionChecker
{
    string GetMinClientVersion();
    string GetMaxClientVersion();
}

/// <summary>Counts only from one moment of local server time to another; see <see cref="DateTimeChecker"/>.</summary>
public interface IDateTimeChecker
{
    string GetStartDateTime();
    string GetEndDateTime();
}
