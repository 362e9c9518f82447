/*
 * Plays the native side of push messaging: it adds a result to the parsed request and passes that
 * to the handler before request returns, so the waiting callback must be set beforehand. Only a
 * token request also gets the stored token.
 */
using KzmFcm;
using static KzmFcm.KzmFcmStringKeys;

namespace Zemvora2.StandIns;

/// <summary>A push plug-in that answers every request at once with status 0.</summary>
public sealed class CorvialtaPluginFcmForDesktop : CorvialtaPluginFcm
{
    protected override void sendMessageToNative(string request)
    {
        var answer = JsonNode.Parse(request);
        var result = JsonNode.Object();
        result[Params.statusCode] = "0";
        if (answer[Params.action].Value == nameof(KzmFcmAction.GET_FCM_TOKEN))
            result[Params.registration_id] = KzmFcmInit.Regist;
        answer[Params.result] = result;
        CorvialtaFcmHandler.OnCompleted(answer.ToString());
    }
}
