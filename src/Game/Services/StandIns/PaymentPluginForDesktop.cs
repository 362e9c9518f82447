/*
 * Answers the game's payment requests on a desktop, with StoreBooks as the memory for orders. A
 * request is parsed and handed to Co_Serve, which waits a step and then branches on the action. A
 * purchase runs through Describe and the StoreSheet to Sell or Refuse, while the other actions
 * read the products or work on the books directly. Complete and Fail send the answer to
 * PaymentResponseHandler. A sold order is reported again by each check for unfinished payments
 * until the game clears it.
 */
using System.Security.Cryptography;
using System.Text;
using ServerStatics;
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2.StandIns;

/// <summary>
/// The store of this machine, in the place of the phone's. It takes no money, but keeps its word as a real one does: it answers
/// later, and an order stays in its books until the game clears it, even if the program ends before.
/// </summary>
public sealed class PaymentPluginForDesktop : PaymentPluginBase
{
    /// <summary>
    /// Fail sends both the name and the number to the game, so renaming or renumbering a member
    /// changes the answer.
    /// </summary>
    public enum Error
    {
        Cancelled = 1,
        StoreUnavailable = 3,
        UnknownProduct = 4,
        Failed = 6,
    }

    public const string PackageName = "com.corvialta.zemvora2";

    /// <summary>What the developers' bench asks for, with the type of each. No table lists them, and no server pays for them.</summary>
    static readonly Dictionary<string, string> _benchProducts = new()
    {
        [PackageName + ".ruby1"] = PaymentService.InApp,
        [PackageName + ".ruby2"] = PaymentService.InApp,
        ["ruby_2.stage"] = PaymentService.InApp,
        ["kzm_payment_test3.dev"] = PaymentService.Subscription,
    };

    public override void request(PaymentCall call) =>
        PaymentNativeExtension.Instance.Run(Co_Serve(JsonNode.Parse(call.getParamString())));

    static IEnumerator Co_Serve(JsonNode request)
    {
        // Puts the answer off to a later step, so that the caller is done with its own call before
        // the response handler is told.
        yield return null;
        // The action must be the name of a PaymentAction. One without a case below is simply
        // answered with "OK".
        switch (Enum.Parse<PaymentAction>(request[Params.action].Value))
        {
            case PaymentAction.GET_PRODUCT_INFO:
                var asked = request[Params.itemIds].Items.Concat(request[Params.subsIds].Items);
                // Ids that the store doesn't know drop out without an error: of three ids with one
                // unknown, two products are returned.
                var products = asked.Select(id => Describe(id.Value)).OfType<JsonNode>();
                Complete(request, Params.productInfo, JsonNode.Array(products));
                break;
            case PaymentAction.PURCHASE:
                Offer(request);
                break;
            case PaymentAction.CHECK_UNFINISHED_PAYMENT or PaymentAction.PAYMENT_RESTORE:
                // Null means that the books can't be read just now, which must not look like "no
                // orders". Empty books are a success with an empty array.
                if (StoreBooks.Read() is { } orders)
                    Complete(request, Params.purchaseInfo, JsonNode.Array(orders.Select(Receipt)));
                else
                    Fail(request, Error.StoreUnavailable);
                break;
            case PaymentAction.CLEAR_HISTORY:
                // An id that is not in the books counts as cleared; only a failure to read or
                // write them is reported.
                CompleteIf(StoreBooks.Remove(request[Params.orderId].Value), request);
                break;
            case PaymentAction.CLEAR_HISTORY_ALL:
                CompleteIf(StoreBooks.Clear(), request);
                break;
            default:
                Complete(request);
                break;
        }
    }

    // --- products ------------------------------------------------------------

    /// <summary>The store sells what the game's table lists, under the ids of any server environment.</summary>
    static Payment? RowOf(string productId)
    {
        // The ids as the table has them are searched through all rows before the converted ones,
        // so an exact match wins over a row that fits only after conversion.
        var rows = Statics.Instance.payment.Values.Where(row => row.IsOfThisMarket).ToList();
        return rows.Find(row => row.market_item_id == productId)
            ?? rows.Find(row => PaymentManager.ConvertMarketIdWithDeploy(row.market_item_id) == productId);
    }

    /// <summary>A product is named after the first word of its id.</summary>
    static JsonNode? Describe(string productId)
    {
        if (RowOf(productId) is not { } row)
            return DescribeForBench(productId);
        var product = JsonNode.Object();
        product[Params.productId] = productId;
        product["type"] = PaymentService.InApp;
        product["price"] = row.PriceText;
        product["price_currency_code"] = "KRW";
        // Only the part before the first dot counts: "gem.large" looks up the text
        // STORE_PRODUCT_GEM.
        product["title"] = $"STORE_PRODUCT_{productId.Split('.')[0].ToUpperInvariant()}".Locale();
        product["description"] = GoodsText.Sentence(row.Items);
        return product;
    }

    static JsonNode? DescribeForBench(string productId)
    {
        // The bench products don't exist in a service build; there the id is as unknown as any
        // other.
        if (KzmBuildSettings.IsService || !_benchProducts.TryGetValue(productId, out var type))
            return null;
        var product = JsonNode.Object();
        product[Params.productId] = productId;
        product["type"] = type;
        product["price"] = "0";
        product["title"] = "Test product";
        product["description"] = productId;
        return product;
    }

    // --- selling -------------------------------------------------------------

    static void Offer(JsonNode request)
    {
        // The product is looked up anew, whether or not the game asked about it before. An unknown
        // one is refused without opening the sheet.
        if (Describe(request[Params.itemId].Value) is not { } product)
        {
            Refuse(request, Error.UnknownProduct);
            return;
        }
        // Show returns at once, and the request stays unanswered until the player has chosen.
        StoreSheet.Show(
            new(product),
            choice =>
            {
                if (choice == StoreSheet.Choice.Buy)
                    Sell(request);
                else
                    Refuse(request, choice == StoreSheet.Choice.Cancel ? Error.Cancelled : Error.Failed);
            }
        );
    }

    /// <summary>The order is on the disk before anybody hears of it.</summary>
    static void Sell(JsonNode request)
    {
        var order = JsonNode.Object();
        order[Params.orderId] = Guid.NewGuid().ToString("N");
        order["packageName"] = PackageName;
        order[Params.productId] = request[Params.itemId].Value;
        order["purchaseTime"] = Time.Clock.GetUtcNow().ToUnixTimeMilliseconds();
        order["purchaseState"] = (int)PaymentService.PurchaseInfo.State.purchased;
        order["purchaseToken"] = Guid.NewGuid().ToString("N");
        // What the game sent along comes back within the order, also when it is restored after a
        // restart.
        order[Params.developerPayload] = request[Params.extraData].Value;
        // Add fails when the books can't be read or written. Then nothing is sold and no receipt
        // goes out, since the order could not be restored later.
        if (!StoreBooks.Add(order.ToString()))
        {
            Refuse(request, Error.StoreUnavailable);
            return;
        }
        // The order is not changed after it went into the books, so this is the same text, and a
        // later restore gives the same signature.
        var receipt = Receipt(order.ToString());
        // Only a fresh purchase carries the order as an object too; receipts from the books have
        // it just as the signed text.
        receipt[Params.purchaseData] = order;
        Complete(request, Params.purchaseInfo, receipt);
    }

    /// <summary>The signature is a plain digest: a store on the player's own machine has no secret.</summary>
    static JsonNode Receipt(string order)
    {
        var receipt = JsonNode.Object();
        receipt[Params.orderId] = StoreBooks.IdOf(order);
        receipt[Params.signedData] = order;
        // The digest covers the exact UTF-8 bytes of the text, so the order must be passed on as
        // it was stored: even another space would change the signature.
        receipt[Params.signature] = Convert.ToBase64String(SHA256.HashData(Encoding.UTF8.GetBytes(order)));
        return receipt;
    }

    /// <summary>As a phone's store does, it tells the player itself that nothing was sold.</summary>
    static void Refuse(JsonNode request, Error error)
    {
        // A cancelled purchase has its own message; all other errors share one.
        TopIndicatorManager.Instance.Show((error == Error.Cancelled ? "STORE_CANCELLED" : "STORE_FAILED").Locale());
        Fail(request, error);
    }

    // --- answers -------------------------------------------------------------

    static void CompleteIf(bool isDone, JsonNode request)
    {
        if (isDone)
            Complete(request);
        else
            Fail(request, Error.StoreUnavailable);
    }

    /// <summary>
    /// The key matters only together with a value; without one the result holds nothing but the
    /// status.
    /// </summary>
    static void Complete(JsonNode request, string key = "", JsonNode? value = null)
    {
        var result = JsonNode.Object();
        result[Params.statusCode] = "OK";
        if (value is not null)
            result[key] = value;
        PaymentResponseHandler.Instance.OnPaymentResponseComplete(Answer(request, Params.result, result));
    }

    static void Fail(JsonNode request, Error error)
    {
        var failure = JsonNode.Object();
        failure[Params.statusCode] = "ERROR";
        failure[PaymentResponseHandler.MessageKey] = error.ToString();
        failure[PaymentResponseHandler.ErrorCodeKey] = (int)error;
        PaymentResponseHandler.Instance.OnPaymentResponseError(Answer(request, Params.error, failure));
    }

    /// <summary>
    /// The action is repeated from the request, which tells the handler what is being answered.
    /// </summary>
    static string Answer(JsonNode request, string key, JsonNode body)
    {
        var answer = JsonNode.Object();
        answer[Params.action] = request[Params.action].Value;
        answer[key] = body;
        return answer.ToString();
    }
}
