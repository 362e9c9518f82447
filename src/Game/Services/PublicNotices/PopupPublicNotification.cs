namespace KZMVYQ;

/// <summary>The game's popup for public notices: a page in its web view, or a picture from the manager's cache.</summary>
public sealed partial class PopupPublicNotification : BasePopupPublicNotification
{
    const int ImageTimeOutSeconds = 15;
    const float MaxImageHeight = 620;

    protected override void InitWebView()
    {
        _webView.PageFinished += static (status, _) =>
            Log.Info($"[PopupPublicNotification.SetViewWith_WebView] statusCode: {status}");
        _webView.PageErrorReceived += (code, message) =>
        {
            Log.Warning($"[PopupPublicNotification.SetViewWith_WebView]\n{code}\n{message}");
            Hide(immediately: true);
        };
        _webView.ShouldClose += () => Hide(immediately: false);
        _initedWebView = true;
    }

    protected override bool SetViewWith_WebView()
    {
        _webView.Show();
        _webView.Load(_data.viewUrl);
        return true;
    }

    protected override bool SetViewWith_Image()
    {
        var notice = _data;
        PublicNotificationManager.instance.GetImage(
            picture =>
            {
                // It may come when the player has gone on.
                if (picture is not null && IsVisible && notice == _data)
                    ShowPicture(picture);
            },
            notice.id,
            ImageTimeOutSeconds
        );
        return true;
    }

    /// <summary>The window takes the picture's shape, as far as the frame has room.</summary>
    void ShowPicture(Sprite picture)
    {
        var place = IMG_Content.Object.Rect!;
        place.Height = Math.Min(MaxImageHeight, place.Width * picture.Size.Y / picture.Size.X);
        IMG_Content.Sprite = picture;
        IMG_Content.Alpha = 1;
    }

    protected override void _BeforeHide() => _webView.Hide();
}
