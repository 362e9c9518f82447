/*
 * Sums up the source tree as one text and compares it with the text that Keep left in the output
 * folder. The text is taken at construction, so Keep stores that state even if a source changes
 * before the call.
 */
using System.Text;

namespace ContentBuilder;

/// <summary>Tells whether any source, or this program, changed since the last good build, without reading a file.</summary>
public sealed class Fingerprint(string sources, string output)
{
    readonly string _file = Path.Combine(output, ".built");
    readonly string _now = Take(sources);

    public bool IsUnchanged => File.Exists(_file) && File.ReadAllText(_file) == _now;

    public void Keep() => Files.Write(_file, Encoding.UTF8.GetBytes(_now));

    static string Take(string sources)
    {
        var text = new StringBuilder(Cache.Tool).Append('\n');
        // Sorted by ordinal path, as the order of enumeration is not guaranteed and would change
        // the text.
        foreach (
            var file in new DirectoryInfo(sources)
                .EnumerateFiles("*", SearchOption.AllDirectories)
                .OrderBy(file => file.FullName, StringComparer.Ordinal)
        )
            text.Append(CultureInfo.InvariantCulture, $"{file.FullName} {file.Length} {file.LastWriteTimeUtc.Ticks}\n");
        return text.ToString();
    }
}
