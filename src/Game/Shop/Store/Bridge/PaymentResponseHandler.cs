/*
 * Matches the store's answers to requests by action name and order. Await queues the callbacks,
 * and both answer methods let Take remove the oldest entry before they call it back.
 */
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2;

/// <summary>Receives the store's answers. Each goes to the oldest request of its action that still waits.</summary>
public sealed class PaymentResponseHandler : Behaviour
{
    /// <summary>Without an error completion this one hears of errors too, with their status and no result.</summary>
    public delegate void CompleteDelegate(string? status, JsonNode? result);
    public delegate void ErrorDelegate(string? status, string? message, int errorCode);

    sealed record Completion(CompleteDelegate? Complete, ErrorDelegate? Error);

    public const int NoErrorCode = -1;
    public const string MessageKey = "msg",
        ErrorCodeKey = "errorCode";

    /// <summary>
    /// By action name, the same text that the request carries.
    /// </summary>
    readonly Dictionary<string, Queue<Completion>> _waiting = [];

    public static PaymentResponseHandler Instance => NamedObject.FindOrCreate<PaymentResponseHandler>();

    public void Await(PaymentAction action, CompleteDelegate? complete, ErrorDelegate? error = null)
    {
        if (!_waiting.TryGetValue(action.ToString(), out var queue))
            _waiting[action.ToString()] = queue = [];
        // Queued even if both callbacks are null, so that its answer doesn't go to a later
        // request.
        queue.Enqueue(new(complete, error));
    }

    public void OnPaymentResponseComplete(string text)
    {
        if (Take(text, out var answer) is not { } completion)
            return;
        // An answer without a result still completes the request, with null for both status and
        // result.
        var result = answer.Has(Params.result) ? answer[Params.result] : null;
        completion.Complete?.Invoke(result?[Params.statusCode].Value, result);
    }

    public void OnPaymentResponseError(string text)
    {
        if (Take(text, out var answer) is not { } completion)
            return;
        var error = answer.Has(Params.error) ? answer[Params.error] : null;
        var status = error?[Params.statusCode].Value;
        if (completion.Error is null)
        {
            completion.Complete?.Invoke(status, null);
            return;
        }
        // A restore's error is itself the message; for other actions the message lies under "msg"
        // within the error.
        var isRestore = answer[Params.action].Value == nameof(PaymentAction.PAYMENT_RESTORE);
        var message = isRestore ? error?.Value : error?[MessageKey].Value;
        // Without an error object the code is -1.
        completion.Error(status, message, error?[ErrorCodeKey].AsInt ?? NoErrorCode);
    }

    /// <summary>
    /// With purchases A and B waiting, the first PURCHASE answer goes to A and the next to B.
    /// Unreadable text, an action nobody asked for or an empty queue gives null, and the callers
    /// then ignore the answer.
    /// </summary>
    Completion? Take(string text, out JsonNode answer) =>
        JsonNode.TryParse(text, out answer)
        && _waiting.TryGetValue(answer[Params.action].Value, out var queue)
        && queue.TryDequeue(out var oldest)
            ? oldest
            : null;
}
