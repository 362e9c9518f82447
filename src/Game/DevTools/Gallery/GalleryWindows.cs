namespace Zemvora2;

/// <summary>Every popup there is, as its layout has it before anything fills it.</summary>
public sealed partial class GalleryWindows : KzmUI
{
    static readonly Dictionary<string, Type> _popups = typeof(GalleryWindows)
        .Assembly.GetTypes()
        .Where(static type =>
            type is { IsAbstract: false } && type.IsSubclassOf(typeof(KzmPopup)) && Layout.Exists(type)
        )
        .ToDictionary(static type => type.Name);

    protected override void OnCreate()
    {
        OBJ_window.Add(new CanvasGroup { IsInteractable = false });
        string[] names = [.. _popups.Keys.Order()];
        _names.Chosen += Show;
        _names.Show(names);
        Show(names[0]);
    }

    void Show(string name)
    {
        foreach (var old in OBJ_window.Children.ToArray())
            old.Destroy();
        Layout.Create(_popups[name], OBJ_window);
        TXT_name.Text = name;
    }
}
