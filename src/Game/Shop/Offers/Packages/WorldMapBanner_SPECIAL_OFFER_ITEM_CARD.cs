/*
 * Advertises the item card on the world map. The card names a product, PackageOfProduct finds that
 * product's package, and the base class picks the icon from it; a press opens the offer's popup.
 */
using Zemvora2.Common;
using Zemvora2.WorldMapBanner;

namespace Zemvora2;

[WorldMapBanner("WorldMapBannerSpecialOfferItemCard")]
public sealed partial class WorldMapBanner_SPECIAL_OFFER_ITEM_CARD : SpecialOfferBanner
{
    public override EGameEventId gameEventId => EGameEventId.SPECIAL_OFFER_ITEM_CARD;

    protected override string Source => "popup/itemcard_sp";
    protected override bool LeavesByItself => true;
    protected override int PackageId =>
        PackageOfProduct((Machine as GameEventMachine_SPECIAL_OFFER_ITEM_CARD)?.Card?.payment_standard_id);
    /// <summary>
    /// Order matters: a package with both a lightning and a firecracker shows the lightning.
    /// </summary>
    protected override (EItemSubType Item, SimpleDragonBones View)[] Icons =>
        [
            (EItemSubType.ACTIVE_CLICK_BLIV, SDB_clickbliv),
            (EItemSubType.LIGHTNING_BLIV, SDB_lightning),
            (EItemSubType.FIRECRACKER_BLIV, SDB_firework),
        ];

    protected override void ShowOffer() => PopupManager.Instance.Show<PopupSpecialOfferItemCard>();
}
