/*
 * Advertises the afford package on the world map. The package id comes from the coupon of the
 * event's machine, and the base class uses it to choose the icon; a press opens the offer's popup.
 */
using Zemvora2.Common;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSpecialOfferAffordPackage")]
public sealed partial class WorldMapBanner_SPECIAL_OFFER_AFFORD_PACKAGE : SpecialOfferBanner
{
    public override EGameEventId gameEventId => EGameEventId.SPECIAL_OFFER_AFFORD_PACKAGE;

    protected override string Source => "/banner/affordpackage_sp";
    protected override bool LeavesByItself => true;
    /// <summary>
    /// 0 when the machine is of another type or has no coupon.
    /// </summary>
    protected override int PackageId =>
        (Machine as GameEventMachine_SPECIAL_OFFER_AFFORD_PACKAGE)?.Coupon?.item_package_id ?? 0;
    protected override (EItemSubType Item, SimpleDragonBones View)[] Icons =>
        [(EItemSubType.ACTIVE_CIRCLE_BLIV, SDB_circle), (EItemSubType.CALLING_STRAIGHT_BLIV, SDB_callingStraight)];

    protected override void ShowOffer() => PopupManager.Instance.Show<PopupSpecialOfferAffordPackage>();
}
