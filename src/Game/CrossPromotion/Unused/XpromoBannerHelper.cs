/*
 * Ties a shop's image and button to one banner drawn from Manager. Init hooks up the controls and
 * calls Reset, which picks a banner and starts loading its picture; the outcome of the loading
 * shows or hides both controls together. A click hands the current banner to XPromoController.
 */
using CrossPromotion;
using CrossPromotion.Server;

namespace Zemvora2.Popup.Helper;

/// <summary>Makes a shop's banner of an image and a button: it shows one of the maker's other games, and leads there.</summary>
public sealed class XpromoBannerHelper
{
    UrlImageUI? _urlImage;
    Button? _button;
    BannerInfo? _info;

    public void Init(UrlImageUI urlImage, Button button)
    {
        // Init may be called again; without this the previous image would keep reporting to this
        // helper.
        Release();
        _urlImage = urlImage;
        _button = button;
        urlImage.FinishedCallback += OnFinishSetImage;
        button.RemoveAllListeners();
        button.Clicked += OnClick;
        Reset();
    }

    /// <summary>Draws another banner.</summary>
    public void Reset()
    {
        // Null both when promotions are switched off and when there is no banner for the shop.
        _info = XPromoController.IsActivated ? Manager.GetXPromotionBannerInfo(BannerInfo.Position.SHOP) : null;
        if (_info is null)
        {
            HideBanner();
            return;
        }
        // The button isn't touched here; OnFinishSetImage switches it along with the image.
        _urlImage?.Object.SetActive(true);
        _urlImage?.SetImage(_info.banner_img_url);
    }

    public void OnFinishSetImage(bool isSuccess) => SetShown(isSuccess);

    public void ShowBanner() => SetShown(true);

    public void HideBanner() => SetShown(false);

    public void Release()
    {
        _urlImage?.FinishedCallback -= OnFinishSetImage;
        (_urlImage, _button, _info) = (null, null, null);
    }

    void SetShown(bool isShown)
    {
        _urlImage?.Object.SetActive(isShown);
        _button?.Object.SetActive(isShown);
    }

    void OnClick()
    {
        if (_info is not null)
            AppControllers
                .Instance.Get<XPromoController>()
                ?.RequestXPromoBanner(_info, RequestType.None, CrossPromotion.Server.Path.Banner_Shop);
    }
}
