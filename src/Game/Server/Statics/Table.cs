namespace ServerStatics;

/// <summary>A table of the game server: its rows by key, in the order in which the server sends them.</summary>
public class Table<TKey, TRow>(Func<TRow, TKey> key) : OrderedDictionary<TKey, TRow>, ITable
    where TKey : notnull
    where TRow : class, new()
{
    void ITable.Fill(JsonNode rows)
    {
        var fields = Zemvora2.JsonFields.Of(typeof(TRow));
        Clear();
        EnsureCapacity(rows.Count);
        foreach (var node in rows.Items.Where(node => node.IsObject))
        {
            var row = new TRow();
            fields.Read(row, node);
            this[key(row)] = row;
        }
    }
}

/// <summary>A table whose rows have an id.</summary>
public sealed class Table<TRow>() : Table<int, TRow>(row => row.id)
    where TRow : Row, new();

interface ITable
{
    /// <summary>Replaces all rows.</summary>
    void Fill(JsonNode rows);
}
