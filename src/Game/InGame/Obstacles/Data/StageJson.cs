namespace Zemvora2;

/// <summary>Stage records keep every value as text, and are read leniently.</summary>
public static class StageJson
{
    /// <summary>The whole number under a key; 0 when its text is none.</summary>
    public static int IntOf(this JsonNode node, string key, int missing = 0) =>
        node.TryGet(key, out var value) ? value.Value.ToInt() : missing;

    /// <summary>Every text but "false" and the empty one is true.</summary>
    public static bool IsTrueText(this JsonNode value) =>
        value.Value.Length > 0 && !value.Value.Equals("false", StringComparison.OrdinalIgnoreCase);

    public static JsonNode TextOf(int number) => $"{number}";

    public static void SetText(this JsonNode json, string key, int number) => json[key] = TextOf(number);

    public static void SetText(this JsonNode json, string key, bool value) => json[key] = value ? "true" : "false";

    /// <summary>Writes the numbers as one text with commas.</summary>
    public static void SetText(this JsonNode json, string key, IEnumerable<int> numbers) =>
        json[key] = string.Join(',', numbers);

    /// <summary>An object with one member.</summary>
    public static JsonNode Holding(string key, JsonNode value)
    {
        var json = JsonNode.Object();
        json[key] = value;
        return json;
    }

    /// <summary>The texts under keys that are numbered from 0, up to the first number that is missing.</summary>
    public static IEnumerable<string> NumberedTexts(this JsonNode node, string before, string behind = "")
    {
        for (var n = 0; node.TryGet($"{before}{n}{behind}", out var text); n++)
            yield return text.Value;
    }

    // Tools may hold a record in the document type of the class library.

    public static JsonNode From(System.Text.Json.Nodes.JsonObject document) => JsonNode.Parse(document.ToJsonString());

    public static void CopyTo(this JsonNode json, System.Text.Json.Nodes.JsonObject document)
    {
        foreach (var (key, value) in json.Members)
            document[key] = System.Text.Json.Nodes.JsonNode.Parse(value.ToString());
    }
}
