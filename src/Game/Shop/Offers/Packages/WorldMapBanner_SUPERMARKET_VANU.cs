/*
 * Ties the Vanu event to its animation and its stall; the base class plays the one and opens the
 * other.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSupermarketVanu")]
public sealed class WorldMapBanner_SUPERMARKET_VANU : WorldMapBannerSupermarket
{
    public override EGameEventId gameEventId => EGameEventId.SUPERMARKET_VANU;
    public override string animationName => "vanu";
    public override PopupSupermarketOffer.EOfferType offerType => PopupSupermarketOffer.EOfferType.VANU;
}
