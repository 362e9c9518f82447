namespace Zemvora2;

/// <summary>Moves between the game's scenes. A change clears the popups and is told to everybody while the old scene still lives.</summary>
public sealed class KzmSceneManager : SingletonBehaviour<KzmSceneManager>
{
    public readonly record struct Message(ESceneType prevType, ESceneType curType);

    public KzmSceneManager() => SceneManager.Changing += OnChanging;

    public ESceneType PrevSceneType { get; set; }
    public ESceneType CurrSceneType { get; set; } = GetSceneType(SceneManager.Current);

    /// <summary>Whether the scene wants more than one finger. A mouse is only one.</summary>
    public bool multiTouchEnabledOnScene { get; set; }

    /// <summary>Only the scenes in which the game can begin are known by their names.</summary>
    public static ESceneType GetSceneType(Scene scene) =>
        scene.Name switch
        {
            nameof(ESceneType.TitleScene) => ESceneType.TitleScene,
            nameof(ESceneType.WorldMapScene) => ESceneType.WorldMapScene,
            _ => ESceneType.None,
        };

    /// <summary>Can be waited for: <c>yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);</c></summary>
    public SceneLoad LoadSceneAsync(ESceneType sceneType)
    {
        PopupManager.Instance.Clear();
        return SceneManager.LoadAsync(sceneType.ToString());
    }

    /// <summary>Nothing of the old scene runs after this.</summary>
    public void LoadScene(ESceneType sceneType) => SceneManager.Load(sceneType.ToString());

    public void ChangeSceneType(ESceneType inSceneType)
    {
        if (inSceneType == CurrSceneType)
            return;
        (PrevSceneType, CurrSceneType) = (CurrSceneType, inSceneType);
        SetOption(inSceneType);
        KzmDebug.LogFormat(
            "<color=#aaaa00><b>[KzmSceneManager]</b> Scene Changed : {0} -> {1}</color>",
            PrevSceneType,
            CurrSceneType
        );
        GC.Collect(); // now, rather than in the middle of a stage
        Broker.Publish(new Message(PrevSceneType, CurrSceneType));
    }

    public void SetOption(ESceneType inSceneType)
    {
        if (inSceneType is ESceneType.TitleScene or ESceneType.WorldMapScene or ESceneType.InGameScene)
            multiTouchEnabledOnScene = false;
    }

    void OnChanging(string scene)
    {
        PopupManager.Instance.Clear(); // also of what opened while the scene was loading
        ChangeSceneType(Enum.TryParse<ESceneType>(scene, out var type) ? type : ESceneType.None);
    }
}
