/*
 * Shows an item's count and picture, preferring a sprite made for the bundle: type 3 tries a name
 * beginning "premium_3_", then "item_3_".
 */
namespace Zemvora2;

/// <summary>An item of the shop's bundle.</summary>
public sealed partial class CashShopPremiumBannerItemIcon : KzmUI
{
    public void SetInfo(ItemIdsData item)
    {
        var name = $"{item.item_type}_{item.item_subId}";
        IMG_Icon.Sprite = Assets.FindSprite("premium_" + name) ?? Assets.FindSprite("item_" + name);
        TXT_Count.Text = $"x{item.item_count:N0}";
    }
}
