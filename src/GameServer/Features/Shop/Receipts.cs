using System.Text.Json;

namespace GameServer;

/// <summary>The store's proofs of purchase. Each pays for one ticket, whoever brings it.</summary>
static class Receipts
{
    /// <summary>Development builds buy without a store, and always send this as the signed data.</summary>
    const string Storeless = "plinova_editor_signed_data";

    static readonly string[] Environments = ["service", "stage", "dev_stable", "dev"];

    sealed class Order
    {
        public bool IsUsed { get; set; }
    }

    /// <summary>Uses up the call's receipt; refuses one that is used already or for another product.</summary>
    public static void Use(Call call, string product)
    {
        var signed = call.Object("purchase_data").GetValueOrDefault("signedData").ToString();
        if (signed == Storeless && call.Options.AcceptsStorelessReceipts)
            return;
        if (!IdsOf(product).Contains(Member(signed, "productId")))
            throw new Refusal(ErrorCode.BadRequest, $"the receipt is not for {product}");
        var order = call.Shared.Get<Order>($"shop/order/{Member(signed, "orderId") ?? signed}");
        if (order.IsUsed)
            throw new Refusal(ErrorCode.BadRequest, "the receipt was used before");
        order.IsUsed = true;
    }

    /// <summary>A store sells a product under an id of its own for each environment.</summary>
    static IEnumerable<string?> IdsOf(string product) =>
        Environments.Select(environment => product.Replace(".service.", $".{environment}."));

    static string? Member(string json, string name)
    {
        try
        {
            return JsonNode.Parse(json)?[name]?.GetValue<string>();
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or ArgumentException)
        {
            return null;
        }
    }
}
