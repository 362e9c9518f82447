namespace Zemvora2;

/// <summary>
/// Makes the first scene, which is also the place to which the game returns when the player changes or something went badly wrong.
/// The title starts its work beneath the logos.
/// </summary>
public sealed class TitleSceneLoader : Behaviour
{
    const double TitleDelaySeconds = 0.033;

    public static void Build()
    {
        KzmDebugInitializer.Init();
        ColorLogInitializer.Init();
        AssetBundleManager.Instance.GetAssetBundle(AssetBundleManager.LocalPopupPath);
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        new SceneObject(nameof(TitleSceneLoader)).Add<TitleSceneLoader>();
    }

    protected override void OnCreate()
    {
        Run(Layout.Create<SplashLogo>(Object).Play());
        Run(Co_CreateTitle());
    }

    IEnumerator Co_CreateTitle()
    {
        yield return Wait.RealSeconds(TitleDelaySeconds);
        // The logos need no language and no texts; the title's layout takes them when it is made.
        if (TitleSceneMain.IsFirstPass)
            UserConfig.Instance.Init();
        Statics.Instance.Restore();
        if (StartOptions.Current.AwaitsServer)
            yield return Wait.For(static () => !StartOptions.Current.AwaitsServer);
        Layout.Create<TitleSceneMain>(Object);
    }
}
