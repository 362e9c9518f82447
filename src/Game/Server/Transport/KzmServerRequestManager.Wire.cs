/*
 * Turns a call's arguments into a form, posts it and hands the answer to the model. A call runs
 * ClearParam, then AddParam for each argument, then RequestAPI, where MakeForm freezes them into
 * bytes; a waiting or retried request therefore no longer depends on the dictionary. When its turn
 * comes, Converse gives the bytes to Post and the answer to TakeOver, which reads it through
 * ParseResponse. The added arguments, IgnoreSendingOfflineData and the drawn key index are shared
 * between calls, so one call must be made up completely before the next begins.
 */
using System.IO.Compression;
using System.Net.Http.Headers;
using System.Text;
using KzmGameService.Server;
using ServerDatas;
using Zemvora2;

namespace KzmGameService;

// From a call's arguments to its bytes, and from the answer's bytes to the model.
public abstract partial class KzmServerRequestManager
{
    /// <summary>
    /// 64 MiB, or 67,108,864 bytes, counted after unpacking; a body that comes as plain text isn't
    /// measured against it.
    /// </summary>
    const int MaxAnswerBytes = 64 << 20;

    readonly OrderedDictionary<EServerRequestParameter, object?> _reqParamDic = [];
    readonly Dictionary<string, string> HEADERS = new() { ["X-Custom-Compress"] = "gzip" };
    int _keyIdx;

    /// <summary>
    /// Throws when the name is already there, so arguments left from an earlier call must be
    /// cleared first.
    /// </summary>
    public void AddParam(EServerRequestParameter name, object? value) => _reqParamDic.Add(name, value);

    public void ClearParam()
    {
        _reqParamDic.Clear();
        // The flag counts only when it is set after this and before RequestAPI copies it into the
        // request.
        IgnoreSendingOfflineData = false;
    }

    /// <summary>The query of these arguments, or of those that were added.</summary>
    public string GetParamString(IReadOnlyDictionary<EServerRequestParameter, object?>? parameters = null) =>
        RequestForm.Query(
            RequestForm.AsTexts(parameters ?? _reqParamDic),
            DateTime.UtcNow.Ticks,
            _deviceUniqueIdentifier
        );

    /// <summary>Draws the key for the next form.</summary>
    public string GetKey()
    {
        _keyIdx = Rand.Looks.Range(0, RequestForm.KeyTable.Count);
        return RequestForm.KeyTable[_keyIdx];
    }

    /// <summary>Players' programs follow the server's detours.</summary>
    public string GetURL(EServerMethod api)
    {
        var detour = _deploy == EDeploy.SERVICE ? GetDetourUrl(api) : null;
        // Path and postfix follow either address, so a detour names just the server. Post asks
        // anew at each sending, so a request that has waited goes by the detour of that moment.
        return (detour.IsNullOrEmpty() ? ApiSpec.ServerUrl : detour) + ApiSpec.PathOf(api) + ApiSpec.URL_POSTFIX;
    }

    /// <summary>True when the model has taken the answer over.</summary>
    public bool ParseResponse(EServerMethod api, WebAnswer answer)
    {
        var type = answer.Header("Content-Type");
        if (type.Length == 0 || answer.Body.Length == 0)
            return false;
        try
        {
            // The content type alone decides; a substring is enough, so parameters after it do no
            // harm.
            var isPacked = type.Contains("custom/gzip", StringComparison.OrdinalIgnoreCase);
            return _modelData.ParseServerResponse((int)api, isPacked ? Unpack(answer.Body) : answer.Text);
        }
        catch (InvalidDataException damage)
        {
            // Comes from GZipStream for a broken body and from Unpack for one beyond the limit.
            Log.Warning($"The answer to {api} can't be unpacked: {damage.Message}");
        }
        catch (Exception fault)
        {
            Log.Exception(fault, $"The answer to {api} could not be used");
        }
        return false;
    }

    public void ParseStaticData(JsonNode tables) => _static.Parse(tables);

    /// <summary>The report of the model's offline package; none when that is empty.</summary>
    public ServerRequestData? CreateOfflineData(EServerMethod api, Callback? callback)
    {
        var package = _modelData.GetOfflineData();
        if (!package.IsVailed())
            return null;
        // A dictionary of its own leaves alone the arguments that were added for another call.
        var parameters = new OrderedDictionary<EServerRequestParameter, object?>
        {
            [EServerRequestParameter.USER_ID] = userId,
            [EServerRequestParameter.LOGS] = package.goodsActionLog,
            [EServerRequestParameter.TIMESTAMP] = package.timeStamp,
            [EServerRequestParameter.LOG_IDX] = package.logIndex,
            [EServerRequestParameter.HEART_TM] = package.heartTM,
            [EServerRequestParameter.C_DATA] = package.GetBase64CompressedString() ?? "",
        };
        return new(api, MakeForm(parameters), callback);
    }

    /// <summary>The form of these arguments, or of those that were added, under any of the keys.</summary>
    byte[] MakeForm(IReadOnlyDictionary<EServerRequestParameter, object?>? parameters = null)
    {
        // The query holds the current time, so the same arguments give other bytes later. Whoever
        // repeats a request must reuse its form.
        var query = GetParamString(parameters);
        // Must come before Write, since GetKey also sets the _keyIdx that goes with this key.
        var key = GetKey();
        return RequestForm.Write(query, key, _keyIdx, _marketKey);
    }

    async Task<WebAnswer> Post(EServerMethod api, byte[] form, CancellationToken cancel)
    {
        if (!Web.IsAddress(GetURL(api), out var address))
        {
            await Task.Yield(); // no callback comes before its call has returned
            return WebAnswer.Failed("No server is set", WebFailure.NotSent);
        }
        // HttpClient refuses to send a message twice, so each attempt wraps the same bytes in a
        // new one.
        var message = new HttpRequestMessage(HttpMethod.Post, address) { Content = new ByteArrayContent(form) };
        message.Content.Headers.ContentType = new MediaTypeHeaderValue("application/x-www-form-urlencoded");
        foreach (var (name, value) in HEADERS)
            message.Headers.Add(name, value);
        try
        {
            // The time is read at sending: with the usual values 30 seconds, and 30 + 5 * 1 = 35
            // on the first retry.
            return await Web.Send(message, CurrentTimeOutSec, cancel);
        }
        catch (OperationCanceledException)
        {
            // After a cancel, Converse and SettleLost check the token before they use this, so it
            // doesn't reach the model.
            return WebAnswer.Failed("It was stopped");
        }
    }

    /// <summary>None when the model holds the answer; else why the request failed, which the model holds too.</summary>
    Error? TakeOver(EServerMethod api, WebAnswer answer)
    {
        if (!answer.IsSuccess)
        {
            Log.Warning($"{api} got no answer: {answer.Error}");
            var text = answer.Failure == WebFailure.CutOff ? Explain(answer.Error) : "";
            _modelData.error = new(EServerErrors.NETWORK_ERROR) { msg = text };
        }
        else if (!ParseResponse(api, answer))
            _modelData.error = new(EServerErrors.DAMAGED_ANSWER);
        // A parsed answer can still carry the server's refusal here. Nothing in this method clears
        // an older error, so ParseServerResponse has to.
        return _modelData.error;
    }

    /// <summary>Only developers get the network's own words.</summary>
    static string Explain(string reason) =>
        KzmBuildSettings.IsService || reason.Contains("java.net.", StringComparison.OrdinalIgnoreCase)
            ? "E_LOCAL_TIMEOUT".Locale()
            : reason;

    static string Unpack(byte[] body)
    {
        using var unpacked = new MemoryStream();
        using var packed = new GZipStream(new MemoryStream(body), CompressionMode.Decompress);
        var block = new byte[81920];
        // The length is tested before the new block is added, so the result may pass the limit by
        // at most one block of 81,920 bytes.
        for (int read; (read = packed.Read(block)) > 0; unpacked.Write(block, 0, read))
            if (unpacked.Length > MaxAnswerBytes)
                throw new InvalidDataException("It is larger than any answer");
        // GetBuffer avoids a copy but has unused bytes at its end, hence the explicit length.
        return Encoding.UTF8.GetString(unpacked.GetBuffer(), 0, (int)unpacked.Length);
    }
}
