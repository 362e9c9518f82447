/*
 * Shows one page at a time under a title and a place such as 3 / 10. Buttons and arrow keys all
 * lead to Show, which replaces the page and keeps its number.
 */
namespace Zemvora2;

/// <summary>Leads through the pages; the arrow keys do so too.</summary>
public sealed partial class Gallery : KzmUI
{
    /// <summary>
    /// A service build lacks the tools page, so there the same number means a different page.
    /// </summary>
    public static (string Title, Type Page)[] Pages =>
        KzmBuildSettings.IsService ? _looks : [("Tools", typeof(GalleryTools)), .. _looks];

    static readonly (string Title, Type Page)[] _looks =
    [
        ("Buttons and switches", typeof(GalleryControls)),
        ("Texts and plates", typeof(GalleryLooks)),
        ("Popups", typeof(GalleryPopups)),
        ("All windows", typeof(GalleryWindows)),
        ("Lists", typeof(GalleryLists)),
        ("Figures", typeof(GalleryFigures)),
        ("Sounds", typeof(GallerySounds)),
        ("Pictures", typeof(GalleryPictures)),
        ("Web pictures", typeof(GalleryWebPictures)),
    ];

    int _number;

    protected override void OnCreate() => Get<Canvas>()!.Camera = Camera.Main;

    public void Show(int number)
    {
        // Wraps at both ends: with 10 pages, -1 becomes 9 and 10 becomes 0.
        _number = (number + Pages.Length) % Pages.Length;
        // Goes over a copy, since destroying a child may change the list.
        foreach (var old in OBJ_page.Children.ToArray())
            old.Destroy();
        var (title, page) = Pages[_number];
        TXT_title.Text = title;
        TXT_place.Text = $"{_number + 1} / {Pages.Length}";
        Layout.Create(page, OBJ_page);
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_next)
            Show(_number + 1);
        else if (button == BTN_back)
            Show(_number - 1);
        else
        {
            // Any other button switches the look. A new gallery is built under it, on the same
            // page, and this one goes.
            Layout.Look = Layout.Look == "" ? "space" : "";
            Layout.Create<Gallery>().Show(_number);
            Object.Destroy();
        }
    }

    protected override void OnFrame()
    {
        // Arrow keys belong to a focused field, and an open popup keeps its page beneath it.
        if (InputField.Focused is not null || PopupManager.Instance.IsShowing())
            return;
        if (Keyboard.WentDown(Key.Right))
            Show(_number + 1);
        if (Keyboard.WentDown(Key.Left))
            Show(_number - 1);
    }
}
