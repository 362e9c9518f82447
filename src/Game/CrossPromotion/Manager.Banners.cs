/*
 * Puts together a banner in three steps: the target app, then a promotion for it, then a picture.
 * GetXPromotionBannerInfo runs them in that order, because the promotion depends on the target and
 * the picture on both. Without a target there is no banner at all, but without a promotion there
 * still is one, carrying NoPromotion. The promotions on offer are looked up once and kept in
 * _bannerTargets, while the player's records are read anew for each banner.
 */
using CrossPromotion.Server;
using CrossPromotion.Static;

namespace CrossPromotion;

// Which app and which promotion a banner shows, and with which picture.
public sealed partial class Manager
{
    /// <summary>As a target: an app drawn by lot.</summary>
    public const int AnyApp = -1;

    /// <summary>
    /// ChoosePromotion walks this order and stops at the first kind that yields something, so
    /// moving an entry changes which promotion a banner shows.
    /// </summary>
    static readonly RequiredKey[] _goalsInOrder =
    [
        RequiredKey.install,
        RequiredKey.goal_stage,
        RequiredKey.play_count,
        RequiredKey.app_link,
    ];

    /// <summary>The ids of this app's promotions, as they ran when the first banner was chosen.</summary>
    ILookup<(int Target, RequiredKey Key), int>? _bannerTargets;

    public static BannerInfo? GetXPromotionBannerInfo(BannerInfo.Position position, int targetAppId = AnyApp)
    {
        if (ChooseTarget(targetAppId) is not { } target || GetXpromoApp(target) is not { } app)
            return null;
        var promotionId = Instance.ChoosePromotion(target);
        return new()
        {
            position = position,
            app_id = target,
            app_name = app.name,
            promo_id = promotionId,
            banner_img_url = Instance.ChoosePicture(position, target, promotionId),
        };
    }

    public AppFrequency? GetFrequency(int appId, int targetAppId) =>
        statics.Frequencies.FirstOrDefault(row =>
            row.app_id == appId && row.target_app_id == targetAppId && row.FitsClient
        );

    public static int GetFrequencyValue(int targetAppId) => Instance.GetFrequency(MyAppId, targetAppId)?.value ?? 0;

    /// <summary>A special offer's banner is found by the offer alone.</summary>
    public string GetBannerImageUrl(int promotionId, BannerInfo.Position position, int specialOfferId) =>
        statics
            .Banners.Where(row => row.position == position && row.sp_offer_id == specialOfferId)
            .FirstOrDefault(row => specialOfferId != 0 || row.promo_id == promotionId)
            ?.url
        ?? "";

    static int? ChooseTarget(int asked)
    {
        // Both ways of choosing below draw on these rows, so an app that is asked for by id must
        // also suit the player and have a store page.
        var candidates = Tables
            .Frequencies.Where(static row => row.app_id == MyAppId && row.FitsClient)
            .Where(static row => SuitsPlayer(row.target_app_id) && HasStorePage(row.target_app_id))
            .ToList();
        // If several rows name the app, the last one decides; a value of 0 rules it out.
        if (asked != AnyApp)
            return candidates.FindLast(row => row.target_app_id == asked) is { value: not 0 } ? asked : null;
        // Values are weights. With 3 and 2, a lot of 2 falls to -1 at the first row and picks it;
        // a lot of 3 falls to 0 there and to -2 at the second. A row of weight 0 can't turn the
        // lot negative, so it is never drawn.
        var lot = Rand.Looks.Range(0, candidates.Aggregate(0, static (sum, row) => sum + row.value));
        foreach (var candidate in candidates)
        {
            lot -= candidate.value;
            if (lot < 0)
                return candidate.target_app_id;
        }
        // Reached when there are no candidates, or when their weights are all 0.
        return null;
    }

    static bool HasStorePage(int appId) =>
        !Util.IsNullOrEmpty(IsIPhone ? GetXpromoApp(appId)?.apple_url : GetMarketUrl_AOS(appId));

    /// <summary>Of the first kind of goal that the player has not completed: the promotion under way, or else one by lot.</summary>
    int ChoosePromotion(int target)
    {
        // A pair without promotions yields an empty sequence from the lookup, so the draw below
        // needs no check for a missing key.
        _bannerTargets ??= (statics.GetXpromos(_appId) ?? [])
            .Where(static row => row.IsAvailableDate(TimeManager.GetUtcNow()))
            .ToLookup(static row => (row.dest_app_id, row.RequiredKey), static row => row.id);
        var selected = BannerInfo.NoPromotion;
        foreach (var key in _goalsInOrder)
        {
            var records = RecordsFor(target, key);
            var underWay = records.FindLast(static record => record.Status == Status.progressing);
            selected = underWay?.promo_id ?? selected;
            // A completed goal passes the search on to the next kind. With install completed and
            // stage goal 12 under way, the first round continues, and the second selects 12 and
            // stops.
            if (records.Exists(static record => record.Status == Status.complete))
                continue;
            if (underWay is not null)
                break;
            int[] ids = [.. _bannerTargets[(target, key)]];
            // A promotion drawn here may have closed since the lookup was filled, so the search
            // ends only if it is still open; otherwise the next kind gets its turn.
            selected = ids.Length > 0 ? Rand.Looks.Pick(ids) : BannerInfo.NoPromotion;
            if (GetXpromo(selected) is { } promotion && IsOpen(promotion))
                break;
        }
        return selected;
    }

    /// <summary>
    /// An expired record of a daily promotion is left out, so having completed it once doesn't keep
    /// that kind of goal from being offered again.
    /// </summary>
    List<UserPromo> RecordsFor(int target, RequiredKey key) =>
        [
            .. CurrentRecords()
                .Where(pair => pair.Promotion.src_app_id == _appId && pair.Promotion.dest_app_id == target)
                .Where(pair => pair.Promotion.RequiredKey == key)
                .Where(static pair => !pair.Promotion.IsDailyXpromo || !CheckExpried(pair.Record.expired))
                .Select(static pair => pair.Record),
        ];

    string ChoosePicture(BannerInfo.Position position, int target, int promotionId)
    {
        // The offer counts only if it belongs to the chosen promotion. Otherwise the id is 0,
        // which makes GetBannerImageUrl search by promotion instead.
        var offerId = GetValidSpecialOffer() is { } offer && offer.related_xpromo_id == promotionId ? offer.id : 0;
        var picture = IsIPhone ? "" : GetBannerImageUrl(promotionId, position, offerId);
        if (!Util.IsNullOrEmpty(picture))
            return picture;
        // The fallback picture comes from the frequency row of the target. An iPhone always lands
        // here, as its picture above is left empty; other positions, or a missing row, give an
        // empty address.
        return (position, GetFrequency(_appId, target)) switch
        {
            (BannerInfo.Position.SHOP, { } frequency) => frequency.banner_1,
            (BannerInfo.Position.POPUP_QUIT, { } frequency) => frequency.banner_2,
            _ => "",
        };
    }
}
