using System.Text.Json;

namespace GameServer.Wire;

/// <summary>The 100 keys of 40 characters. A request names its key by number, so client and server keep one order.</summary>
static class ScramblingKeys
{
    public const int Count = 100,
        Length = 40;

    public static string[] Load(string file)
    {
        using var settings = JsonDocument.Parse(File.ReadAllBytes(file));
        string[] keys = settings.RootElement.TryGetProperty("scrambling_keys", out var list)
            ? [.. list.EnumerateArray().Select(key => key.ToString())]
            : [];
        if (keys.Length != Count || keys.Any(key => key.Length != Length))
            throw new InvalidDataException($"{file}: scrambling_keys must hold {Count} keys of {Length} characters");
        return keys;
    }
}
