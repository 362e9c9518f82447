/*
 * Keeps the player's records and derives two lookups from them: the record that counts for each
 * promotion, and the summed weight of each promoted app. Parse merges a reply into userPromoSet
 * and then rebuilds both lookups from all the records. The weights are read through Manager, so
 * its tables must be filled before the records are parsed.
 */
using System.Text;

namespace CrossPromotion.Server;

/// <summary>The player's records, as the replies have brought them.</summary>
public sealed class Model
{
    /// <summary>By the record's id.</summary>
    public OrderedDictionary<string, UserPromo> userPromoSet { get; } = [];

    /// <summary>The latest record of each promotion, unless it has expired.</summary>
    public Dictionary<int, UserPromo> userPromoSetByXPromoID { get; } = [];

    /// <summary>What the completed promotions weigh for each promoted app.</summary>
    public Dictionary<int, float> userPromoAppWeightByAppId { get; } = [];

    public UserPromo? GetUserPromo(string id) => userPromoSet.GetValueOrDefault(id);

    public UserPromo? GetUserPromo(int id) => GetUserPromo($"{id}");

    public void ParseServerResponse(byte[] reply) => ParseServerResponse(Encoding.UTF8.GetString(reply));

    public void ParseServerResponse(string reply) => Parse(JsonNode.TryParse(reply, out var node) ? node : null);

    /// <summary>Records that the reply does not mention stay.</summary>
    public void Parse(JsonNode? xpromoSet)
    {
        // Without a record set the lookups are not rebuilt either, so a record that has expired
        // meanwhile stays in the index until the next set arrives.
        if (xpromoSet is null || !xpromoSet.TryGet("user_promo_set", out var records))
            return;
        foreach (var (id, columns) in records.Members)
        {
            var record = Util.Decode<UserPromo>(columns);
            record.PostDecode();
            // The old object is replaced, not updated: whoever still holds it keeps seeing the old
            // status and value.
            userPromoSet[id] = record;
        }
        IndexByPromotion();
        SumWeights();
    }

    void IndexByPromotion()
    {
        var now = TimeManager.GetServiceNow();
        userPromoSetByXPromoID.Clear();
        // Later entries overwrite earlier ones of the same promotion. A record replaced under its
        // id keeps its old place, so an update alone does not make it the latest.
        foreach (var record in userPromoSet.Values.Where(record => !record.IsExpired(now)))
            userPromoSetByXPromoID[record.promo_id] = record;
    }

    void SumWeights()
    {
        userPromoAppWeightByAppId.Clear();
        foreach (var record in userPromoSet.Values)
        {
            if (record.Status != Status.complete || record.IsPreventDuplicationPromo)
                continue;
            // Promotions that lead to this app, or are missing from the tables, add no weight.
            if (Manager.GetXpromo(record.promo_id) is not { } promotion || promotion.dest_app_id == Manager.MyAppId)
                continue;
            // Weights add up per app: two completed promotions of weight 1.5 for one app give 3.
            if (Manager.GetAppWeight(promotion) is { weight: not 0 } row)
                userPromoAppWeightByAppId[row.app_id] =
                    userPromoAppWeightByAppId.GetValueOrDefault(row.app_id) + row.weight;
        }
    }
}
