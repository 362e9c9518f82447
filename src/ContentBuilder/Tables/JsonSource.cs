using System.Text.Json;

namespace ContentBuilder;

/// <summary>A JSON file that people edit one entry a line, with the line of each entry for mistakes.</summary>
public sealed class JsonSource
{
    readonly string[] _lines;

    public string File { get; }
    public JsonDocument Document { get; }

    public JsonSource(string file, JsonValueKind kind)
    {
        File = file;
        _lines = System.IO.File.ReadAllLines(file);
        try
        {
            Document = JsonDocument.Parse(System.IO.File.ReadAllBytes(file));
        }
        catch (JsonException error)
        {
            throw new MistakeException(file, (int)(error.LineNumber ?? 0) + 1, error.Message);
        }
        if (Document.RootElement.ValueKind != kind)
            throw new MistakeException(file, 1, $"the file holds an {kind}, in brackets");
    }

    /// <summary>The line of the nth row or of the member with that name, when each has its own line.</summary>
    public MistakeException Mistake(int row, string text) =>
        new(File, Line(line => line.TrimStart().StartsWith('{'), row), text);

    public MistakeException Mistake(string member, int nth, string text) =>
        new(File, Line(line => line.TrimStart().StartsWith($"\"{member}\""), nth), text);

    int Line(Predicate<string> matches, int nth)
    {
        var found = _lines.Index().Where(line => matches(line.Item)).Select(line => line.Index + 1).ToList();
        return found.ElementAtOrDefault(nth) is > 0 and var at ? at : 1;
    }
}
