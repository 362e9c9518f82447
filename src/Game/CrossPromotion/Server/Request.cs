using System.Text;
using System.Text.Unicode;

namespace CrossPromotion.Server;

/// <summary>Sends the calls of the service one after another. Nothing is tried twice.</summary>
public sealed partial class Request : Behaviour
{
    public delegate void Callback(bool isSuccess);

    sealed record RequestData(API api, byte[] formData, Callback? callback);

    const string KEY_CONTENT_TYPE = "CONTENT-TYPE";
    const float TIME_OUT_DEFAULT = 15;

    /// <summary>When the connection of a request that was given up is closed.</summary>
    const double ConnectionSeconds = 2 * TIME_OUT_DEFAULT;

    Queue<RequestData> _serverCallQueue = [];
    Func<JsonNode?, bool>? _onResponseCallback;
    Task<WebAnswer>? _inFlight;
    string _device_id = "";
    bool _processingRequest;

    /// <summary>Of the last request; none when it succeeded.</summary>
    public Error? LastError { get; private set; }
    public bool IsWaitingForServerResponse => _serverCallQueue.Count > 0 || _inFlight is not null;
    public int CallQueueCount => _serverCallQueue.Count;

    /// <summary>Drops the requests that wait. The hook sees each reply before its caller, and may reject it.</summary>
    public void Initialize(string deviceId, Func<JsonNode?, bool>? onResponse)
    {
        _serverCallQueue = [];
        _device_id = deviceId;
        _onResponseCallback = onResponse;
    }

    public void RequestAPI(Callback? callback, API api, OrderedDictionary<Parameter, object?> parameters)
    {
        _serverCallQueue.Enqueue(new(api, Scramble(GetParamString(parameters)), callback));
        CallNextAPI();
    }

    /// <summary>A request without an address is dropped without an answer.</summary>
    public void CallNextAPI()
    {
        while (!_processingRequest && _serverCallQueue.TryDequeue(out var request))
            if (GetURL(request.api) is { } url)
                Run(Co_Request(request, url));
    }

    IEnumerator Co_Request(RequestData request, string url)
    {
        _processingRequest = true;
        LastError = null;
        var sent = _inFlight = Web.Post(url, request.formData, "application/x-www-form-urlencoded", ConnectionSeconds);
        var elapsed = 0f;
        for (; !sent.IsCompleted && elapsed < TIME_OUT_DEFAULT; elapsed += Time.FrameSeconds)
            yield return null;
        var isInTime = sent.IsCompletedSuccessfully && elapsed < TIME_OUT_DEFAULT;
        _inFlight = null;
        try
        {
            Conclude(request, isInTime ? sent.Result : null);
        }
        catch (Exception error)
        {
            Log.Exception(error, $"The answer to {request.api} failed");
        }
        _processingRequest = false;
        CallNextAPI();
    }

    /// <summary>answer: none when it has not come in time.</summary>
    void Conclude(RequestData request, WebAnswer? answer)
    {
        if (answer is { Error.Length: > 0 })
            LastError = new() { code = Error.WebError, msg = answer.Error };
        else if (answer is null || !ParseResponse(request.api, answer))
            LastError = new() { code = Error.NoUsableReply };
        request.callback?.Invoke(LastError is null);
    }

    bool ParseResponse(API api, WebAnswer answer) =>
        answer.Headers.ContainsKey(KEY_CONTENT_TYPE) && ParseServerResponse(api, answer.Body);

    public bool ParseServerResponse(API api, byte[] reply) =>
        Utf8.IsValid(reply) && ParseServerResponse(api, Encoding.UTF8.GetString(reply));

    /// <summary>True when it is a reply of the service, even one that tells of an error.</summary>
    public bool ParseServerResponse(API api, string? text)
    {
        if (Util.IsNullOrEmpty(text))
            return false;
        if (!JsonNode.TryParse(text, out var reply) || !reply.IsObject)
        {
            Log.Warning($"Request::ParseServerResponse()-> jc is null. api : {api}, jsonString : {text}");
            return false;
        }
        LastError = reply.TryGet("error", out var error) ? Util.Decode<Error>(error) : null;
        return _onResponseCallback?.Invoke(reply) ?? true;
    }
}
