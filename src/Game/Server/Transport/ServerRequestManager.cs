using System.IO.Compression;
using System.Net.Http.Headers;
using KzmGameService;
using KzmGameService.Server;
using ServerDatas;

namespace Zemvora2;

/// <summary>
/// The one road to the game server: a queue of which one request at a time is on its way. Every request ends in its callback, unless
/// the player it belongs to is gone.
/// </summary>
public sealed class ServerRequestManager
{
    /// <summary>A call with its finished form: sent again, it is the same call to the server.</summary>
    internal sealed record ServerRequestData(EServerMethod api, byte[] formData, Action<bool>? callback);

    const double UsualSeconds = 30,
        MoreSecondsEachRetry = 5;
    const int MaxAnswerBytes = 64 << 20;

    readonly LinkedList<ServerRequestData> _queue = [];
    CancellationTokenSource? _sending;
    double _seconds = UsualSeconds;

    public static ServerRequestManager Instance => SingletonController.Get<ServerRequestManager>();

    /// <summary>How often the player has sent a failed request again since the program started.</summary>
    public int RetryCount { get; private set; }

    public bool IsWaitingForServerResponse => _sending is not null || _queue.Count > 0;

    /// <summary>Forgets whatever waits or is on its way, without callbacks: it belongs to a player and a scene that are gone.</summary>
    public void Clear()
    {
        _queue.Clear();
        _sending?.Cancel();
        _sending = null;
    }

    internal void RequestAPI(
        EServerMethod api,
        IEnumerable<(string Key, string Value)> parameters,
        Action<bool>? callback
    )
    {
        _queue.AddLast(new ServerRequestData(api, RequestForm.Write(parameters), callback));
        CallNextAPI();
    }

    /// <summary>The player wants it tried once more. It goes before all that wait, with more time.</summary>
    internal void RetryRequest(ServerRequestData request)
    {
        RetryCount++;
        _seconds = UsualSeconds + MoreSecondsEachRetry * RetryCount;
        _queue.AddFirst(request);
        CallNextAPI();
    }

    void CallNextAPI()
    {
        if (_sending is not null || _queue.First is not { } next)
            return;
        _queue.RemoveFirst();
        _ = StartRequest(next.Value, _sending = new CancellationTokenSource());
    }

    async Task StartRequest(ServerRequestData request, CancellationTokenSource sending)
    {
        var error = await Exchange(request, sending.Token);
        if (sending != _sending)
            return; // forgotten meanwhile
        _sending = null;

        var isHeld = false;
        if (error is null)
            _seconds = UsualSeconds;
        else
            try
            {
                isHeld = !ErrorPolicy.CheckError(request, error);
            }
            catch (Exception fault)
            {
                Log.Exception(fault, $"The error {error.code} of {request.api} could not be shown");
            }
        if (isHeld)
            return; // the alert's button goes on

        try
        {
            request.callback?.Invoke(error is null);
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"What follows {request.api} failed");
        }
        CallNextAPI();
    }

    /// <summary>None when the model holds the answer; else why it failed.</summary>
    async Task<Error?> Exchange(ServerRequestData request, CancellationToken cancel)
    {
        var model = ServerModel.Instance;
        var (code, reason) = (Error.DAMAGED_ANSWER, "");
        try
        {
            var answer = await Web.Send(Post(request), _seconds, cancel);
            if (cancel.IsCancellationRequested)
                return null;
            if (!answer.IsSuccess)
                (code, reason) = (Error.NETWORK_ERROR, answer.Error);
            else if (model.ParseServerResponse(Read(answer)))
                return model.error;
        }
        catch (OperationCanceledException)
        {
            return null;
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"The answer to {request.api} could not be used");
        }
        return model.error = new(code, reason, api: request.api.ToString());
    }

    static HttpRequestMessage Post(ServerRequestData request)
    {
        var message = new HttpRequestMessage(HttpMethod.Post, AddressOf(request.api))
        {
            Content = new ByteArrayContent(request.formData),
        };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded");
        message.Headers.Add("X-Custom-Compress", "gzip");
        return message;
    }

    /// <summary>Players' programs follow the server's detours.</summary>
    static string AddressOf(EServerMethod api)
    {
        var detour = KzmBuildSettings.IsService
            ? Statics
                .Instance.server_detour_url.Values.FirstOrDefault(row => row.WillNeedToChangeUrl(api.ToString()))
                ?.server_url
            : null;
        return (detour.IsNullOrEmpty() ? ApiSpec.ServerUrl : detour) + ApiSpec.PathOf(api) + ApiSpec.URL_POSTFIX;
    }

    static string Read(WebAnswer answer)
    {
        var type = answer.Header("Content-Type");
        if (type.Length == 0)
            return "";
        if (!type.Contains("custom/gzip", StringComparison.OrdinalIgnoreCase))
            return answer.Text;

        using var unpacked = new MemoryStream();
        using var packed = new GZipStream(new MemoryStream(answer.Body), CompressionMode.Decompress);
        var block = new byte[81920];
        for (int read; (read = packed.Read(block)) > 0; unpacked.Write(block, 0, read))
            if (unpacked.Length > MaxAnswerBytes)
                throw new InvalidDataException("It is larger than any answer");
        return System.Text.Encoding.UTF8.GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
    }
}
