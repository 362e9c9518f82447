namespace Zemvora2.WorldMap;

/// <summary>The map as a scene of its own.</summary>
public static class WorldMapScene
{
    public static void Build()
    {
        KzmDebugInitializer.Init();
        ColorLogInitializer.Init();
        Camera.Main = new SceneObject("Camera") { Position2 = Camera.Frame / 2 }.Add(new Camera());
        Layout.Create<WorldMapSceneMain>();
    }
}
