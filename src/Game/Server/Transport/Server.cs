using KzmGameService;
using static KzmGameService.Server.EServerMethod;

namespace Zemvora2;

/// <summary>The game server, with the game's own forms of some calls.</summary>
public sealed class Server : KzmServer
{
    public static Server Instance => SingletonController.Get<Server>();

    /// <summary>Several calls that take effect together or not at all. What is no entry is left out.</summary>
    public void batch(Callback? callback, JsonNode entries) => batch(callback, entries.Items);

    public void batch(Callback? callback, IEnumerable<JsonNode> entries) =>
        batch(callback, JsonNode.Array(entries.Where(static entry => !entry.IsNull)), isBatch: false);

    /// <summary>The login. The answer holds the account and every table that is newer than ours.</summary>
    public void init(Callback? callback, string? versions)
    {
        var player = PlatformPlayer();
        var arguments = new
        {
            v_s = versions ?? KzmServerStatics.NoVersions,
            v_a = KzmBuildSettings.CLIENT_VERSION,
            platform_id = player?.userId,
            country = player?.countryIso,
            os = KZMCommon.OS,
            device_id = KZMCommon.DeviceID,
            device_name = Device.Model,
            ca = Sns.Instance?.coreInfo?.carrier ?? "",
            lang = Device.Language,
            osver = Device.System,
            push_agree = true,
        };
        CallAsNobody(INIT, callback, isBatch: false, arguments);
    }

    /// <summary>Moves the account to this device.</summary>
    public void init_re(Callback? callback)
    {
        var arguments = new
        {
            platform_id = PlatformPlayer()?.userId,
            os = KZMCommon.OS,
            device_id = KZMCommon.DeviceID,
        };
        CallAsNobody(INIT_RE, callback, isBatch: false, arguments);
    }

    /// <summary>What an advert did, without further values.</summary>
    public JsonNode logs_ad(
        Callback? callback,
        string? os,
        long type,
        string? evt,
        long tier,
        long place,
        bool isBatch = false
    ) => LogAdvert(callback, os, type, evt, tier, place, vars: null, isBatch);

    /// <summary>Claims a step of a mission; the server knows the count.</summary>
    public JsonNode candyfactory_mission_set_step(
        Callback? callback,
        long mission_type,
        long step,
        bool isBatch = false
    ) => Call(CANDYFACTORY_MISSION_SET, callback, isBatch, new { mission_type, step });

    static SnsUser? PlatformPlayer()
    {
        if (Sns.Instance?.userInfo is { userId.Length: > 0 } player)
            return player;
        Log.Info("[GS] Sns UserInfo is null");
        return null;
    }
}
