/*
 * Keeps lists of callbacks by action name and runs them when the native side answers. AddHandler
 * fills the lists; the static OnCompleted and OnError find the living instance and pass the text
 * on to be parsed. Both kinds of answer draw on the same lists through TakeHandlers, so an error
 * also uses up a handler that has only a complete callback.
 */
using KZM_Common;
using Zemvora2;
using static KZM_Common.KzmNativeStringKeys;

namespace Corvialta;

/// <summary>Receives the native plug-in's answers and passes each to those who wait for its action.</summary>
public sealed class CorvialtaResponseHandler : Behaviour
{
    public delegate void CompleteDelegate(int status, JsonNode? result);
    public delegate void ErrorDelegate(int code, string? message);

    public sealed record ActionHandler(CompleteDelegate? complete, ErrorDelegate? error, bool once);

    /// <summary>Status or code of an answer that has none.</summary>
    const int Missing = -1;

    /// <summary>
    /// The key is the enum member's name, since that is the text an answer carries in its action.
    /// </summary>
    readonly Dictionary<string, List<ActionHandler>> _handlers = [];

    public static CorvialtaResponseHandler Instance => NamedObject.FindOrCreate<CorvialtaResponseHandler>();

    public static void OnCompleted(string text) => Instance.OnCorvialtaResponseComplete(text);

    public static void OnError(string text) => Instance.OnCorvialtaResponseError(text);

    public void AddHandler(KzmNativeAction action, CompleteDelegate? complete, ErrorDelegate? error, bool once = true)
    {
        if (!_handlers.TryGetValue(action.ToString(), out var waiting))
            _handlers[action.ToString()] = waiting = [];
        waiting.Add(new(complete, error, once));
    }

    public void OnCorvialtaResponseComplete(string text)
    {
        // Text that is no JSON is dropped before any handler is taken, so those who wait go on
        // waiting.
        if (!JsonNode.TryParse(text, out var answer))
            return;
        // Without a result the handlers still run, with status -1 and null.
        var result = answer.Has(Params.result) ? answer[Params.result] : null;
        foreach (var handler in TakeHandlers(answer))
            handler.complete?.Invoke(result?[Params.status].AsInt ?? Missing, result);
    }

    public void OnCorvialtaResponseError(string text)
    {
        if (!JsonNode.TryParse(text, out var answer))
            return;
        var error = answer.Has(Params.error) ? answer[Params.error] : null;
        foreach (var handler in TakeHandlers(answer))
            handler.error?.Invoke(error?[Params.code].AsInt ?? Missing, error?[Params.statusMessage].Value);
    }

    /// <summary>Those that wait once leave the list before any runs, so a handler may ask again.</summary>
    ActionHandler[] TakeHandlers(JsonNode answer)
    {
        if (!_handlers.TryGetValue(answer[Params.action].Value, out var waiting))
            return [];
        // The copy is what the caller walks through, so a handler may add to the list meanwhile.
        // With two one-time handlers and one lasting one, an answer returns three and leaves one.
        var due = waiting.ToArray();
        waiting.RemoveAll(static handler => handler.once);
        return due;
    }
}
