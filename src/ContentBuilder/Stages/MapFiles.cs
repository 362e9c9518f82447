/*
 * Packs the stage records of a world into numbered downloads of up to twenty stages, plus an index
 * that tells where each record starts. Add joins the records and notes their places; AddSealed
 * encrypts and compresses each result through the build cache and registers it as a download. The
 * key comes from the settings, one character repeated.
 */
using System.Security.Cryptography;
using System.Text;
using ICSharpCode.SharpZipLib.BZip2;

namespace ContentBuilder;

/// <summary>Stage texts one behind the other, encrypted and compressed, and an index that says where each one is.</summary>
sealed class MapFiles(ContentBuild build)
{
    const int StagesInFile = 20;
    const int KeyLength = 32;

    public void Add(string world, List<byte[]> stages)
    {
        var index = new List<string>();
        foreach (var (file, texts) in stages.Chunk(StagesInFile).Index())
        {
            var offset = 0;
            foreach (var text in texts)
            {
                var stage = index.Count + 1;
                // Files count from 0, stages from 1, and offset and length are in bytes of the
                // joined text before encryption. Stage 21 therefore starts file 1 with "1/21/0/"
                // and its length.
                index.Add(FormattableString.Invariant($"{file}/{stage}/{offset}/{text.Length}"));
                offset += text.Length;
            }
            AddSealed($"{world}_map_data_{file}", [.. texts.SelectMany(text => text)]);
        }
        AddSealed($"{world}_map_index", Encoding.UTF8.GetBytes(string.Join(',', index)));
    }

    void AddSealed(string name, byte[] plain)
    {
        var key = ReadKey();
        // The key is part of what the cache compares, so a changed password seals the file anew
        // even when the stages are the same.
        var file = build.Cache.Get(Cache.Tool, "map", [.. key, .. plain], () => Seal(plain, key));
        build.AddDownload(name, file.Read());
    }

    byte[] ReadKey()
    {
        var settings = Path.Combine(build.Sources, "settings", "keys.json");
        var password = JsonNode.Parse(File.ReadAllBytes(settings))["map_data_password"].Value;
        if (password.Length != 1)
            throw new MistakeException(settings, 1, "map_data_password is one character");
        // 32 ASCII characters make 32 bytes, the length of an AES-256 key.
        return Encoding.ASCII.GetBytes(new string(password[0], KeyLength));
    }

    static byte[] Seal(byte[] plain, byte[] key)
    {
        using var aes = Aes.Create();
        aes.Key = key;
        using var encrypted = new MemoryStream(aes.EncryptEcb(plain, PaddingMode.PKCS7));
        using var packed = new MemoryStream();
        BZip2.Compress(encrypted, packed, isStreamOwner: false, level: 9);
        return packed.ToArray();
    }
}
