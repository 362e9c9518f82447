/*
 * Builds the text of a request. Each kind overrides getParamString, starts from makeDefaultParam
 * and adds its own keys, so action and test flag are present in all of them.
 */
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2;

/// <summary>One request to the store's plug-in: a JSON object that begins with its action and the test flag.</summary>
public class PaymentCall(PaymentAction action, bool isSandbox = false)
{
    public PaymentAction action { get; } = action;
    public bool isSandbox { get; } = isSandbox;

    public JsonNode makeDefaultParam()
    {
        var data = JsonNode.Object();
        data[Params.action] = action.ToString();
        // Written as a number: an INITIALIZE call in test mode carries "INITIALIZE" and 1.
        data[Params.testMode] = isSandbox ? 1 : 0;
        return data;
    }

    public virtual string getParamString() => makeDefaultParam().ToString();
}

public sealed class PaymentCallPurchase(string itemId, string itemType, string extraData, bool isSandbox)
    : PaymentCall(PaymentAction.PURCHASE, isSandbox)
{
    public override string getParamString()
    {
        var data = makeDefaultParam();
        data[Params.itemId] = itemId;
        data[Params.itemType] = itemType;
        data[Params.extraData] = extraData;
        return data.ToString();
    }
}

/// <summary>
/// Passes no test flag on, so its requests carry testMode 0.
/// </summary>
public sealed class PaymentCallClearHistroy(string orderId) : PaymentCall(PaymentAction.CLEAR_HISTORY)
{
    public override string getParamString()
    {
        var data = makeDefaultParam();
        data[Params.orderId] = orderId;
        return data.ToString();
    }
}

public sealed class PaymentCallProduntInfo(IEnumerable<string>? itemIds, IEnumerable<string>? subsIds, bool isSandbox)
    : PaymentCall(PaymentAction.GET_PRODUCT_INFO, isSandbox)
{
    public override string getParamString()
    {
        var data = makeDefaultParam();
        // A null list leaves its key out, while an empty one is sent as an empty array. The same
        // holds for subsIds.
        if (itemIds is not null)
            data[Params.itemIds] = JsonNode.Array(itemIds.Select(JsonNode.Text));
        if (subsIds is not null)
            data[Params.subsIds] = JsonNode.Array(subsIds.Select(JsonNode.Text));
        return data.ToString();
    }
}
