using ServerStatics;

namespace Zemvora2;

/// <summary>A notice: a picture from the web, perhaps with a page to read more.</summary>
public sealed partial class PopupNotice : KzmPopup
{
    Notice _notice = null!;

    /// <summary>The player doesn't want to see it again today.</summary>
    public bool IsHiddenToday { get; private set; }

    public void SetInfo(Notice notice, int page, int pages)
    {
        _notice = notice;
        TXT_txtPage.Text = $"{page}/{pages}";
        BTN_btnUpdate.SetActive(notice.IsUpdateRequired);
        BTN_url.SetActive(notice.link_url.Length > 0);
        _webImage.SetImage(notice.web_img_url);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        IsHiddenToday = toggle.IsOn;
        Close();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose) Close();
        else Device.OpenAddress(button == BTN_btnUpdate ? KZMCommon.marketUrl : _notice.link_url);
    }
}
