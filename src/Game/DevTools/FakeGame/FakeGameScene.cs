namespace Zemvora2.FakeGame;

/// <summary>Stands in for the in-game scene: stages are cleared and lost here without being played.</summary>
public static class FakeGameScene
{
    public static void Build()
    {
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(
            new Camera { Background = Color.Parse("#2A2158") }
        );
        Layout.Create<FakeGameSceneMain>();
    }
}
