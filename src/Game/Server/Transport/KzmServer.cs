using System.Reflection;
using KzmGameService.Server;
using Zemvora2;

namespace KzmGameService;

/// <summary>
/// The game server's calls, one method each. A call is queued, and its callback learns whether it succeeded once the model holds the
/// answer. With isBatch nothing is sent: the method gives an entry for a batch instead.
/// </summary>
/// <remarks>The arguments go under their own names, in their order, all as text.</remarks>
public abstract partial class KzmServer
{
    protected static string? user_id => ServerRequestManager.Instance.userId;

    /// <summary>Several calls that take effect together or not at all, as the members of an object.</summary>
    public virtual JsonNode batch(Callback? callback, JsonNode? batch_list, bool isBatch) =>
        Call(EServerMethod.BATCH, callback, isBatch, new { batch_list });

    protected static JsonNode Call(EServerMethod api, Callback? callback, bool isBatch, object? arguments = null) =>
        Send(api, callback, isBatch, [(nameof(user_id), user_id), .. Read(arguments)]);

    /// <summary>For calls that don't begin with the player's id.</summary>
    protected static JsonNode CallAsNobody(EServerMethod api, Callback? callback, bool isBatch, object arguments) =>
        Send(api, callback, isBatch, Read(arguments));

    static JsonNode Send(
        EServerMethod api,
        Callback? callback,
        bool isBatch,
        IEnumerable<(string Name, object? Value)> arguments
    )
    {
        var requests = ServerRequestManager.Instance;
        requests.ClearParam();
        foreach (var (name, value) in arguments)
            requests.AddParam(
                Enum.TryParse<EServerRequestParameter>(name, ignoreCase: true, out var parameter)
                    ? parameter
                    : throw new ArgumentException($"{api} sends '{name}': add it to {nameof(EServerRequestParameter)}"),
                value
            );
        return requests.RequestAPI(callback, api, isBatch)?.PublishToJsonClass() ?? JsonNode.Null;
    }

    static IEnumerable<(string Name, object? Value)> Read(object? arguments) =>
        arguments?.GetType().GetProperties().Select(argument => (argument.Name, ValueOf(argument, arguments))) ?? [];

    /// <summary>Without a value a text is left out, while a list or an object is empty.</summary>
    static object? ValueOf(PropertyInfo argument, object arguments) =>
        argument.GetValue(arguments) switch
        {
            null => argument.PropertyType == typeof(string) ? null : "",
            IEnumerable<string> list => string.Join(',', list),
            JsonNode json => json.ToString(),
            var plain => plain,
        };
}
