using Zemvora2.WorldMap;

namespace Zemvora2;

/// <summary>Every scene of the game, by name.</summary>
public static class GameScenes
{
    static readonly (ESceneType Scene, Action Build)[] _scenes =
    [
        (ESceneType.TitleScene, TitleSceneLoader.Build),
        (ESceneType.WorldMapScene, WorldMapScene.Build),
        (ESceneType.InGameScene, InGameScene.Build),
        (ESceneType.IGMTScene, InGameScene.BuildMapTool),
        (ESceneType.FakeGameScene, FakeGame.FakeGameScene.Build),
    ];

    public static void Register()
    {
        _ = KzmSceneManager.Instance; // it follows the changes from the first scene on
        SceneManager.Changed += WaterMark.Show;
        foreach (var (scene, build) in _scenes)
            SceneManager.Register(scene.ToString(), build);
    }
}
