using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>The files of one archive. The same files always give the same bytes: content versions are made from them.</summary>
public sealed class ArchiveFiles
{
    static readonly DateTimeOffset Stamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
    static readonly string[] StoredAsTheyAre = [".png", ".wav", ".opus"];

    readonly SortedDictionary<string, (byte[] Key, Func<byte[]> Read)> _files = new(StringComparer.Ordinal);

    public byte[] this[string name]
    {
        set => _files.Add(name, (SHA256.HashData(value), () => value));
    }

    public void Add(string name, CachedFile file) => _files.Add(name, (file.Key, file.Read));

    /// <summary>Puts a smaller copy beside each page of pictures.</summary>
    public void AddSmallPages(Cache cache)
    {
        foreach (var (name, page) in _files.Where(static file => PictureIndex.IsPage(file.Key)).ToList())
            Add(PictureIndex.SmallPages + name, SmallPages.Make(page.Key, page.Read, cache));
    }

    /// <summary>The archive's bytes. It is packed only when one of its files changed.</summary>
    public byte[] Pack(Cache cache)
    {
        byte[] inputs = [.. _files.SelectMany(file => Encoding.UTF8.GetBytes(file.Key).Concat(file.Value.Key))];
        return cache.Get(Cache.Tool, "archive", inputs, Zip).Read();
    }

    byte[] Zip()
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, file) in _files)
            {
                var isStored = StoredAsTheyAre.Contains(Path.GetExtension(name));
                var entry = zip.CreateEntry(name, isStored ? CompressionLevel.NoCompression : CompressionLevel.Fastest);
                entry.LastWriteTime = Stamp;
                using var to = entry.Open();
                to.Write(file.Read());
            }
        }
        return stream.ToArray();
    }
}
