/*
 * Builds each gallery page on a canvas of its own, clicks its buttons, closes the popups that this
 * opens and flips its toggles. At the end no loading overlay may be left.
 */
namespace Zemvora2.Tests;

/// <summary>The gallery's pages, tried by pressing everything on them.</summary>
public sealed class GalleryTests : GameTest
{
    public static TheoryData<Type> Pages =>
        [.. Gallery.Pages.Select(static page => page.Page).Except([typeof(GalleryTools)])];

    [Theory, MemberData(nameof(Pages))]
    public void Everything_on_a_page_can_be_pressed(Type page)
    {
        if (page == typeof(GalleryPopups))
            LoggedErrors.Expect("There is no layout for PopupWithoutLayout");
        GalleryScene.OpenContent();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var view = Layout.Create(page, canvas);
        Pass(0.2);
        // The array is a copy, as a click may add or remove children during the loop.
        foreach (var button in canvas.AllInChildren<Button>().ToArray())
        {
            button.Click();
            Pass(0.7);
            // System popups are closed before the game's, and the loop goes on because closing one
            // can uncover or open another.
            while ((SystemPopupManager.Instance.topPopup ?? Popups.topPopup) is { } popup)
            {
                Assert.True(popup.OnCloseBackButton(), $"{popup.Name} does not close");
                Pass(0.5);
            }
        }
        foreach (var toggle in canvas.AllInChildren<Toggle>().ToArray())
            toggle.IsOn = !toggle.IsOn;
        Pass(2);
        Assert.False(SimpleLoading.IsActive());
        canvas.Destroy();
    }
}
