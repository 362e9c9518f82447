/*
 * Answers plug-in requests within the call itself, with no native code behind it. request logs the
 * call, lets Perform act and fill in the result, and passes the answer to the response handler
 * before it returns, so callers must be ready for the answer by then. A subclass overrides Perform
 * to do real work.
 */
using System.Net.NetworkInformation;
using KZM_Common;
using static KZM_Common.KzmNativeStringKeys;

namespace Zemvora2.StandIns;

/// <summary>A plug-in that does nothing and answers every request at once with status 0.</summary>
public class CorvialtaPluginForEditor : CorvialtaPluginBase
{
    public override void request(KzmNativeCall call)
    {
        // Text for the clipboard may be private, so for that action the log gets only the call's
        // default parameters.
        var isSecret = call.getAction() == KzmNativeAction.SET_TEXT_TO_SYSTEM_CLIPBOARD;
        Log.Info("[CORVIALTA] " + (isSecret ? call.makeDefaultParam().ToString() : call.getParamString()));

        var result = JsonNode.Object();
        result[Params.status] = "0";
        // Perform works on a parsed copy of the request; only what it writes to result reaches the
        // answer.
        Perform(call.getAction(), JsonNode.Parse(call.getParamString()), result);

        var answer = call.makeDefaultParam();
        answer[Params.result] = result;
        CorvialtaResponseHandler.Instance.OnCorvialtaResponseComplete(answer.ToString());
    }

    /// <summary>Does what is asked and adds to the result.</summary>
    protected virtual void Perform(KzmNativeAction action, JsonNode request, JsonNode result) { }

    /// <summary>A server on this machine needs no network.</summary>
    public override string GetNetworkStatus()
    {
        var isServerHere = Web.InMemory is not null || new Uri(KzmGameService.ApiSpec.ServerUrl).IsLoopback;
        return isServerHere || NetworkInterface.GetIsNetworkAvailable()
            ? ENetworkType.WIFI
            : ENetworkType.NOT_CONNECTED;
    }

    public override string GetSignature() => "";

    public override int GetPermissionGrantStatus(string permission) => (int)EPermissionGrantType.ALREADY_GRANTED;

    public override string GetAllPermissions() => "";

    public override void showAppDetail() { }

    public override bool IsInstalled(string packageName) => true;
}
