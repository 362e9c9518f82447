namespace Zemvora2;

/// <summary>Pages on which every control, style, popup, figure and sound can be tried.</summary>
public static class GalleryScene
{
    public const string Name = "Gallery";

    public static void Register() => SceneManager.Register(Name, Build);

    static void Build()
    {
        Assets.Open(BuiltContent.Shipped("core"));
        foreach (var key in new[] { "ingame", "popup", "icon", "tutorial" })
            if (BuiltContent.Download(key) is { } archive) Assets.Open(archive);
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera { Background = Color.Parse("#BFE9F2") });
        if (Environment.GetEnvironmentVariable("PAGE") == "clear") PopupManager.Instance.Show<MockStageClear>();
        else PopupManager.Instance.Show<MockStageReady>();
    }
}
