/*
 * Opens one promotions popup that shares the stack's view camera and sorting layer but never
 * enters its list, so popup counts, topPopup and IsQuiet ignore it. ShowXPromoPopup creates it
 * only when none is held, then fills it and sets OnClose, through which the popup gets itself
 * destroyed and the field cleared.
 */
using CrossPromotion.UI;

namespace Zemvora2;

// The list of promotions lies above the stack without belonging to it.
public sealed partial class PopupManager
{
    PopupCrossPromotion? _popupCrossPromotion;

    public bool IsShowingXPromoPopup() => _popupCrossPromotion is not null;

    /// <summary>One that is shown already is filled anew.</summary>
    public void ShowXPromoPopup()
    {
        if (_popupCrossPromotion is null && !CreateXPromoPopup())
            return;
        _popupCrossPromotion!.SetInfo();
        _popupCrossPromotion.OnClose = CloseXPromoPopup;
    }

    public void CloseXPromoPopup()
    {
        _popupCrossPromotion?.Object.Destroy();
        _popupCrossPromotion = null;
    }

    bool CreateXPromoPopup()
    {
        if (!Layout.Exists(typeof(PopupCrossPromotion)))
        {
            Log.Error("[PopupManager.ShowXPromoPopup] Failed to create xpromo-popup");
            return false;
        }
        _popupCrossPromotion = Layout.Create<PopupCrossPromotion>(Object);
        if (_popupCrossPromotion.Get<Canvas>() is not { } canvas)
        {
            Log.Error("[PopupManager.ShowXPromoPopup] Not found xpromo-canvas");
            return false;
        }
        CreateViewCamera();
        canvas.Camera = viewCamera;
        canvas.SortingLayer = SortingLayer;
        // The sum of all depths plus one: three stacked popups of depth 10 have orders 0, 10 and
        // 20, and this gets 31.
        canvas.SortingOrder = GetMaxSortingOrder() + 1;
        return true;
    }
}
