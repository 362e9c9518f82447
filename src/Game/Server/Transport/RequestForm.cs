using System.Text;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>
/// The form in which a call travels: "_data" is its query, scrambled with one of the keys that the server has too, "_t" names the key,
/// "_c" proves the text and "_ca" names the store.
/// </summary>
public static class RequestForm
{
    const string Plain = "()*-._~";

    /// <summary>A form names its key by its place in this list.</summary>
    public static IReadOnlyList<string> KeyTable => Keys.Scrambling;

    /// <summary>The arguments under their names on the wire; those without a value are left out.</summary>
    public static IEnumerable<(string Key, string Value)> AsTexts(
        IReadOnlyDictionary<EServerRequestParameter, object?> parameters
    ) =>
        parameters
            .Where(static parameter => parameter.Value is not null)
            .Select(static parameter =>
                (parameter.Key.ToString().ToLowerInvariant(), Convert.ToString(parameter.Value)!)
            );

    /// <summary>The time keeps two forms from being alike; the server takes a repeated one for the same call.</summary>
    public static string Query(IEnumerable<(string Key, string Value)> parameters, long ticks, string deviceId)
    {
        var query = new StringBuilder($"dummy={ticks}&device_id={deviceId}");
        foreach (var (key, value) in parameters)
            query.Append('&').Append(key).Append('=').Append(Escape(value));
        return query.ToString();
    }

    public static byte[] Write(string query, string key, int keyNumber, EMarketKey market)
    {
        var data = Convert.ToBase64String(Encoding.UTF8.GetBytes(Xor(key, query)));
        return Encoding.ASCII.GetBytes(
            $"_data={Escape(data)}&_t={GetKeyParam(keyNumber)}&_c={MD5(query)}&_ca={market}"
        );
    }

    public static string Xor(string key, string input) =>
        string.Create(
            input.Length,
            (input, key),
            static (scrambled, from) =>
            {
                for (var i = 0; i < scrambled.Length; i++)
                    scrambled[i] = (char)(from.input[i] ^ from.key[i % from.key.Length]);
            }
        );

    public static string GetKeyParam(int keyNumber) => $"v1_{keyNumber}";

    /// <summary>The first four bytes of the digest.</summary>
    public static string MD5(string text) => Zemvora2.ExtensionMethod.MD5(text)[..8];

    static string Escape(string text)
    {
        var escaped = new StringBuilder(text.Length);
        foreach (var letter in Encoding.UTF8.GetBytes(text))
            if (char.IsAsciiLetterOrDigit((char)letter) || Plain.Contains((char)letter))
                escaped.Append((char)letter);
            else if (letter == ' ')
                escaped.Append('+');
            else
                escaped.Append('%').Append(letter.ToString("x2"));
        return escaped.ToString();
    }
}
