/*
 * Reads the store's JSON into records once, in their constructors, and keeps the node so that
 * GetJsonString can give it back. ProductInfo and PurchaseInfo are built from fresh answers and
 * also from the text that PaymentService saved earlier, so both must stay readable. PurchaseInfo
 * and UnfinishedPayment get their ticket and campaign through PayloadOf, which splits the text
 * that PaymentService.Purchase joined. The names of the keys come from Params, apart from a few
 * that are written out here.
 */
using static Zemvora2.PaymentStringKeys;

namespace Zemvora2;

// What the store's answers hold. A text that an answer lacks is null.
public sealed partial class PaymentService
{
    public sealed class ProductInfo(JsonNode node)
    {
        public string? productId { get; } = TextOf(node, Params.productId);
        public string? type { get; } = TextOf(node, "type");
        public string? price { get; } = TextOf(node, "price");
        public string? price_currency_code { get; } = TextOf(node, "price_currency_code");
        public string? title { get; } = TextOf(node, "title");
        public string? description { get; } = TextOf(node, "description");

        public string GetJsonString() => node.ToString();
    }

    public sealed class PurchaseInfo
    {
        /// <summary>
        /// The store's number is cast straight to this type, so the values must not be renumbered.
        /// A number without a name here is kept as it is.
        /// </summary>
        public enum State
        {
            purchased = 0,
            canceled = 1,
            refunded = 2,
        }

        readonly JsonNode _node;

        public PurchaseInfo(JsonNode node)
        {
            _node = node;
            // The purchase may lie under purchaseData or directly in the node. The order id, the
            // signature and the signed data are read from the outer node in both cases, the rest
            // from wherever the purchase lies.
            var isNested = node.Has(Params.purchaseData);
            var data = isNested ? node[Params.purchaseData] : node;
            order_id = TextOf(node, Params.orderId);
            packageName = TextOf(data, "packageName");
            productId = TextOf(data, Params.productId);
            purchaseTime = data["purchaseTime"].AsDouble;
            purchaseState = (State)data["purchaseState"].AsInt;
            purchaseToken = TextOf(data, "purchaseToken");
            autoRenewing = data["autoRenewing"].AsBool;
            (ticket, campain, itemType) = PayloadOf(data);
            signature = TextOf(node, Params.signature);
            // Without signed data of its own, a nested purchase is written out as text instead; a
            // flat one gets null.
            signed_data = TextOf(node, Params.signedData) ?? (isNested ? data.ToString() : null);
        }

        public string? order_id { get; }
        public string? packageName { get; }
        public string? productId { get; }
        public double purchaseTime { get; }
        public State purchaseState { get; }
        public string? purchaseToken { get; }
        public bool autoRenewing { get; set; }
        /// <summary>
        /// "T1;gift;subs" gives the ticket T1, the campaign gift and the item type subs. "T1;gift"
        /// leaves only itemType null, and a text without a semicolon leaves all three null.
        /// </summary>
        public string? ticket { get; }
        public string? campain { get; }
        public string? itemType { get; }
        public string? signature { get; }
        public string? signed_data { get; }

        public string GetJsonString() => _node.ToString();
    }

    /// <summary>An order that was paid and that the game has not cleared.</summary>
    public sealed class UnfinishedPayment
    {
        readonly JsonNode _node;

        public UnfinishedPayment(JsonNode? node)
        {
            _node = node ?? JsonNode.Object();
            order_id = TextOf(_node, Params.orderId);
            signature = TextOf(_node, Params.signature);
            signed_data = TextOf(_node, Params.signedData);
            // If the signed data is missing or can't be parsed, the product, ticket and campaign
            // stay null, and PaymentManager.OnResponsedPurchase refuses such an order.
            if (signed_data is null || !JsonNode.TryParse(signed_data, out var data))
                return;
            // The order id within the signed data goes before the one beside it, which serves only
            // when the former is missing.
            order_id = TextOf(data, Params.orderId) ?? order_id;
            productId = TextOf(data, Params.productId);
            (ticket, campain, _) = PayloadOf(data);
        }

        public string? order_id { get; }
        public string? productId { get; }
        public string? ticket { get; }
        public string? campain { get; }
        public string? signed_data { get; }
        public string? signature { get; }

        public string GetJsonString() => _node.ToString();
    }

    static string? TextOf(JsonNode node, string key) => node.Has(key) ? node[key].Value : null;

    /// <summary>What the game gave the store with the purchase: "ticket;campaign;type".</summary>
    static (string? Ticket, string? Campaign, string? ItemType) PayloadOf(JsonNode data) =>
        TextOf(data, Params.developerPayload)?.Split(';') switch
        {
            [var ticket, var campaign] => (ticket, campaign, null),
            [var ticket, var campaign, var itemType, ..] => (ticket, campaign, itemType),
            _ => (null, null, null),
        };
}
