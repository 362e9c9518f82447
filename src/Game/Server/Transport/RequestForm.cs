using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Zemvora2;

/// <summary>
/// The form in which a call travels: "_data" is its query, scrambled with one of the keys that the server has too, "_t" names the key,
/// "_c" proves the text.
/// </summary>
public static class RequestForm
{
    const string Plain = "()*-._~";

    public static byte[] Write(IEnumerable<(string Key, string Value)> parameters) =>
        Write(Query(parameters, DateTime.UtcNow.Ticks, Device.Id), Rand.Looks.Range(0, Keys.Scrambling.Length));

    public static byte[] Write(string query, int keyNumber)
    {
        var check = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(query)).AsSpan(0, 4));
        return Encoding.ASCII.GetBytes(
            $"_data={Escape(Convert.ToBase64String(Encoding.UTF8.GetBytes(Scramble(query, Keys.Scrambling[keyNumber]))))}&_t=v1_{keyNumber}&_c={check}&_ca={KZMCommon.OS}"
        );
    }

    /// <summary>The time keeps two forms from being alike; the server takes a repeated one for the same call.</summary>
    public static string Query(IEnumerable<(string Key, string Value)> parameters, long ticks, string deviceId)
    {
        var query = new StringBuilder(
            string.Create(CultureInfo.InvariantCulture, $"dummy={ticks}&device_id={deviceId}")
        );
        foreach (var (key, value) in parameters)
            query.Append('&').Append(key).Append('=').Append(Escape(value));
        return query.ToString();
    }

    static string Scramble(string text, string key) =>
        string.Create(
            text.Length,
            (text, key),
            static (scrambled, from) =>
            {
                for (var i = 0; i < scrambled.Length; i++)
                    scrambled[i] = (char)(from.text[i] ^ from.key[i % from.key.Length]);
            }
        );

    static string Escape(string text)
    {
        var escaped = new StringBuilder(text.Length);
        foreach (var letter in Encoding.UTF8.GetBytes(text))
            if (char.IsAsciiLetterOrDigit((char)letter) || Plain.Contains((char)letter))
                escaped.Append((char)letter);
            else if (letter == ' ')
                escaped.Append('+');
            else
                escaped.Append('%').Append(letter.ToString("x2", CultureInfo.InvariantCulture));
        return escaped.ToString();
    }
}
