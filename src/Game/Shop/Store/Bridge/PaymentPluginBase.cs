namespace Zemvora2;

/// <summary>A store. It answers later, with a text to the <see cref="PaymentResponseHandler"/>, in the order of the requests.</summary>
public abstract class PaymentPluginBase
{
    public abstract void request(PaymentCall call);
}
