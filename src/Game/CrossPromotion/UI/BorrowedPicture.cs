namespace CrossPromotion.UI;

/// <summary>The one picture that an image has from the loader, or waits for.</summary>
sealed class BorrowedPicture
{
    string? _url;
    bool _hasArrived;

    /// <summary>The image is hidden until the picture comes, and for good when it doesn't.</summary>
    public void Ask(string? url, Image target, Action? onShown = null)
    {
        GiveBack();
        target.IsEnabled = false;
        if (Util.IsNullOrEmpty(url))
            return;
        _url = url;
        UrlImageLoader.it.GetImage(url, Take, returnDefaultTex: false);

        void Take(string arrived, PixelTexture? texture)
        {
            var isWanted = target.IsAlive && arrived == _url && !_hasArrived;
            if (!isWanted || texture is null)
            {
                UrlImageLoader.it.ReturnToPool(arrived);
                return;
            }
            _hasArrived = true;
            target.Sprite = texture.ToSprite();
            target.IsEnabled = true;
            onShown?.Invoke();
        }
    }

    public void GiveBack()
    {
        if (_hasArrived)
            UrlImageLoader.Existing?.ReturnToPool(_url);
        (_url, _hasArrived) = (null, false);
    }
}
