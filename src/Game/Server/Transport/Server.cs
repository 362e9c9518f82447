using System.Globalization;
using System.Reflection;
using KzmGameService;
using KzmGameService.Server;

namespace Zemvora2;

/// <summary>
/// The game server's calls, one method each. A call is queued, and its callback learns whether it succeeded once the model holds the
/// answer. With isBatch nothing is sent: the method gives an entry for <see cref="batch"/> instead.
/// </summary>
/// <remarks>The arguments go under their own names, in their order, all as text.</remarks>
public sealed partial class Server
{
    public static Server Instance => SingletonController.Get<Server>();

    static string? user_id => ServerModel.Instance.user_id;

    /// <summary>Several calls that take effect together or not at all. What is no entry is left out.</summary>
    public void batch(Action<bool>? callback, JsonNode entries)
    {
        var batch_list = entries.IsArray ? JsonNode.Array(entries.Items.Where(entry => !entry.IsNull)) : entries;
        Call(EServerMethod.BATCH, callback, isBatch: false, new { batch_list });
    }

    public void batch(Action<bool>? callback, IEnumerable<JsonNode> entries) =>
        batch(callback, JsonNode.Array(entries));

    /// <summary>The login. The answer holds the account and every table that is newer than ours.</summary>
    public void init(Action<bool>? callback, string? versions)
    {
        var player = Sns.Instance?.userInfo is { userId.Length: > 0 } known ? known : null;
        if (player is null)
            Log.Info("[GS] Sns UserInfo is null");
        init(
            callback,
            JsonNode.Parse(versions ?? """{"0":0}"""),
            KzmBuildSettings.CLIENT_VERSION,
            player?.userId,
            access_token: null,
            KZMCommon.OS,
            KZMCommon.DeviceID,
            Device.Model,
            ca: Sns.Instance?.coreInfo?.carrier ?? "",
            lang: UserConfig.Instance.GetKey<string>(UserConfig.KEY_LANGUAGE),
            player?.countryIso,
            Device.System,
            push_agree: true
        );
    }

    /// <summary>Moves the account to this device.</summary>
    public void init_re(Action<bool>? callback) =>
        init_re(callback, Sns.Instance?.userInfo?.userId, KZMCommon.DeviceID, KZMCommon.OS, player_id: null);

    /// <summary>Claims a step of a mission; the server knows the count.</summary>
    public JsonNode candyfactory_mission_set_step(
        Action<bool>? callback,
        long mission_type,
        long step,
        bool isBatch = false
    ) => Call(EServerMethod.CANDYFACTORY_MISSION_SET, callback, isBatch, new { mission_type, step });

    JsonNode Call(EServerMethod api, Action<bool>? callback, bool isBatch, object? arguments = null) =>
        Send(api, callback, isBatch, [("user_id", user_id), .. Read(arguments)]);

    /// <summary>For calls that don't begin with the player's id.</summary>
    JsonNode CallAsNobody(EServerMethod api, Action<bool>? callback, bool isBatch, object arguments) =>
        Send(api, callback, isBatch, Read(arguments));

    static JsonNode Send(
        EServerMethod api,
        Action<bool>? callback,
        bool isBatch,
        IEnumerable<(string Key, string? Value)> arguments
    )
    {
        var given = arguments
            .Where(argument => argument.Value is not null)
            .Select(argument => (argument.Key, argument.Value!));
        if (!isBatch)
        {
            ServerRequestManager.Instance.RequestAPI(api, given, callback);
            return JsonNode.Null;
        }
        var (entry, args) = (JsonNode.Object(), JsonNode.Object());
        foreach (var (key, value) in given)
            args[key] = value;
        entry["args"] = args;
        entry["api"] = "/" + ApiSpec.PathOf(api);
        return entry;
    }

    static IEnumerable<(string Key, string? Value)> Read(object? arguments) =>
        arguments
            ?.GetType()
            .GetProperties()
            .Select(argument => (argument.Name, Text(argument, argument.GetValue(arguments))))
        ?? [];

    /// <summary>Without a value a text is left out, while a list or an object is empty.</summary>
    static string? Text(PropertyInfo argument, object? value) =>
        value switch
        {
            string text => text,
            IEnumerable<string> list => string.Join(',', list),
            null => argument.PropertyType == typeof(string) ? null : "",
            _ => Convert.ToString(value, CultureInfo.InvariantCulture),
        };
}
