using System.Text.Json;
using System.Text.RegularExpressions;

namespace GameServer.Wire;

/// <summary>One call: the API's path without its version, and its arguments.</summary>
sealed partial record Entry(string Api, Dictionary<string, string> Args)
{
    public static Entry Read(string path, Dictionary<string, string> args) =>
        new(Versioned().Replace(path, "").Trim('/').ToLowerInvariant(), args);

    /// <summary>The entries of a batch, a JSON array. One caller sends an object instead, whose members are the entries.</summary>
    public static List<Entry> ReadBatch(string list)
    {
        if (list == "")
            return [];
        try
        {
            using var document = JsonDocument.Parse(list);
            var entries =
                document.RootElement.ValueKind == JsonValueKind.Object
                    ? document.RootElement.EnumerateObject().Select(member => member.Value)
                    : document.RootElement.EnumerateArray();
            return
            [
                .. entries.Select(entry =>
                    Read(
                        entry.GetProperty("api").GetString()!,
                        entry
                            .GetProperty("args")
                            .EnumerateObject()
                            .ToDictionary(arg => arg.Name, arg => arg.Value.ToString())
                    )
                ),
            ];
        }
        catch (Exception error)
            when (error is JsonException or InvalidOperationException or KeyNotFoundException or ArgumentException)
        {
            throw new Refusal(ErrorCode.BadRequest, "the batch cannot be read");
        }
    }

    /// <summary>The same text for the same call, whoever built the form around it.</summary>
    public string Mark =>
        Api
        + "?"
        + string.Join(
            '&',
            Args.OrderBy(arg => arg.Key, StringComparer.Ordinal).Select(arg => arg.Key + "=" + arg.Value)
        );

    [GeneratedRegex(@"/v\d+[^/]*$")]
    private static partial Regex Versioned();
}
