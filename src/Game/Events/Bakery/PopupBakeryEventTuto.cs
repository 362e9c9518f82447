/*
 * Switches one popup between two pages. The tab and arrow buttons end in ShowPage, which sets
 * frame, texts, tab alphas and arrows together from the page number. The static _isFirst outlives
 * the popup, so PrevOpen hides the close button just once until App.Resetting sets it again.
 */
namespace Zemvora2;

/// <summary>Two pages on materials and on baking. The first time in a run of the program only the second has a close button.</summary>
public sealed partial class PopupBakeryEventTuto : KzmPopup
{
    const int MaterialPage = 0,
        CookPage = 1;
    const float OtherTabAlpha = 0.55f;

    static bool _isFirst = true;

    static PopupBakeryEventTuto() => App.Resetting += static () => _isFirst = true;

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_Close)
            Exit();
        else if (button == BTN_Material || button == BTN_btnPrev)
            ShowPage(MaterialPage);
        else if (button == BTN_Cook || button == BTN_btnNext)
            ShowPage(CookPage);
    }

    protected override void PrevOpen()
    {
        // Must read _isFirst before the next line clears it.
        BTN_Close.SetActive(!_isFirst);
        _isFirst = false;
        ShowPage(MaterialPage);
    }

    void ShowPage(int page)
    {
        var isLast = page == CookPage;
        ABC_abcTuto.GotoAndStop(page);
        TXT_Page.Text = (isLast ? "BAKERY_TUTO_COOK_DESC" : "BAKERY_TUTO_MATERIAL_DESC").Locale();
        TXT_PageNumber.Text = $"{page + 1} / {CookPage + 1}";
        CG_MaterialTab.Alpha = isLast ? OtherTabAlpha : 1;
        CG_CookTab.Alpha = isLast ? 1 : OtherTabAlpha;
        BTN_btnPrev.SetActive(isLast);
        BTN_btnNext.SetActive(!isLast);
        // ShowPage switches the button on but not off, so going back to the first page keeps it.
        if (isLast)
            BTN_Close.SetActive(true);
    }
}
