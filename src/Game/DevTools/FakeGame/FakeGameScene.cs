namespace Zemvora2.FakeGame;

/// <summary>Stands in for the in-game scene: stages are cleared and lost here without being played.</summary>
public sealed class FakeGameScene : Behaviour
{
    public static void Build()
    {
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(
            new Camera { Background = Color.Parse("#2A2158") }
        );
        if (Sns.Instance is null)
            new SceneObject(nameof(FakeGameScene)).Add<FakeGameScene>();
        else
            Layout.Create<FakeGameSceneMain>();
    }

    protected override void OnCreate() => Run(Co_OpenAsGuest());

    /// <summary>The command line has opened the scene, so nobody is logged in yet.</summary>
    static IEnumerator Co_OpenAsGuest()
    {
        yield return GuestStart.Co_Start();
        Layout.Create<FakeGameSceneMain>();
    }
}
