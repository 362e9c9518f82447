namespace ServerStatics;

/// <summary>A table of the game server: its rows by key, in the order in which the server sends them.</summary>
public class Table<TKey, TRow> : OrderedDictionary<TKey, TRow>, ITable
    where TKey : notnull
    where TRow : IServerStaticData<TKey>, new()
{
    void ITable.Fill(JsonNode rows) => KzmGameService.KzmServerStatics.ParseSheetData(this, rows);
}

/// <summary>A table whose rows have an id.</summary>
public sealed class Table<TRow> : Table<int, TRow>
    where TRow : Row, new();

interface ITable
{
    /// <summary>Replaces all rows.</summary>
    void Fill(JsonNode rows);
}
