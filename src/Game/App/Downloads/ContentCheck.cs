using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Zemvora2;

/// <summary>Holds downloaded files against the hashes that the server's table gives for them.</summary>
static class ContentCheck
{
    /// <summary>A file is read once in a process, however often the title comes back.</summary>
    static readonly ConcurrentDictionary<(string Path, long Length, DateTime Written), string> s_hashes = [];

    /// <summary>Without a hash to go by, any file that can be read passes.</summary>
    public static bool IsSound(string path, string hash)
    {
        try
        {
            var file = File.ResolveLinkTarget(path, returnFinalTarget: true) as FileInfo ?? new FileInfo(path);
            var found = s_hashes.GetOrAdd((file.FullName, file.Length, file.LastWriteTimeUtc), _ => HashOf(path));
            return hash == "" || found == hash;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{path} can't be read: {error.Message}");
            return false;
        }
    }

    static string HashOf(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexStringLower(SHA256.HashData(file));
    }
}
