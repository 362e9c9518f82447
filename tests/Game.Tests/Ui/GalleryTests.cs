namespace Zemvora2.Tests;

/// <summary>The gallery's pages, tried by pressing everything on them.</summary>
public sealed class GalleryTests : UiTest
{
    public static TheoryData<Type> Pages => [.. Gallery.Pages.Select(static page => page.Page)];

    [Theory, MemberData(nameof(Pages))]
    public void Everything_on_a_page_can_be_pressed(Type page)
    {
        GalleryScene.OpenContent();
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var view = Layout.Create(page, canvas);
        Pass(0.2);
        foreach (var button in canvas.AllInChildren<Button>().ToArray())
        {
            button.Click();
            Pass(0.7);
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
        Assert.Equal(page == typeof(GalleryPopups) ? 1 : 0, Errors.Count); // one popup there has no layout on purpose
        canvas.Destroy();
    }
}
