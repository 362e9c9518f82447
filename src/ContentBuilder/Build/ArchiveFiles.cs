using System.IO.Compression;

namespace ContentBuilder;

/// <summary>The files of one archive. The same files always give the same bytes: content versions are made from them.</summary>
public sealed class ArchiveFiles
{
    static readonly DateTimeOffset Stamp = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public byte[] this[string name]
    {
        set => _files.Add(name, value);
    }

    public byte[] Pack()
    {
        using var stream = new MemoryStream();
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, bytes) in _files)
            {
                var entry = zip.CreateEntry(
                    name,
                    name.EndsWith(".png") || name.EndsWith(".wav")
                        ? CompressionLevel.NoCompression
                        : CompressionLevel.Fastest
                );
                entry.LastWriteTime = Stamp;
                using var to = entry.Open();
                to.Write(bytes);
            }
        }
        return stream.ToArray();
    }
}
