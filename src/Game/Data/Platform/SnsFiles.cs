using KZMFramework;

namespace Zemvora2;

/// <summary>The documents that the platforms keep in the data folder: compressed, and named by the MD5 of their key.</summary>
static class SnsFiles
{
    public static string PathOf(string name) => $"{PathManager.localSavePath}/{name}";

    public static void Save(string key, JsonNode document)
    {
        var bytes = JsonBinary.Write(document);
        FileHelper.WriteAllBytes(PathOf(key.MD5()), KZMZip.Compress(bytes, 0, bytes.Length)!);
    }

    /// <summary>None when the file is missing or damaged.</summary>
    public static JsonNode? Load(string key)
    {
        var path = PathOf(key.MD5());
        if (!FileHelper.Exists(path) || !FileHelper.TryReadAllBytes(path, out var packed))
            return null;
        var bytes = KZMZip.Decompress(packed, 0, packed.Length);
        return bytes is not null && JsonBinary.TryRead(bytes, out var document) ? document : null;
    }

    public static void Delete(string key) => FileHelper.Delete(PathOf(key.MD5()));

    /// <summary>A member's text; empty when the document lacks it.</summary>
    public static string TextOf(this JsonNode document, string key) =>
        document.TryGet(key, out var member) && !member.IsNull ? member.Value : "";
}
