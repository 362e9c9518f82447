namespace KZMVYQ;

/// <summary>The game's popup for public notices: a page in its web view, or a picture from the manager's cache.</summary>
public sealed partial class PopupPublicNotification : BasePopupPublicNotification
{
    const int ImageTimeOutSeconds = 15;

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
                if (picture is null || !IsVisible || notice != _data)
                    return;
                IMG_Content.Sprite = picture;
                IMG_Content.Alpha = 1;
            },
            notice.id,
            ImageTimeOutSeconds
        );
        return true;
    }

    protected override void _BeforeHide() => _webView.Hide();
}
