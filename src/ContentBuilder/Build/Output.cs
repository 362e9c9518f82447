using System.Collections.Concurrent;

namespace ContentBuilder;

/// <summary>The files of the built content. Nothing is written before all of them are made.</summary>
public sealed class Output(string folder)
{
    readonly ConcurrentDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public byte[] this[string path]
    {
        set => _files[path] = value;
    }

    /// <summary>Writes what changed and removes what belongs to no source any more.</summary>
    public void Commit()
    {
        Parallel.ForEach(_files, file => Files.Write(Path.Combine(folder, file.Key), file.Value));
        foreach (var area in _files.Keys.Select(path => path[..path.IndexOf('/')]).Distinct())
        {
            foreach (var file in Files.Below(Path.Combine(folder, area), ""))
                if (!_files.ContainsKey(Path.GetRelativePath(folder, file).Replace('\\', '/')))
                    File.Delete(file);
        }
    }
}
