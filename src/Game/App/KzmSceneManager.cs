namespace Zemvora2;

/// <summary>Moves between the game's scenes. A change clears the popups and is told to everybody while the old scene still lives.</summary>
public sealed class KzmSceneManager
{
    public readonly record struct Message(ESceneType prevType, ESceneType curType);

    public static KzmSceneManager Instance => SingletonController.Get<KzmSceneManager>();

    public KzmSceneManager() => SceneManager.Changing += ChangeSceneType;

    public ESceneType PrevSceneType { get; private set; }
    public ESceneType CurrSceneType { get; private set; } = TypeOf(SceneManager.Current.Name);

    /// <summary>Can be waited for: <c>yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.WorldMapScene);</c></summary>
    public SceneLoad LoadSceneAsync(ESceneType sceneType)
    {
        PopupManager.Instance.Clear();
        return SceneManager.LoadAsync(sceneType.ToString());
    }

    static ESceneType TypeOf(string scene) => Enum.TryParse<ESceneType>(scene, out var type) ? type : ESceneType.None;

    void ChangeSceneType(string scene)
    {
        PopupManager.Instance.Clear(); // of what opened while the scene was loading
        var next = TypeOf(scene);
        if (next == CurrSceneType)
            return;
        (PrevSceneType, CurrSceneType) = (CurrSceneType, next);
        Log.Info($"[KzmSceneManager] Scene Changed : {PrevSceneType} -> {CurrSceneType}");
        GC.Collect(); // now, rather than in the middle of a stage
        Broker.Publish(new Message(PrevSceneType, CurrSceneType));
    }
}
