namespace Zemvora2;

/// <summary>The scenes of the game, by their names.</summary>
public enum ESceneType
{
    None,
    TitleScene,
    WorldMapScene,
    InGameScene,
    IGMTScene,
    FakeGameScene,
}
