/*
 * Gives the stall banners their common behaviour: a subclass names its animation and its stall,
 * and a press opens PopupSupermarketOffer with the settings and season of the event's row.
 */
namespace Zemvora2.WorldMapBanner;

/// <summary>The banner of a toy's stall.</summary>
public abstract partial class WorldMapBannerSupermarket : OfferBanner
{
    public abstract string animationName { get; }
    public abstract PopupSupermarketOffer.EOfferType offerType { get; }

    /// <summary>
    /// The animation name is part of this path too, so renaming one changes both.
    /// </summary>
    protected override string Source => $"/banner/supermarket_{animationName}_sp";

    public override WorldMapBanner ChangeBanner(GameEventScheduler.EState state)
    {
        SDB_Icon.PlayAnimation(animationName, forced: true);
        return base.ChangeBanner(state);
    }

    protected override void ShowOffer()
    {
        var row = gameEvent!;
        PopupManager.Instance.Show<PopupSupermarketOffer>(popup =>
            popup.SetInfo(offerType, row.ETCJson, gameEventId, row.season)
        );
    }
}
