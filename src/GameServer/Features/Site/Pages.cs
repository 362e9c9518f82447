using System.Net;
using System.Text.RegularExpressions;

namespace GameServer;

/// <summary>The game's web site: pages in the reader's language, and their pictures.</summary>
static partial class Pages
{
    [WebRoute("GET", "policies")]
    static WebAnswer Terms(WebCall web) => Page(web, "terms");

    [WebRoute("GET", "privacy")]
    static WebAnswer Privacy(WebCall web) => Page(web, "privacy");

    [WebRoute("GET", "pages/")]
    static WebAnswer Other(WebCall web) => Page(web, web.Request.Path["pages/".Length..]);

    /// <summary>The looks of pages that open in a browser.</summary>
    [WebRoute("GET", "pages/style.css")]
    static WebAnswer Style(WebCall web) =>
        Find(web, "pages/style.css") is { } file
            ? new(File.ReadAllBytes(file), "text/css")
            : WebAnswer.Empty(HttpStatusCode.NotFound);

    /// <summary>One that a page shows, or one that a table names.</summary>
    [WebRoute("GET", "pictures/")]
    static WebAnswer Picture(WebCall web) =>
        (Find(web, web.Request.Path) ?? Content.ContentFiles.Find(web.Call.Tables.ContentFolder, web.Request.Path))
            is { } file
            ? new(File.ReadAllBytes(file), "image/png")
            : WebAnswer.Empty(HttpStatusCode.NotFound);

    /// <summary>Each "{{name}}" in the page is filled with its value, or with nothing.</summary>
    public static WebAnswer Page(WebCall web, string name, Dictionary<string, string>? values = null)
    {
        var readsKorean = web
            .Request.Headers.GetValueOrDefault("Accept-Language", "")
            .StartsWith("ko", StringComparison.Ordinal);
        if (Find(web, $"pages/{name}.{(readsKorean ? "ko" : "en")}.html") is not { } file)
            return WebAnswer.Empty(HttpStatusCode.NotFound);
        var page = Blank()
            .Replace(
                File.ReadAllText(file),
                blank => WebUtility.HtmlEncode(values?.GetValueOrDefault(blank.Groups[1].Value) ?? "")
            );
        return WebAnswer.Text(page, "text/html");
    }

    /// <summary>The built file of the site at that path; null for one that is missing or lies elsewhere.</summary>
    public static string? Find(WebCall web, string path)
    {
        var file = Path.Combine(web.Call.Tables.ContentFolder, "web", path);
        return PlainPath().IsMatch(path) && File.Exists(file) ? file : null;
    }

    [GeneratedRegex(@"^\w+/\w[\w.-]*$", RegexOptions.ECMAScript)]
    private static partial Regex PlainPath();

    [GeneratedRegex(@"\{\{(\w+)\}\}")]
    private static partial Regex Blank();
}
