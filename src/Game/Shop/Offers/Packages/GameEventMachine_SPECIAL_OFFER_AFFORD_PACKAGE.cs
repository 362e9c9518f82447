using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A small package with coupons, which come by mail.</summary>
[GameEventKind(EGameEventId.SPECIAL_OFFER_AFFORD_PACKAGE, Banner = typeof(WorldMapBanner_SPECIAL_OFFER_AFFORD_PACKAGE))]
public sealed class GameEventMachine_SPECIAL_OFFER_AFFORD_PACKAGE : SeasonOfferMachine
{
    public Coupon? Coupon => Statics.Instance.coupon.GetValueOrDefault(OfferId);
}
