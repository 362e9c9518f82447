namespace Zemvora2;

/// <summary>A web page within the game. It can also offer, once a day, to send the player's contest data.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupWebView))]
public sealed partial class PopupWebView : KzmPopup
{
    /// <summary>What the page gives up for the send button.</summary>
    const float SendButtonRoom = 60;

    bool _checkEventSend;
    string _url = "";
    string _javaScriptCode = "";
    string _javaScriptFunc = "";

    static string SentTodayKey => "CONTEST_DATA_" + TimeManager.GetYYYYMMDDNow();

    /// <summary>The script is added to each page of that site, and then the call is run.</summary>
    public void SetInfo(bool checkEventSend, string url, string javaScriptCode = "", string javaScriptFunc = "")
    {
        _checkEventSend = checkEventSend;
        _url = url;
        _javaScriptCode = javaScriptCode;
        _javaScriptFunc = javaScriptFunc;
    }

    protected override void PrevOpen()
    {
        OBJ_abInfo.SetActive(false);
        if (_checkEventSend)
            CheckAndShowEventSendBtn();
    }

    void CheckAndShowEventSendBtn()
    {
        if (PlayerPrefsHelper.GetInt(SentTodayKey) == 1)
            return;
        OBJ_abInfo.SetActive(true);
        _webView.Object.Rect!.Height -= SendButtonRoom;
    }

    protected override void PostOpen()
    {
        if (!NetworkHelper.IsOnline)
        {
            CloseAfterAlert("E_NETWORK_ERROR");
            return;
        }
        LogFrame();
        _webView.PageFinished += OnPageFinished;
        _webView.PageErrorReceived += OnPageErrorReceived;
        _webView.ShouldClose += OnShouldClose;
        _webView.Load(_url);
        _webView.Show();
    }

    /// <summary>From the upper left corner of the screen.</summary>
    void LogFrame()
    {
        var area = _webView.Object.Rect!;
        var corner = Object.ToLocal(_webView.Object.ToWorld(new(area.Min.X, area.Max.Y))) + Camera.Frame / 2;
        Log.Info(
            $"x: {(int)corner.X},  y: {(int)(Camera.Frame.Y - corner.Y)},  width: {(int)area.Width},  height: {(int)area.Height}"
        );
    }

    /// <summary>The script tells who the player is, so no other site gets it.</summary>
    void OnPageFinished(int statusCode, Uri address)
    {
        if (!Web.IsSameSite(_url, address))
            return;
        if (_javaScriptCode.Length > 0)
            _webView.AddJavaScript(_javaScriptCode);
        if (_javaScriptFunc.Length > 0)
            _webView.EvaluateJavaScript(_javaScriptFunc);
    }

    void OnPageErrorReceived(int errorCode, string message) => CloseAfterAlert(message);

    void OnShouldClose() => Close();

    void CloseAfterAlert(string text) =>
        SimplePopup.Alert<SystemPopupManager>("TITLE_ALERT", text, inCenterButtonClick: () => Close());

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else if (button == BTN_btnSend)
            SendContestData();
    }

    void SendContestData()
    {
        DataLoggingManager.Instance.CallLogsAction();
        PlayerPrefsHelper.SetInt(SentTodayKey, 1);
        OBJ_abInfo.SetActive(false);
    }

    protected override void PrevClose() => _webView.Hide();

    [GallerySample]
    internal static void ShowSample() => GamePages.ShowServicePolicy();
}
