/*
 * Advertises the special package on the world map. The event's row names a product,
 * PackageOfProduct finds its package, and the base class picks the icon from it; a press opens the
 * offer's popup.
 */
using Zemvora2.Common;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSpecialOfferPackage")]
public sealed partial class WorldMapBanner_SPECIAL_OFFER_PACKAGE : SpecialOfferBanner
{
    public override EGameEventId gameEventId => EGameEventId.SPECIAL_OFFER_PACKAGE;

    protected override string Source => "/banner/package_sp";
    protected override int PackageId =>
        PackageOfProduct((Machine as GameEventMachine_SPECIAL_OFFER_PACKAGE)?.Package?.payment_standard_id);
    /// <summary>
    /// Order matters: the first entry whose item is in the package gives the icon.
    /// </summary>
    protected override (EItemSubType Item, SimpleDragonBones View)[] Icons =>
        [
            (EItemSubType.ACTIVE_CIRCLE_BLIV, SDB_circle),
            (EItemSubType.ACTIVE_CLICK_BLIV, SDB_clickbliv),
            (EItemSubType.LIGHTNING_BLIV, SDB_lightning),
            (EItemSubType.FIRECRACKER_BLIV, SDB_firework),
        ];

    protected override void ShowOffer() => PopupManager.Instance.Show<PopupSpecialOfferPackage>();
}
