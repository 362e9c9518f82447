using CrossPromotion.Server;
using CrossPromotion.Static;

namespace CrossPromotion;

// Which promotions the player is offered, and in which order.
public sealed partial class Manager
{
    /// <summary>The install comes first, then the other goals, and a daily promotion when nothing else is left.</summary>
    public static bool IsAvailableXPromotion(int promotionId)
    {
        if (GetXpromo(promotionId) is not { } promotion || !IsOpen(promotion) || IsComplete(promotionId))
            return false;
        if (promotion.RequiredKey == RequiredKey.install)
            return true;
        if (promotion.IsDailyXpromo)
            return OpenPromotions(promotion.dest_app_id, RequiredKey.NONE)
                .TrueForAll(other => other == promotion || IsComplete(other.id));
        return OpenPromotions(promotion.dest_app_id, RequiredKey.install) is [var install, ..]
            && IsComplete(install.id);
    }

    public static bool HasValidCrossPromotion(int source, int destination) =>
        GetValidCrossPromotions(source, destination) is not null;

    /// <summary>None rather than an empty array.</summary>
    public static Xpromo[]? GetValidCrossPromotions(int source, int destination) =>
        Tables.GetXpromos(TimeManager.GetUtcNow(), source, destination, RequiredKey.NONE, Tiers) is { Count: > 0 } found
            ? [.. found]
            : null;

    public static List<XpromoOrder> GetXpromoOrderList() =>
        [.. (Tables.XpromoOrderSetBySrcId.GetValueOrDefault(MyAppId) ?? []).OrderBy(static row => row.order)];

    /// <summary>
    /// The current promotion of each app, then placeholders for the apps that have none.
    /// The app of the special offer is left out, since it has a cell of its own.
    /// </summary>
    public static List<Xpromo> GetValidCrossPromotionInfoList(int specialOfferPromotionId)
    {
        var offeredApp = GetXpromo(specialOfferPromotionId)?.dest_app_id;
        List<Xpromo> current = [];
        List<Xpromo> placeholders = [];
        foreach (var order in GetXpromoOrderList())
        {
            var target = order.dest_app_id;
            if (target == offeredApp || GetFrequencyValue(target) == 0 || !SuitsPlayer(target))
                continue;
            if (GetXPromotionBannerInfo(BannerInfo.Position.SHOP, target) is { } banner && order.Lists(banner.promo_id))
            {
                if (GetXpromo(banner.promo_id) is { } promotion && IsOpen(promotion))
                    current.Add(promotion);
            }
            else if (Tables.GetEmptyXpromo(MyAppId, target) is { } placeholder)
                placeholders.Add(placeholder);
        }
        return [.. current, .. placeholders];
    }

    /// <summary>The apps in which the player has completed promotions, the weightiest first.</summary>
    public static List<int> GetRecommendXPromoApps()
    {
        var weights = Instance.model.userPromoAppWeightByAppId;
        var orders = GetXpromoOrderList();
        return
        [
            .. orders
                .Select(static row => row.dest_app_id)
                .Where(app => weights.GetValueOrDefault(app) > 0)
                .OrderByDescending(app => weights[app])
                .ThenBy(app => orders.FindLast(row => row.dest_app_id == app)!.order),
        ];
    }

    /// <summary>This app may offer it to this player now, whatever the player has done.</summary>
    static bool IsOpen(Xpromo promotion) =>
        promotion.IsAvailable(MyAppId, promotion.dest_app_id, promotion.RequiredKey, TimeManager.GetUtcNow(), Tiers);

    static List<Xpromo> OpenPromotions(int destination, RequiredKey key) =>
        Tables.GetXpromos(TimeManager.GetUtcNow(), MyAppId, destination, key, Tiers) ?? [];

    static bool IsComplete(int promotionId) => GetUserPromo(promotionId)?.Status == Status.complete;

    static bool SuitsPlayer(int appId) => GetXpromoApp(appId)?.IsAvailable(Age, CountryCode) == true;

    // --- special offers ------------------------------------------------------------

    public static bool IsSpecialOfferEnabled => !IsIPhone && GetXpromoApp(MyAppId)?.special_offer_enabled == 1;

    public static SpecialOffer? GetValidSpecialOffer() =>
        IsSpecialOfferEnabled ? Tables.SpecialOffers.FirstOrDefault(IsValid) : null;

    static bool IsValid(SpecialOffer offer)
    {
        var promotionId = offer.related_xpromo_id;
        if (offer.src_app_id != MyAppId || !offer.IsAvailable(TimeManager.GetUtcNow()))
            return false;
        if (promotionId > 0 && !IsAvailableXPromotion(promotionId))
            return false;
        return IsConditionMet(offer) && GetUserPromo(promotionId) is not { ShowedWasRewarded: true };
    }

    static bool IsConditionMet(SpecialOffer offer) =>
        offer.condition_type switch
        {
            SpecialOffer.EConditionType.XpromoDone => IsComplete(offer.condition_value),
            SpecialOffer.EConditionType.StageClear => offer.condition_value >= Instance._currentStage,
            _ => true,
        };

    public static SpecialOffer? GetSpecialOfferStatic(int promotionId) =>
        OffersOf(promotionId).FirstOrDefault(static offer => offer.IsAvailable(TimeManager.GetUtcNow()));

    /// <summary>The offer under which the player took up a promotion, even if it has ended.</summary>
    public static SpecialOffer? GetUserSpecialOfferPromo(int promotionId) =>
        GetUserPromo(promotionId)?.RequestType is RequestType.SpOffer or RequestType.Change_Normal_To_SpOffer
            ? OffersOf(promotionId).FirstOrDefault()
            : null;

    static IEnumerable<SpecialOffer> OffersOf(int promotionId) =>
        Tables.SpecialOffers.Where(offer => offer.related_xpromo_id == promotionId);

    // --- texts ---------------------------------------------------------------------

    /// <summary>What the player is told when the promotion is complete; empty for an unknown one.</summary>
    public static string GetXPromoContents(string promotionId)
    {
        if (GetXpromo(promotionId) is not { } promotion)
            return "";
        var leadsHere = promotion.dest_app_id == MyAppId;
        var offer = GetUserSpecialOfferPromo(promotion.id);
        var rewardKey = (offer?.reward_key ?? promotion.reward_key).ToUpperInvariant();
        var rewardValue = Util.IntValue(offer?.RewardCount ?? promotion.reward_value);
        return GetUIText(leadsHere ? promotion.dest_description_2 : promotion.src_description_2)
            .Replace("[xp_app_name]", GetDestAppName(leadsHere ? promotion.src_app_id : promotion.dest_app_id))
            .Replace("[xp_reward_name]", GetUIText($"XP_REWARD_NAME_{KeyOfApp(promotion.src_app_id)}_{rewardKey}"))
            .Replace("[xp_reward_value]", Util.ParseLargeIntValue($"{rewardValue}"))
            .Replace("[xp_rqre_value]", $"{promotion.rqre_value}")
            .Replace(@"\n", "");
    }

    /// <summary>Empty for an unknown app.</summary>
    public static string GetDestAppName(int appId) => KeyOfApp(appId) is { } key ? GetUIText($"XP_APPNAME_{key}") : "";

    static string? KeyOfApp(int appId) => GetXpromoApp(appId)?.name.ToUpperInvariant();
}
