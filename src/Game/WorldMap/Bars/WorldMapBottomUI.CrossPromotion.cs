/*
 * Shows the cross-promotion badge while the controller is active and a special offer is enabled,
 * and hands the badge this same refresh as a callback.
 */
using CrossPromotion;

namespace Zemvora2.WorldMap;

// The way to the maker's other games.
public sealed partial class WorldMapBottomUI
{
    public void RefreshXpromoBadge()
    {
        var isShown = XPromoController.IsActivated && Manager.IsSpecialOfferEnabled;
        _xpromoBadge.Object.SetActive(isShown);
        if (isShown)
            _xpromoBadge.SetInfo(
                PopupManager.Instance.ShowXPromoPopup,
                RefreshXpromoBadge,
                Manager.GetValidSpecialOffer()
            );
    }
}
