using System.Collections.Concurrent;
using System.Reflection;
using System.Security.Cryptography;
using System.Text;

namespace ContentBuilder;

/// <summary>Keeps what was costly to make, by a hash of what it was made from and of what made it.</summary>
public sealed class Cache(string folder)
{
    /// <summary>Changes with the sources of this program, or of the part of it that makes pictures or sounds.</summary>
    public static readonly string Tool = Sources("AllSources"),
        ArtTool = Sources("ArtSources"),
        SoundTool = Sources("SoundSources");

    static string Sources(string part) =>
        typeof(Cache).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().First(data => data.Key == part).Value!;

    readonly ConcurrentDictionary<string, bool> _used = [];

    /// <summary>Makes it unless it is kept already.</summary>
    public CachedFile Get(string tool, string kind, ReadOnlySpan<byte> source, Func<byte[]> make)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes($"{tool}/{kind}/"));
        hash.AppendData(source);
        var name = Convert.ToHexStringLower(hash.GetHashAndReset().AsSpan(0, 16));
        _used[name] = true;
        var file = Path.Combine(folder, name);
        if (!File.Exists(file))
            Files.Write(file, make());
        return new(file);
    }

    /// <summary>Removes what this build had no use for.</summary>
    public void Sweep()
    {
        if (!Directory.Exists(folder))
            return;
        foreach (var file in Directory.EnumerateFiles(folder))
            if (!_used.ContainsKey(Path.GetFileName(file)))
                File.Delete(file);
    }
}
