using CrossPromotion.Static;

namespace CrossPromotion.UI;

/// <summary>Which promotions the list has room for: first the apps that the player knows, then the table's order.</summary>
public static class PromotionOrder
{
    /// <summary>Each pass tries its first entry whatever its count; without a count it tries no other. Links to apps lead.</summary>
    public static List<Xpromo> Choose(List<Xpromo> candidates, List<int> recommendedApps, int? byWeight, int? byOrder)
    {
        List<Xpromo> chosen = [];
        foreach (var app in recommendedApps)
        {
            if (candidates.Find(row => row.id != 0 && row.dest_app_id == app) is { } current)
                chosen.Add(current);
            if (chosen.Count >= (byWeight ?? 0))
                break;
        }
        var placedApps = chosen.Select(static row => row.dest_app_id).ToHashSet();
        foreach (var candidate in candidates)
        {
            if (!placedApps.Contains(candidate.dest_app_id))
                chosen.Add(candidate);
            if (chosen.Count >= (byWeight + byOrder ?? 0))
                break;
        }
        var byIsLink = chosen.ToLookup(static row => row.RequiredKey == RequiredKey.app_link);
        return [.. byIsLink[true].Reverse(), .. byIsLink[false]];
    }
}
