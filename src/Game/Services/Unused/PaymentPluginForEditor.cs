using static Zemvora2.PaymentStringKeys;

namespace Zemvora2.StandIns;

/// <summary>No store at all: its start and every purchase fail at once, and other requests are ignored.</summary>
public sealed class PaymentPluginForEditor : PaymentPluginBase
{
    public override void request(PaymentCall call)
    {
        if (call.action is not (PaymentAction.INITIALIZE or PaymentAction.PURCHASE))
            return;
        var answer = call.makeDefaultParam();
        answer[Params.result] = JsonNode.Object();
        PaymentResponseHandler.Instance.OnPaymentResponseComplete(answer.ToString());
    }
}
