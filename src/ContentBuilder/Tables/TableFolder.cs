using System.Text;
using System.Text.Json;

namespace ContentBuilder;

/// <summary>content/tables: the static tables of the game server, each an array of rows.</summary>
public static class TableFolder
{
    static readonly string[] Keys = ["id", "key", "index", "code"];

    /// <summary>Tables by name.</summary>
    public static IEnumerable<(string Name, byte[] Bytes)> Build(ContentBuild build) =>
        build
            .Mistakes.TryAll(
                Files.Below(Path.Combine(build.Sources, "tables"), ".json"),
                file =>
                {
                    Check(new JsonSource(file, JsonValueKind.Array));
                    return file;
                }
            )
            .Select(file => (Path.GetFileNameWithoutExtension(file), File.ReadAllBytes(file)));

    static void Check(JsonSource source)
    {
        var seen = new HashSet<string>();
        foreach (var (at, row) in source.Document.RootElement.EnumerateArray().Index())
        {
            if (row.ValueKind != JsonValueKind.Object)
                throw source.Mistake(at, "a row is an object: {\"id\": 1, …}");
            var columns = row.EnumerateObject().Select(column => column.Name).ToList();
            if (columns.FirstOrDefault(name => columns.Count(other => other == name) > 1) is { } twice)
                throw source.Mistake(at, $"the column {twice} is there twice");
            if (Array.Find(Keys, columns.Contains) is not { } key)
                throw source.Mistake(at, $"the row has no {string.Join(", ", Keys)}");
            if (!seen.Add(row.GetProperty(key).ToString()))
                throw source.Mistake(at, $"{key} {row.GetProperty(key)} is there twice");
        }
    }

    /// <summary>Rows that the builder itself makes, one a line.</summary>
    public static byte[] Write(IEnumerable<JsonNode> rows) =>
        Encoding.UTF8.GetBytes($"[\n{string.Join(",\n", rows)}\n]\n");
}
