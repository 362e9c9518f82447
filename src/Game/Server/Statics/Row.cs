namespace ServerStatics
{
    /// <summary>A row of a table that is keyed by number. A column that the server leaves out is 0 or empty.</summary>
    public abstract class Row
    {
        public int id { get; init; }
    }
}

namespace Zemvora2
{
    /// <summary>Counts only in the stores that it lists; see <see cref="MarketChecker"/>.</summary>
    public interface IMarketChecker
    {
        string market { get; }
    }

    /// <summary>Counts only for programs from one version to another; see <see cref="VersionChecker"/>.</summary>
    public interface IVersionChecker
    {
        string min_ver { get; }
        string max_ver { get; }
    }

    /// <summary>Counts only from one moment of local server time to another; see <see cref="DateTimeChecker"/>.</summary>
    public interface IDateTimeChecker
    {
        string start_at { get; }
        string end_at { get; }
    }
}
