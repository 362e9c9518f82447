using System.Diagnostics.CodeAnalysis;
using System.Net.Http.Headers;

namespace Engine;

/// <summary>How far a request without an answer has come.</summary>
public enum WebFailure
{
    /// <summary>It may or may not have arrived.</summary>
    Unknown,

    /// <summary>No connection was made, so it has had no effect.</summary>
    NotSent,

    /// <summary>Its answer began and broke off.</summary>
    CutOff,
}

/// <summary>What came back. Without an answer the status is 0 and <see cref="Error"/> says why.</summary>
public sealed record WebAnswer(int Status, byte[] Body, IReadOnlyDictionary<string, string> Headers, string Error)
{
    public const string TimedOut = "No answer in time";

    public WebFailure Failure { get; init; }
    public bool IsSuccess => Status is >= 200 and < 300;
    public string Text => global::System.Text.Encoding.UTF8.GetString(Body);

    /// <summary>In any letter case; empty when absent.</summary>
    public string Header(string name) => Headers.GetValueOrDefault(name, "");

    public static WebAnswer Failed(string why, WebFailure failure = WebFailure.Unknown) =>
        new(0, [], new Dictionary<string, string>(), why) { Failure = failure };
}

/// <summary>Web requests whose answers reach the main thread. They never throw for what the network does, only when cancelled.</summary>
public static class Web
{
    /// <summary>Answers requests without a socket when set; a run without a window plays against the server in memory.</summary>
    public static Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>>? InMemory { get; set; }

    const int MaxBytes = 64 << 20;

    /// <summary>For the program's own server: it is on this machine, which no proxy reaches, even if the system's settings send everything there.</summary>
    static readonly HttpClient _here = Client(usesProxy: false);

    static readonly HttpClient _elsewhere = Client(usesProxy: true);

    static HttpClient Client(bool usesProxy) =>
        new(new SocketsHttpHandler { PooledConnectionLifetime = TimeSpan.FromMinutes(2), UseProxy = usesProxy })
        {
            Timeout = Timeout.InfiniteTimeSpan,
            MaxResponseContentBufferSize = MaxBytes,
        };

    static HttpClient ClientFor(HttpRequestMessage request) =>
        request.RequestUri is { IsLoopback: true } ? _here : _elsewhere;

    /// <summary>Addresses come from tables and servers: only whole ones that begin with http or https are any.</summary>
    public static bool IsAddress(string? text, [NotNullWhen(true)] out Uri? address) =>
        Uri.TryCreate(text, UriKind.Absolute, out address) && address.Scheme is "http" or "https";

    /// <summary>Scheme, host and port are the same.</summary>
    public static bool IsSameSite(string address, Uri other) =>
        IsAddress(address, out var site)
        && (site.Scheme, site.Host, site.Port) == (other.Scheme, other.Host, other.Port);

    public static Task<WebAnswer> Get(string address, double seconds = 30, CancellationToken cancel = default) =>
        Send(HttpMethod.Get, address, null, seconds, cancel);

    public static Task<WebAnswer> Post(
        string address,
        byte[] body,
        string contentType,
        double seconds = 30,
        CancellationToken cancel = default
    )
    {
        var content = new ByteArrayContent(body);
        content.Headers.ContentType = MediaTypeHeaderValue.Parse(contentType);
        return Send(HttpMethod.Post, address, content, seconds, cancel);
    }

    static Task<WebAnswer> Send(
        HttpMethod method,
        string address,
        HttpContent? content,
        double seconds,
        CancellationToken cancel
    ) =>
        IsAddress(address, out var uri)
            ? Send(new HttpRequestMessage(method, uri) { Content = content }, seconds, cancel)
            : Task.FromResult(WebAnswer.Failed($"'{address}' is no web address"));

    /// <summary>For large files: the answer as soon as it begins. This one throws for what the network does.</summary>
    public static Task<HttpResponseMessage> Open(HttpRequestMessage request, CancellationToken cancel) =>
        InMemory?.Invoke(request, cancel)
        ?? ClientFor(request).SendAsync(request, HttpCompletionOption.ResponseHeadersRead, cancel);

    public static async Task<WebAnswer> Send(
        HttpRequestMessage request,
        double seconds,
        CancellationToken cancel = default
    )
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        limit.CancelAfter(TimeSpan.FromSeconds(seconds));
        try
        {
            // However fast the answer, it comes in a later frame than the question, as over a wire.
            if (InMemory is not null)
                await Task.Yield();
            using var answer = await (
                InMemory?.Invoke(request, limit.Token) ?? ClientFor(request).SendAsync(request, limit.Token)
            );
            var body = await answer.Content.ReadAsByteArrayAsync(limit.Token);
            var headers = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
            foreach (var (name, values) in answer.Headers.Concat(answer.Content.Headers))
                headers[name] = string.Join(",", values);
            return new(
                (int)answer.StatusCode,
                body,
                headers,
                answer.IsSuccessStatusCode ? "" : $"HTTP {(int)answer.StatusCode}"
            );
        }
        catch (OperationCanceledException) when (!cancel.IsCancellationRequested)
        {
            return WebAnswer.Failed(WebAnswer.TimedOut);
        }
        catch (Exception error)
            when (error is HttpRequestException or IOException or InvalidOperationException or UriFormatException)
        {
            return WebAnswer.Failed(error.Message, FailureOf(error));
        }
    }

    static WebFailure FailureOf(Exception error) =>
        (error as HttpRequestException)?.HttpRequestError switch
        {
            HttpRequestError.ConnectionError or HttpRequestError.NameResolutionError => WebFailure.NotSent,
            HttpRequestError.ResponseEnded => WebFailure.CutOff,
            _ => WebFailure.Unknown,
        };
}
