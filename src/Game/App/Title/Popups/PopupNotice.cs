namespace Zemvora2;

/// <summary>One page of the game's notices: a picture from the web, which may lead to a page or to the store.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupNotice))]
public sealed partial class PopupNotice : KzmPopup
{
    public enum EParam
    {
        I_TOTAL_PAGES,
        I_CURRENT_PAGE,
        B_UPDATE_REQUIRED,
        S_WEB_URL,

        /// <summary>It won't come again today. If not given, the player may choose so.</summary>
        B_TODAY,
        S_LINK_URL,
    }

    string Link => _param[EParam.S_LINK_URL] as string ?? "";

    [GallerySample]
    internal static void ShowSample() =>
        PopupManager.Instance.Show<PopupNotice>(
            param: new()
            {
                [EParam.I_CURRENT_PAGE] = 1,
                [EParam.I_TOTAL_PAGES] = 2,
                [EParam.B_UPDATE_REQUIRED] = true,
                [EParam.S_WEB_URL] = KzmGameService.ApiSpec.ServerUrl + "pictures/news_running.png",
                [EParam.S_LINK_URL] = KzmGameService.ApiSpec.ServerUrl,
            }
        );

    protected override void PrevOpen()
    {
        TXT_txtPage.Text = $"{_param[EParam.I_CURRENT_PAGE]}/{_param[EParam.I_TOTAL_PAGES]}";
        BTN_btnUpdate.SetActive(_param.CheckAsBoolean(EParam.B_UPDATE_REQUIRED));
        BTN_url.SetActive(Link.Length > 0);
        OBJ_today.SetActive(!_param.CheckAsBoolean(EParam.B_TODAY));
        OBJ_foot.SetActive(OBJ_today.ActiveSelf || _param[EParam.I_TOTAL_PAGES] is not 1);
        _webImage.FinishedCallback += FitToPicture;
        _webImage.SetImage(_param[EParam.S_WEB_URL] as string);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        _param[EParam.B_TODAY] = toggle.IsOn;
        if (toggle.IsOn)
            Close(isAnimationEnabled: false);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close(isAnimationEnabled: false);
        else
            Browser.Open(button == BTN_btnUpdate ? KZMCommon.marketUrl : Link);
    }

    /// <summary>Until the picture is here, and when it doesn't come, a line of text stands in its place.</summary>
    void FitToPicture(bool isLoaded)
    {
        if (!isLoaded || isClosed || _webImage.Get<Image>()!.Sprite is not { } picture)
            return;
        TXT_txtComment.SetActive(false);
        TXT_headline.Text = Headline;
        RT_contentTr.Height = RT_contentTr.Width * picture.Size.Y / picture.Size.X;
    }

    /// <summary>The headline of news_running.png is the text NEWS_RUNNING. A picture without such a text says all by itself.</summary>
    string Headline
    {
        get
        {
            var key = Path.GetFileNameWithoutExtension(_param[EParam.S_WEB_URL] as string ?? "").ToUpperInvariant();
            var hasText = Statics.Instance.locale.GetContainText(key)?.Contains(key) == true;
            return hasText ? key.Locale() : "";
        }
    }
}
