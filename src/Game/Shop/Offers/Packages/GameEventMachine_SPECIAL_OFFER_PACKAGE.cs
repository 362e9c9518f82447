/*
 * Looks up the table row of the package on offer by OfferId, null when missing, for
 * PopupSpecialOfferPackage to sell.
 */
using ServerStatics;
using Zemvora2;

namespace KZMGameEventMachine;

/// <summary>A package of rubies and boosters.</summary>
[GameEventKind(EGameEventId.SPECIAL_OFFER_PACKAGE, Banner = typeof(WorldMapBanner_SPECIAL_OFFER_PACKAGE))]
public sealed class GameEventMachine_SPECIAL_OFFER_PACKAGE : SeasonOfferMachine
{
    public SpecialOfferPackage? Package => Statics.Instance.special_offer_package.GetValueOrDefault(OfferId);
}
