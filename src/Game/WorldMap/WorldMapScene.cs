namespace Zemvora2.WorldMap;

/// <summary>The scene from which every stage starts and to which every stage returns.</summary>
public static class WorldMapScene
{
    public static void Build()
    {
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        Layout.Create<WorldMapSceneMain>();
    }
}
