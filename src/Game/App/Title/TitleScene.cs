namespace Zemvora2;

/// <summary>The first scene, and the place to which the game returns when the player changes or something went badly wrong.</summary>
public static class TitleScene
{
    public static void Build()
    {
        KzmDebugInitializer.Init();
        ColorLogInitializer.Init();
        AssetBundleManager.Instance.GetAssetBundle(AssetBundleManager.LocalPopupPath);
        UserConfig.Instance.Init();
        Statics.Instance.Restore();
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        WaterMark.Show();
        Layout.Create<SplashLogo>().Play(() => Layout.Create<TitleSceneMain>());
    }
}
