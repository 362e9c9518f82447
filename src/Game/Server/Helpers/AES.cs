using Cipher = KZMFramework.AES;

namespace KzmGameService.Encryption;

/// <summary>The framework's cipher with a stored key of the server code's own.</summary>
public static class AES
{
    static string _key = "";

    static AES() => App.Resetting += static () => _key = "";

    public static void Initalize(string key) => _key = key;

    public static string SetSecretKey32(string key) => Cipher.SetSecretKey32(key);

    public static string Encrypt(string text, string? key = null) => Cipher.Encrypt(text, key ?? _key);

    /// <summary>Gives the text back unchanged when it was not encrypted.</summary>
    public static string Decrypt(string text, string? key = null) => Cipher.Decrypt(text, key ?? _key);

    public static byte[] EncryptFromStream(byte[] bytes, string key) => Cipher.EncryptFromStream(bytes, key);

    public static byte[] DecryptFromStream(byte[] bytes, string key) => Cipher.DecryptFromStream(bytes, key);

    /// <summary>None while no key is stored.</summary>
    public static byte[]? EncryptFromStream(byte[] bytes) => _key.Length == 0 ? null : EncryptFromStream(bytes, _key);

    /// <summary>None while no key is stored.</summary>
    public static byte[]? Decrypt(byte[] bytes) => _key.Length == 0 ? null : DecryptFromStream(bytes, _key);
}
