using System.Security.Cryptography;
using System.Text.RegularExpressions;

namespace GameServer.Content;

/// <summary>The files that the content network serves: archives, pictures, and the text tables of each language.</summary>
static partial class ContentFiles
{
    public const string CdnPath = "cdn/",
        LocalePath = "locale/";

    /// <summary>The address of each language's texts. Its name changes with the texts, since the client keeps a file by its name.</summary>
    public static JsonObject Locales(string contentFolder, Uri address)
    {
        var addresses = new JsonObject();
        var folder = Path.Combine(contentFolder, LocalePath);
        if (Directory.Exists(folder))
            foreach (var file in Directory.EnumerateFiles(folder, "*.json").Order(StringComparer.Ordinal))
            {
                var language = Path.GetFileNameWithoutExtension(file);
                var version = Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)).AsSpan(0, 4));
                addresses[language] = $"{address}{LocalePath}{language}_{version}.json";
            }
        return addresses;
    }

    /// <summary>The file behind a path of this server, or null.</summary>
    public static string? Find(string contentFolder, string path)
    {
        path = path.TrimStart('/');
        var file =
            Cdn().IsMatch(path) || Picture().IsMatch(path) ? path
            : Locale().Match(path) is { Success: true } text ? $"{LocalePath}{text.Groups["language"]}.json"
            : null;
        return file != null && File.Exists(file = Path.GetFullPath(Path.Combine(contentFolder, file))) ? file : null;
    }

    [GeneratedRegex(@"^cdn/\w[\w.-]*$", RegexOptions.ECMAScript)]
    private static partial Regex Cdn();

    [GeneratedRegex(@"^pictures/[\w-]+\.png$", RegexOptions.ECMAScript)]
    private static partial Regex Picture();

    [GeneratedRegex(@"^locale/(?<language>[a-z]+)_[0-9a-f]+\.json$")]
    private static partial Regex Locale();
}
