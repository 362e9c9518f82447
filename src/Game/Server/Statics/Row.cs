using Zemvora2;

namespace ServerStatics;

/// <summary>A row as its table sees it.</summary>
public interface IServerStaticData<out TKey>
{
    TKey GetKey();
    void DecodeFromJson(JsonNode node);
}

/// <summary>A row of a table: a property for each column, under the column's name. A column that the server leaves out is 0 or empty.</summary>
public abstract class Row<TKey> : IServerStaticData<TKey>
{
    public abstract TKey GetKey();

    public void DecodeFromJson(JsonNode node) => JsonFields.Of(GetType()).Read(this, node);
}

/// <summary>A row that is found by its id.</summary>
public abstract class Row : Row<int>
{
    public int id { get; init; }

    public override int GetKey() => id;
}

/// <summary>A row that is found by its name.</summary>
public abstract class NamedRow : Row<string>
{
    public string key { get; init; } = "";

    public override string GetKey() => key;
}

/// <summary>A row for some stores and some versions of the program.</summary>
public abstract class ReleaseRow : Row, IMarketChecker, IVersionChecker
{
    public string market { get; init; } = "";
    public string min_ver { get; init; } = "";
    public string max_ver { get; init; } = "";

    public string GetMarket() => market;

    public string GetMinClientVersion() => min_ver;

    public string GetMaxClientVersion() => max_ver;
}

/// <summary>A row that also has its time.</summary>
public abstract class ScheduledRow : ReleaseRow, IDateTimeChecker
{
    public string start_at { get; init; } = "";
    public string end_at { get; init; } = "";

    public string GetStartDateTime() => start_at;

    public string GetEndDateTime() => end_at;
}
