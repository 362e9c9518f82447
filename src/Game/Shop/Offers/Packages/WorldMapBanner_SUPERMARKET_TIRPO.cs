/*
 * Ties the Tirpo event to its animation and its stall; the base class plays the one and opens the
 * other.
 */
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSupermarketTirpo")]
public sealed class WorldMapBanner_SUPERMARKET_TIRPO : WorldMapBannerSupermarket
{
    public override EGameEventId gameEventId => EGameEventId.SUPERMARKET_TIRPO;
    public override string animationName => "tirpo";
    public override PopupSupermarketOffer.EOfferType offerType => PopupSupermarketOffer.EOfferType.TIRPO;
}
