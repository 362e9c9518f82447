namespace Zemvora2;

/// <summary>The scene in which a stage is played.</summary>
public static class InGameScene
{
    const float CurtainSeconds = 0.2f;

    public static void Build()
    {
        var manager = MakeManager();
        if (!GameManager.HasOpenParam)
            manager.StartDirectly();
        if (KzmBuildSettings.INCLUDE_DEBUG_INFO)
            Layout.Create<InGameTimeScaler>();
        if (DirectPlay.IsOn)
            new SceneObject("DirectPlay").Add<DirectPlay>();
    }

    /// <summary>The map tool's scene, without an editor: it plays the chosen stage, or the first, and reports nothing.</summary>
    public static void BuildMapTool()
    {
        if (GameManager.HasOpenParam || Choose(EWorldType.ISLAND, 1))
            MakeManager().InitGameByIGMT();
    }

    static GameManager MakeManager()
    {
        Camera.Main = new SceneObject("Camera") { Position2 = EConfig.Screen.CENTER_POS }.Add(new Camera());
        return new SceneObject("GameManager").Add<GameManager>();
    }

    /// <summary>Loads a stage, to be played when the scene opens. False when it is damaged; the log says how.</summary>
    public static bool Choose(EWorldType world, int number)
    {
        if (!StageDataManager.it.LoadStageData(number, world))
            return false;
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = world,
                SeasonId = (int)world,
                StageId = number,
                HasCostHeart = false,
            }
        );
        return true;
    }

    /// <summary>Leads behind a curtain into another stage of the same world, or into the same one anew.</summary>
    public static void Open(int number) => StepRunner.Start(Co_Open(number));

    static IEnumerator Co_Open(int number)
    {
        SimpleLoading.Depart(CurtainSeconds);
        yield return Wait.Seconds(CurtainSeconds);
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        if (Choose(GameManager.GetCurrWorldType(), number))
            yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.InGameScene);
        else
            SimplePopup.Alert<SystemPopupManager>("TITLE_ALERT", "STAGE_DAMAGED", inCenterButtonClick: AppManager.Quit);
    }

    /// <summary>World and number of a stage that exists.</summary>
    public static (EWorldType World, int Number) Read(string stage)
    {
        var parts = stage.Split(':');
        if (
            !Enum.TryParse<EWorldType>(parts[0], ignoreCase: true, out var world)
            || world is not (EWorldType.ISLAND or EWorldType.SPACE)
        )
            throw new ArgumentException($"There is no world '{parts[0]}'; write island:7 or space:7");
        var stages = MapDataManager.Instance.StagesOf(world).ToList();
        if (parts.Length != 2 || !stages.Contains(parts[1].ToInt()))
            throw new ArgumentException(
                $"'{stage}' is no stage; {parts[0]} has {stages.FirstOrDefault()} to {stages.LastOrDefault()}"
            );
        return (world, parts[1].ToInt());
    }
}
