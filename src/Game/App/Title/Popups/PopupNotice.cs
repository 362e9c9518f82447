namespace Zemvora2;

/// <summary>A notice: a picture from the web, a page to read, or both.</summary>
[Popup(PopupAttribute.LocalRoot + nameof(PopupNotice))]
public sealed partial class PopupNotice : KzmPopup
{
    /// <summary>What it shows. Without a link there is nothing to read, without a picture only that.</summary>
    public sealed record Content(string Picture, string Link, bool IsUpdateRequired = false);

    Content _content = null!;

    /// <summary>The player doesn't want to see it again today.</summary>
    public bool IsHiddenToday { get; private set; }

    public void SetInfo(Content content, int page, int pages)
    {
        _content = content;
        TXT_txtPage.Text = $"{page}/{pages}";
        _webImage.SetActive(content.Picture.Length > 0);
        _webImage.SetImage(content.Picture);
        TXT_txtComment.SetActive(content.Picture.Length == 0);
        BTN_btnUpdate.SetActive(content.IsUpdateRequired);
        BTN_url.SetActive(content.Link.Length > 0);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        IsHiddenToday = toggle.IsOn;
        Close();
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_btnClose)
            Close();
        else
            Device.OpenAddress(button == BTN_btnUpdate ? KZMCommon.marketUrl : _content.Link);
    }
}
