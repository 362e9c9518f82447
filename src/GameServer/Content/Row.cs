using System.Globalization;
using System.Text.Json;

namespace GameServer.Content;

/// <summary>A row of a table. Every column is optional, and a number may be written as text.</summary>
readonly struct Row(JsonElement row)
{
    public string Text(string column) => row.TryGetProperty(column, out var value) ? value.ToString() : "";

    public JsonObject ToJson() => JsonObject.Create(row)!;

    public Row With(string column, int value)
    {
        var copy = ToJson();
        copy[column] = value;
        return new(JsonElement.Parse(copy.ToJsonString()));
    }

    public int Number(string column, int missing = 0) =>
        int.TryParse(Text(column), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;
}
