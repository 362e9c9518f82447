using System.Text;
using System.Text.Json;

namespace ContentBuilder;

/// <summary>
/// content/tables: the static tables of the game server, each an array of rows.
/// Files of one name make one table, whatever folders they lie in, so a feature keeps its rows together.
/// </summary>
public static class TableFolder
{
    static readonly string[] Keys = ["id", "key", "index", "code"];

    /// <summary>Tables by name.</summary>
    public static IEnumerable<(string Name, byte[] Bytes)> Build(ContentBuild build)
    {
        var files = Files.Below(Path.Combine(build.Sources, "tables"), ".json");
        var tables = build
            .Mistakes.TryAll(files, file => new JsonSource(file, JsonValueKind.Array))
            .GroupBy(source => Path.GetFileNameWithoutExtension(source.File))
            .ToDictionary(sources => sources.Key, sources => Join(sources, build));
        var plan = new EventPlan(tables, build.Mistakes).Build();
        foreach (var (name, rows) in tables)
        {
            var written = rows.Select(row => row.Columns.GetRawText());
            yield return name switch
            {
                EventPlan.Table => (name, Write(plan)),
                LightningOrder.Table => (name, Write([.. written, .. LightningOrder.MissingRows(rows)])),
                _ => (name, Write(written)),
            };
        }
    }

    /// <summary>Rows that the builder itself makes, one a line.</summary>
    public static byte[] Write(IEnumerable<JsonNode> rows) => Write(rows.Select(row => row.ToString()));

    static byte[] Write(IEnumerable<string> rows) => Encoding.UTF8.GetBytes($"[\n{string.Join(",\n", rows)}\n]\n");

    /// <summary>The sound rows of all files of a table. Files nearer the top folder come first.</summary>
    static List<TableRow> Join(IEnumerable<JsonSource> sources, ContentBuild build)
    {
        var rows = new OrderedDictionary<string, TableRow>();
        foreach (var source in sources.OrderBy(source => source.File.Count(Path.DirectorySeparatorChar.Equals)))
        {
            foreach (var (at, columns) in source.Document.RootElement.EnumerateArray().Index())
            {
                var row = new TableRow(source, at, columns);
                if (build.Mistakes.Try(() => KeyColumn(row)) is not { } key)
                    continue;
                var id = columns.GetProperty(key).ToString();
                if (!rows.TryAdd(id, row))
                    build.Mistakes.Add(
                        row.Mistake($"{key} {id} is there twice; also in {rows[id].Place(build.Sources)}")
                    );
            }
        }
        return [.. rows.Values];
    }

    static string KeyColumn(TableRow row)
    {
        if (row.Columns.ValueKind != JsonValueKind.Object)
            throw row.Mistake("a row is an object: {\"id\": 1, …}");
        var columns = row.Columns.EnumerateObject().Select(column => column.Name).ToList();
        if (columns.FirstOrDefault(name => columns.Count(other => other == name) > 1) is { } twice)
            throw row.Mistake($"the column {twice} is there twice");
        return Array.Find(Keys, columns.Contains) ?? throw row.Mistake($"the row has no {string.Join(", ", Keys)}");
    }
}
