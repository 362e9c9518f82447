namespace ContentBuilder;

/// <summary>Something made that lies in the cache. Its key stands for its bytes, so what depends on it need not read them.</summary>
public sealed record CachedFile(string Path)
{
    public byte[] Key => Convert.FromHexString(System.IO.Path.GetFileName(Path));

    public byte[] Read() => File.ReadAllBytes(Path);
}
