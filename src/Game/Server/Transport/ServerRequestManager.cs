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
    internal sealed record Call(EServerMethod Api, byte[] Form, Action<bool>? Callback);

    const double UsualSeconds = 30, MoreSecondsEachRetry = 5;
    const int MaxAnswerBytes = 64 << 20;

    readonly LinkedList<Call> _queue = [];
    CancellationTokenSource? _sending;
    double _seconds = UsualSeconds;

    public static ServerRequestManager Instance { get; } = new();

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

    internal void Request(EServerMethod api, IEnumerable<(string Key, string Value)> parameters, Action<bool>? callback)
    {
        _queue.AddLast(new Call(api, RequestForm.Write(parameters), callback));
        SendNext();
    }

    /// <summary>The player wants it tried once more. It goes before all that wait, with more time.</summary>
    internal void Retry(Call call)
    {
        RetryCount++;
        _seconds = UsualSeconds + MoreSecondsEachRetry * RetryCount;
        _queue.AddFirst(call);
        SendNext();
    }

    void SendNext()
    {
        if (_sending is not null || _queue.First is not { } next) return;
        _queue.RemoveFirst();
        _ = Send(next.Value, _sending = new CancellationTokenSource());
    }

    async Task Send(Call call, CancellationTokenSource sending)
    {
        var error = await Exchange(call, sending.Token);
        if (sending != _sending) return; // forgotten meanwhile
        _sending = null;

        var isHeld = false;
        if (error is null) _seconds = UsualSeconds;
        else try { isHeld = !ErrorPolicy.CheckError(call, error); }
            catch (Exception fault) { Log.Exception(fault, $"The error {error.code} of {call.Api} could not be shown"); }
        if (isHeld) return; // the alert's button goes on

        try { call.Callback?.Invoke(error is null); }
        catch (Exception fault) { Log.Exception(fault, $"What follows {call.Api} failed"); }
        SendNext();
    }

    /// <summary>None when the model holds the answer; else why it failed.</summary>
    static async Task<Error?> Exchange(Call call, CancellationToken cancel)
    {
        var model = ServerModel.Instance;
        try
        {
            var answer = await Web.Send(Post(call), Instance._seconds, cancel);
            if (cancel.IsCancellationRequested) return null;
            if (!answer.IsSuccess) return model.error = new(Error.NETWORK_ERROR, answer.Error, api: call.Api.ToString());
            return model.ParseServerResponse(Read(answer)) ? model.error : model.error = new(Error.DAMAGED_ANSWER, api: call.Api.ToString());
        }
        catch (OperationCanceledException) { return null; }
        catch (Exception fault)
        {
            Log.Exception(fault, $"The answer to {call.Api} could not be used");
            return model.error = new(Error.DAMAGED_ANSWER, api: call.Api.ToString());
        }
    }

    static HttpRequestMessage Post(Call call)
    {
        var request = new HttpRequestMessage(HttpMethod.Post, AddressOf(call.Api)) { Content = new ByteArrayContent(call.Form) };
        request.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded");
        request.Headers.Add("X-Custom-Compress", "gzip");
        return request;
    }

    /// <summary>Players' programs follow the server's detours.</summary>
    static string AddressOf(EServerMethod api)
    {
        var detour = KzmBuildSettings.IsService ? Statics.Instance.server_detour_url.Values.FirstOrDefault(row => row.WillNeedToChangeUrl(api.ToString()))?.server_url : null;
        return (detour.IsNullOrEmpty() ? ApiSpec.ServerUrl : detour) + ApiSpec.PathOf(api) + ApiSpec.URL_POSTFIX;
    }

    static string Read(WebAnswer answer)
    {
        var type = answer.Header("Content-Type");
        if (type.Length == 0) return "";
        if (!type.Contains("custom/gzip", StringComparison.OrdinalIgnoreCase)) return answer.Text;

        using var unpacked = new MemoryStream();
        using var packed = new GZipStream(new MemoryStream(answer.Body), CompressionMode.Decompress);
        var block = new byte[81920];
        for (int read; (read = packed.Read(block)) > 0; unpacked.Write(block, 0, read))
            if (unpacked.Length > MaxAnswerBytes) throw new InvalidDataException("It is larger than any answer");
        return System.Text.Encoding.UTF8.GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
    }
}
