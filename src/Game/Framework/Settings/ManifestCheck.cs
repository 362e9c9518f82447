/*
 * Checks each Android extension listed in a JSON config against the four sets given to the
 * constructor, and logs what its manifest text asks for that they lack. Run hands each entry to
 * CheckExtension, which finds the folder, lets ReadSections sort the lines under their headings
 * and joins the texts that Report makes with IsMissing. Findings go to the error log and the run
 * continues; a missing config, a malformed entry or a missing folder throws and ends it.
 */
using System.Text.RegularExpressions;

namespace Corvialta;

/// <summary>Compares what the extensions of a phone build ask for in their manifests with what the program's manifest has.</summary>
public sealed partial class ManifestCheck(
    ISet<string> usesPermissions,
    ISet<string> permissions,
    ISet<string> usesFeatures,
    ISet<string> applications
)
{
    const string Platform = "Android";
    const string UsesPermission = "uses-permission",
        Permission = "permission",
        UsesFeature = "uses-feature",
        Application = "application";

    /// <summary>In the order in which a line is tried as a heading, and in which a report lists them.</summary>
    static readonly string[] _headings = [UsesPermission, Permission, UsesFeature, Application],
        _reported = [Application, UsesPermission, Permission, UsesFeature];

    public void Run(string configPath, string extensionsFolder)
    {
        if (!File.Exists(configPath))
            throw new FileNotFoundException("Config file is not existed : " + configPath);
        if (!JsonNode.Parse(File.ReadAllText(configPath)).TryGet(Platform, out var platform))
            throw new InvalidDataException("Config has not contains the platform : " + Platform);
        foreach (var entry in platform["extensions"].Items)
            CheckExtension(entry.Value, extensionsFolder);
    }

    void CheckExtension(string entry, string extensionsFolder)
    {
        // The entry a:1.2 leads to the folder a/v1.2/android; an entry with no colon, or with more
        // than one, throws.
        if (entry.Split(':') is not [var name, var version])
            throw new InvalidDataException($"The extension '{entry}' is not written name:version");
        var folder = Path.Combine(extensionsFolder, name, "v" + version, "android");
        if (!Directory.Exists(folder))
            throw new DirectoryNotFoundException($"android extension dir {folder} is not exists!!");
        var manifest = Path.Combine(folder, "AndroidManifest.txt");
        // Without a manifest there is nothing to compare, so the extension passes silently, unlike
        // one whose folder is missing.
        if (!File.Exists(manifest))
            return;
        var sections = ReadSections(manifest);
        var report = string.Concat(_reported.Select(section => Report(section, sections[section])));
        if (report.Length > 0)
            Log.Error($"{entry}\n-----------------------\n{report}");
    }

    static Dictionary<string, List<string>> ReadSections(string manifest)
    {
        var sections = _headings.ToDictionary(static heading => heading, static _ => new List<string>());
        List<string>? open = null;
        foreach (var line in File.ReadLines(manifest))
        {
            // The first heading that fits wins, so uses-permission has to be tried before
            // permission: the text "uses-permission :" also contains "permission :". A heading
            // that comes twice goes on filling the same list. Lines before the first heading, and
            // lines of fewer than two characters, are dropped.
            if (Array.Find(_headings, heading => line.Contains(heading + " :")) is { } section)
                open = sections[section];
            else if (line.Length > 1)
                open?.Add(line);
        }
        return sections;
    }

    /// <summary>Empty when nothing is missing. The application's section is only of use as a whole.</summary>
    string Report(string section, List<string> lines)
    {
        var missing = lines.FindAll(line => IsMissing(section, line));
        return missing.Count == 0
            ? ""
            : $"{section} : \n{string.Join('\n', section == Application ? lines : missing)}\n\n";
    }

    /// <summary>
    /// A uses-permission line must equal an entry of the set exactly, spaces included. For an
    /// application line only the component name counts: from android:name="a.B" android:exported
    /// the pattern captures ="a.B" and a space, which Punctuation strips to a.B. A line that
    /// doesn't fit the pattern isn't counted as missing.
    /// </summary>
    bool IsMissing(string section, string line) =>
        section switch
        {
            UsesPermission => !usesPermissions.Contains(line),
            Permission => !permissions.Contains(NameOf(line)),
            UsesFeature => !usesFeatures.Contains(NameOf(line)),
            _ => ComponentName().Match(line) is { Success: true } found
                && !applications.Contains(Punctuation().Replace(found.Groups[1].Value, "")),
        };

    /// <summary>
    /// Takes what stands before the first colon, without spaces: "a.b : c" gives a.b, and a line
    /// without a colon is used whole.
    /// </summary>
    static string NameOf(string line) => line.Split(':')[0].Replace(" ", "");

    [GeneratedRegex("android:name(.*?)android:")]
    private static partial Regex ComponentName();

    [GeneratedRegex("[ \"=]")]
    private static partial Regex Punctuation();
}
