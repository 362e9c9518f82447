/*
 * Ties the Zem event to its animation and its stall; the base class plays the one and opens the
 * other.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSupermarketZem")]
public sealed class WorldMapBanner_SUPERMARKET_ZEM : WorldMapBannerSupermarket
{
    public override EGameEventId gameEventId => EGameEventId.SUPERMARKET_ZEM;
    public override string animationName => "zem";
    public override PopupSupermarketOffer.EOfferType offerType => PopupSupermarketOffer.EOfferType.ZEM;
}
