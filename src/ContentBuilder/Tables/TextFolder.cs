using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;

namespace ContentBuilder;

/// <summary>content/locale: all texts of the game in every language, by key; one file a topic.</summary>
public static partial class TextFolder
{
    static readonly string[] Languages = ["ko", "en"];

    /// <summary>A table of texts for each language.</summary>
    public static IEnumerable<(string Language, byte[] Bytes)> Build(ContentBuild build)
    {
        var (tables, files) = (
            Languages.ToDictionary(language => language, _ => JsonNode.Object()),
            new Dictionary<string, string>()
        );
        foreach (
            var source in build.Mistakes.TryAll(
                Files.Below(Path.Combine(build.Sources, "locale"), ".json"),
                file => new JsonSource(file, JsonValueKind.Object)
            )
        )
        {
            foreach (var entry in source.Document.RootElement.EnumerateObject())
            {
                if (!files.TryAdd(entry.Name, source.File))
                    build.Mistakes.Add(
                        source.Mistake(
                            entry.Name,
                            files[entry.Name] == source.File ? 1 : 0,
                            $"the text {entry.Name} is also in {files[entry.Name]}"
                        )
                    );
                else if (Fault(entry.Value) is { } fault)
                    build.Mistakes.Add(source.Mistake(entry.Name, 0, $"{entry.Name}: {fault}"));
                else
                    foreach (var language in Languages)
                        tables[language][entry.Name] = entry.Value.GetProperty(language).GetString();
            }
        }
        return tables.Select(table => (table.Key, Encoding.UTF8.GetBytes(table.Value.ToString())));
    }

    static string? Fault(JsonElement entry)
    {
        if (entry.ValueKind != JsonValueKind.Object)
            return "write {\"ko\": \"…\", \"en\": \"…\"}";
        if (
            Array.Find(
                Languages,
                language => !entry.TryGetProperty(language, out var text) || text.ValueKind != JsonValueKind.String
            ) is
            { } missing
        )
            return $"the language {missing} is missing";
        if (
            entry.EnumerateObject().FirstOrDefault(text => !Languages.Contains(text.Name)) is
            { Value.ValueKind: not JsonValueKind.Undefined } unknown
        )
            return $"there is no language {unknown.Name}";
        var places = Languages
            .Select(language =>
                string.Join(
                    " ",
                    Place()
                        .Matches(entry.GetProperty(language).GetString()!)
                        .Select(match => match.Value)
                        .Distinct()
                        .Order()
                )
            )
            .Distinct();
        return places.Skip(1).Any() ? $"the languages fill in different values: {string.Join(" / ", places)}" : null;
    }

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Place();
}
