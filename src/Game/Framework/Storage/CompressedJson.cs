using KZMFramework;

namespace Zemvora2;

/// <summary>A JSON document as a short text: its binary form, compressed, in Base64.</summary>
public static class CompressedJson
{
    public static string Write(JsonNode json)
    {
        var bytes = JsonBinary.Write(json);
        return Convert.ToBase64String(KZMZip.Compress(bytes, 0, bytes.Length)!);
    }

    /// <summary>None when the text is no such document.</summary>
    public static JsonNode? Read(string text)
    {
        var packed = new byte[text.Length];
        if (!Convert.TryFromBase64String(text, packed, out var size))
            return null;
        return KZMZip.Decompress(packed, 0, size) is { } bytes && JsonBinary.TryRead(bytes, out var json) ? json : null;
    }
}
