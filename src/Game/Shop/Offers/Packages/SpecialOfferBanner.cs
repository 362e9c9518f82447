using Zemvora2.Common;

namespace Zemvora2.WorldMapBanner;

/// <summary>The banner of a special offer, with the most notable booster of its package as its icon.</summary>
public abstract class SpecialOfferBanner : OfferBanner
{
    SimpleDragonBones? _currentIcon;

    /// <summary>The most notable first.</summary>
    protected abstract (EItemSubType Item, SimpleDragonBones View)[] Icons { get; }

    /// <summary>The id of the package that is advertised; 0 when the tables lack it.</summary>
    protected abstract int PackageId { get; }

    public override WorldMapBanner ChangeBanner(GameEventScheduler.EState state)
    {
        if (state is not (GameEventScheduler.EState.NONE or GameEventScheduler.EState.AT_END))
            UpdateArmarture();
        base.ChangeBanner(state);
        _currentIcon?.PlayAnimation("play", forced: true);
        return this;
    }

    public void UpdateArmarture()
    {
        _currentIcon = null;
        if (!IsOn || !Statics.Instance.item_package.TryGetValue(PackageId, out var package))
            return;
        if (package.Items.Any(item => item.item_type == (int)EItemType.ITEM))
            _currentIcon = Icons
                .FirstOrDefault(icon => package.Items.Any(item => item.item_subId == (int)icon.Item))
                .View;
        foreach (var icon in Icons)
            icon.View.SetActive(icon.View == _currentIcon);
    }

    protected static int PackageOfProduct(int? standardId) =>
        standardId is { } id ? Statics.Instance.payment.GetByStandardId(id)?.item_package_id ?? 0 : 0;
}
