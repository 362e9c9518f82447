using System.Text.Json;

namespace ContentBuilder;

/// <summary>A row of a table, which knows the file and line that it was written in.</summary>
public sealed record TableRow(JsonSource Source, int Index, JsonElement Columns)
{
    public JsonElement? Column(string name) => Columns.TryGetProperty(name, out var value) ? value : null;

    public string Text(string column) => Column(column)?.ToString() ?? "";

    public int Number(string column, int missing = 0) => int.TryParse(Text(column), out var number) ? number : missing;

    public MistakeException Mistake(string text) => Source.Mistake(Index, text);

    /// <summary>Where the row stands, for a mistake that is told at another row.</summary>
    public string Place(string sources) =>
        $"{Path.GetRelativePath(sources, Source.File).Replace('\\', '/')}({Mistake("").Line})";
}
