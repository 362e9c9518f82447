using Zemvora2.DevTools;

namespace Zemvora2;

/// <summary>The developers' tools, each a scene of its own. A service build has none of them.</summary>
public static class DevToolScenes
{
    public sealed record Tool(string Scene, string Title, Action Build);

    public static IReadOnlyList<Tool> All => KzmBuildSettings.IsService ? [] : _tools;

    static readonly Tool[] _tools =
    [
        new(PopupGallery.Scene, "Every popup, filled", PopupGallery.Open),
        new("TestBench", "Platform services", Showing<Main>),
        new("AdTest", "Adverts, in the API console", Test.Build),
        new("PopupTest", "Popups without the title", Showing<PopupTestBtn>),
        new("AnimationSample", "Animations by key", Showing<SkeletalAnimationSample>),
        new("ZemthingTest", "Animations by name", Showing<ZemthingTestSceneMain>),
        new("KeywordReplacer", "Replace in layouts", Showing<TemplateKeywordReplacer>),
    ];

    public static void Register()
    {
        foreach (var tool in All)
            SceneManager.Register(
                tool.Scene,
                () =>
                {
                    GalleryScene.Prepare();
                    tool.Build();
                }
            );
    }

    /// <summary>These make purchases and meet events out of their time, so they don't get the player's own data.</summary>
    public static bool IsSandboxed(string scene) => GalleryScene.Shows(scene) || All.Any(tool => tool.Scene == scene);

    /// <summary>Through the scene's camera, so that popups lie above it.</summary>
    static void Showing<TView>()
        where TView : Behaviour => Layout.Create<TView>().Get<Canvas>()!.Camera = Camera.Main;
}
