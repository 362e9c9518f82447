namespace Zemvora2;

/// <summary>Every popup there is, as its layout has it before anything fills it.</summary>
public sealed partial class GalleryWindows : KzmUI
{
    protected override void OnCreate()
    {
        OBJ_window.Add(new CanvasGroup { IsInteractable = false });
        string[] names = [.. PopupGallery.Popups.Keys.Order()];
        _names.Chosen += Show;
        _names.Show(names);
        Show(names[0]);
    }

    void Show(string name)
    {
        foreach (var old in OBJ_window.Children.ToArray())
            old.Destroy();
        Layout.Create(PopupGallery.Popups[name], OBJ_window);
        TXT_name.Text = name;
    }
}
