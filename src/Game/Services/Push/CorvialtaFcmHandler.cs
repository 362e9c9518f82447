/*
 * Matches each answer of the push plug-in to the callback that waits for it. A caller sets the
 * field for its action before sending the request, because the answer may arrive before the
 * request returns. The action name in the answer picks the field, and the callback gets the status
 * and the result. Error answers are only logged, and text that doesn't parse is dropped.
 */
using Zemvora2;
using static KzmFcm.KzmFcmStringKeys;

namespace KzmFcm;

/// <summary>Receives the push plug-in's answers. For each action one callback can wait, and it is called once.</summary>
public sealed class CorvialtaFcmHandler : Behaviour
{
    public delegate void CompleteDelegate(string? status, JsonNode? result);

    public CompleteDelegate? initComplete;
    public CompleteDelegate? getFcmTokenComplete;

    public static CorvialtaFcmHandler Instance => NamedObject.FindOrCreate<CorvialtaFcmHandler>();

    public static void OnCompleted(string text) => Instance.OnFcmResponseComplete(text);

    public static void OnError(string text) => Instance.OnFcmResponseError(text);

    public void OnFcmResponseComplete(string text)
    {
        if (!JsonNode.TryParse(text, out var answer))
            return;
        // Exchange empties the field before the callback runs, so the callback can set a new one
        // for its next request.
        var waiting = answer[Params.action].Value switch
        {
            nameof(KzmFcmAction.INITIALIZE) => Interlocked.Exchange(ref initComplete, null),
            nameof(KzmFcmAction.GET_FCM_TOKEN) => Interlocked.Exchange(ref getFcmTokenComplete, null),
            _ => null,
        };
        var result = answer.Has(Params.result) ? answer[Params.result] : null;
        waiting?.Invoke(result?[Params.statusCode].Value, result);
    }

    /// <summary>Whoever waits goes on waiting.</summary>
    public void OnFcmResponseError(string text)
    {
        if (!JsonNode.TryParse(text, out var answer))
            return;
        var error = answer[Params.error];
        Log.Info($"{error[Params.statusCode].Value} : {error["msg"].Value} : {answer[Params.action].Value}");
    }
}
