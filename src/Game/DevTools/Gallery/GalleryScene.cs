namespace Zemvora2;

/// <summary>Pages on which every control, style, popup, figure and sound can be tried.</summary>
public static class GalleryScene
{
    public const string Name = "Gallery";

    /// <summary>The gallery, and each page of it under its own name.</summary>
    public static void Register()
    {
        SceneManager.Register(Name, () => Build(0));
        foreach (var (number, (_, page)) in Gallery.Pages.Index())
            SceneManager.Register(page.Name, () => Build(number));
    }

    public static bool Shows(string scene) => scene == Name || Gallery.Pages.Any(page => page.Page.Name == scene);

    static void Build(int page)
    {
        Prepare();
        Layout.Create<Gallery>().Show(page);
    }

    /// <summary>What a scene needs that is opened without the title: content, a camera and the back key.</summary>
    public static void Prepare()
    {
        OpenContent();
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        AndroidBackKeyManager.Instance.Init();
    }

    /// <summary>All that was built, as if it had been downloaded.</summary>
    public static void OpenContent()
    {
        AssetBundleManager.Instance.GetAssetBundle(AssetBundleManager.LocalPopupPath);
        foreach (var key in new[] { "ingame", "popup", "icon", "tutorial" })
            if (BuiltContent.Download(key) is { } archive)
                AssetBundleManager.Instance.GetAssetBundle(archive);
        Statics.Instance.locale.LoadFromLocal(address: null);
        FrameworkSetup.InitStorageKey();
        FrameworkSetup.InitImageLoader();
        FrameworkSetup.InitSounds();
        if (BuiltContent.Download("sound") is { } sounds)
            SoundManager.Instance.LoadTable(sounds, "SoundData");
    }
}
