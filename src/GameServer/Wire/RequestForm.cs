/*
 * Turns a request's body into its arguments. Read splits the form, unscrambles the data with the
 * key that the form names, compares the check value and then splits the query in the same way.
 * Each step that fails throws a Refusal.
 */
using System.Net;
using System.Security.Cryptography;
using System.Text;

namespace GameServer.Wire;

/// <summary>Undoes the form in which a request travels: "_data" is the scrambled query, "_t" names the key, "_c" proves the text.</summary>
static class RequestForm
{
    public static Dictionary<string, string> Read(ReadOnlySpan<byte> body, string[] keys)
    {
        var fields = Fields(Encoding.UTF8.GetString(body));
        var query = Unscramble(fields.GetValueOrDefault("_data", ""), Key(fields.GetValueOrDefault("_t", ""), keys));
        if (CheckValue(query) != fields.GetValueOrDefault("_c"))
            throw new Refusal(ErrorCode.DamagedRequest, "the check value does not match");
        return Fields(query);
    }

    static string Key(string name, string[] keys) =>
        name.StartsWith("v1_") && int.TryParse(name.AsSpan(3), out var number) && number >= 0 && number < keys.Length
            ? keys[number]
            : throw new Refusal(ErrorCode.DamagedRequest, "no such key");

    static string Unscramble(string data, string key)
    {
        var bytes = new byte[data.Length];
        if (!Convert.TryFromBase64String(data, bytes, out var length))
            throw new Refusal(ErrorCode.DamagedRequest, "the data is not Base64");
        var text = Encoding.UTF8.GetString(bytes, 0, length).ToCharArray();
        // The XOR works on characters, after the UTF-8 decoding, and the key starts over at its
        // end: with 40 characters, text[40] meets key[0] again.
        for (var i = 0; i < text.Length; i++)
            text[i] ^= key[i % key.Length];
        return new string(text);
    }

    static string CheckValue(string query) =>
        Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(query)).AsSpan(0, 4));

    static Dictionary<string, string> Fields(string text)
    {
        var fields = new Dictionary<string, string>();
        foreach (var field in text.Split('&'))
        {
            var end = field.IndexOf('=');
            // Only the value is URL-decoded, and the last of equal names wins: "a=1&a=2&=3&b"
            // gives just a = "2".
            if (end > 0)
                fields[field[..end]] = WebUtility.UrlDecode(field[(end + 1)..]);
        }
        return fields;
    }
}
