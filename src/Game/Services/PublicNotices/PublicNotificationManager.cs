/*
 * Carries out the downloads the base class asks for: CoDownloadData sends a GET built by
 * RequestFor, waits for it, and gives the callback the answer, or null once the error is logged.
 */
using Zemvora2;

namespace KZMVYQ;

/// <summary>The game's one manager of public notices, which downloads from the web.</summary>
public sealed class PublicNotificationManager : BasePublicNotificationManager
{
    /// <summary>
    /// Looked up by name at each use and created when there is none, so callers share one set of
    /// tables and one queue.
    /// </summary>
    public static PublicNotificationManager instance =>
        NamedObject.FindOrCreate<PublicNotificationManager>(nameof(PublicNotificationData));

    protected override IEnumerator CoDownloadData(
        Action<WebAnswer?> callback,
        string url,
        int timeOutSeconds,
        EWebRequestHeaderType headerType
    )
    {
        // A bad address becomes a finished, failed answer, so it is logged like a failed download
        // and the callback still comes.
        var download = Web.IsAddress(url, out var address)
            ? Web.Send(RequestFor(address, headerType), timeOutSeconds)
            : Task.FromResult(WebAnswer.Failed($"'{url}' is no web address"));
        yield return download;
        var answer = download.Result;
        if (!answer.IsSuccess)
        {
            Log.Error(answer.Error);
            Log.Error("[PublicNotificationManager::CoDownloadData] [Error] " + answer.Error);
        }
        callback(answer.IsSuccess ? answer : null);
    }

    /// <summary>The service wants a content type although nothing is sent; only a body can carry one.</summary>
    static HttpRequestMessage RequestFor(Uri address, EWebRequestHeaderType headerType)
    {
        var request = new HttpRequestMessage(HttpMethod.Get, address);
        if (headerType == EWebRequestHeaderType.UNKNOWN)
            return request;
        request.Content = new ByteArrayContent([]);
        // Added without validation, because "image" has no subtype and the checked way would
        // refuse it.
        request.Content.Headers.TryAddWithoutValidation(
            "Content-Type",
            headerType == EWebRequestHeaderType.JSON ? "application/json" : "image"
        );
        return request;
    }
}
