using System.Security.Cryptography;
using System.Text;

namespace KZMFramework;

/// <summary>The cipher of all local storage and of the stage files: AES-256, block by block, without a start value, since stored files depend on it.</summary>
public static class AES
{
    static string _AESKey = "";

    /// <summary>Sets the default key; short ones are filled with dots.</summary>
    public static void Initalize(string key) => _AESKey = (key.Length > 32 ? key[..32] : key).PadRight(32, '.');

    /// <summary>An explicit key is repeated until it has 32 characters.</summary>
    public static string SetSecretKey32(string key)
    {
        if (key.Length == 0)
            throw new ArgumentException("A key is needed", nameof(key));
        return string.Concat(Enumerable.Range(0, 32).Select(i => key[i % key.Length]));
    }

    public static string Encrypt(string plain, string key) =>
        Convert.ToBase64String(EncryptFromStream(Encoding.UTF8.GetBytes(plain), key));

    public static string Encrypt(string plain) => Encrypt(plain, _AESKey);

    public static string Decrypt(string text) => Decrypt(text, _AESKey);

    /// <summary>Gives the text back unchanged when it was not encrypted with this key.</summary>
    public static string Decrypt(string? text, string key)
    {
        if (KZMExtension.IsNullOrEmpty(text))
            return "";
        try
        {
            return Encoding.UTF8.GetString(DecryptFromStream(Convert.FromBase64String(text!), key));
        }
        catch (Exception error) when (error is FormatException or CryptographicException)
        {
            return text!;
        }
    }

    public static byte[] EncryptFromStream(byte[] bytes, string key)
    {
        using var aes = Cipher(key);
        return aes.EncryptEcb(bytes, PaddingMode.PKCS7);
    }

    public static byte[] DecryptFromStream(byte[] bytes, string key)
    {
        using var aes = Cipher(key);
        return aes.DecryptEcb(bytes, PaddingMode.PKCS7);
    }

    public static byte[]? EncryptFromStream(byte[] bytes) =>
        _AESKey.Length == 0 ? null : EncryptFromStream(bytes, _AESKey);

    public static byte[]? Decrypt(byte[] bytes) => _AESKey.Length == 0 ? null : DecryptFromStream(bytes, _AESKey);

    static Aes Cipher(string key)
    {
        var aes = Aes.Create();
        aes.Key = Encoding.UTF8.GetBytes(SetSecretKey32(key));
        return aes;
    }
}
