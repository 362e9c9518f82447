namespace Zemvora2.Tests;

/// <summary>A player as the title leaves them, with ten episodes in each world. The scenes that follow are empty.</summary>
sealed class StartedGame : GameTest
{
    /// <summary>More tables can be written before the server starts.</summary>
    public StartedGame(Action<GameTest>? prepare = null)
    {
        WriteStageTables(200);
        WriteTable(
            "episode_config",
            """[{"id":1,"season":1,"max_episode":10,"market":"all","max_ver":"9.9.9"},{"id":2,"season":2,"max_episode":10,"market":"all","max_ver":"9.9.9"}]"""
        );
        WriteTable("episode_reward", """[{"id":1,"season":1,"episode_id":1,"star_reward":"2:0:1000"}]""");
        WriteTable(
            "star_level",
            """[{"id":1,"level":1,"exp":10},{"id":2,"level":2,"exp":30},{"id":3,"level":3,"exp":60}]"""
        );
        WriteTable("stage_reward", """[{"id":4,"clear_type":3,"item_ids":"2:0:50"}]""");
        prepare?.Invoke(this);
        Start();
    }

    /// <summary>Starts the game, or starts it again with the files it has.</summary>
    public void Start(Sns.Platform platform = Sns.Platform.STANDALONE)
    {
        Network.Asked.Clear();
        GameScenes.Register();
        StartToWorlds(platform);
        foreach (var scene in (ESceneType[])[ESceneType.TitleScene, ESceneType.WorldMapScene, ESceneType.InGameScene])
            SceneManager.Register(scene.ToString(), static () => { });
        Load(ESceneType.TitleScene);
    }

    /// <summary>Comes out of a stage of the island, as its end does, and arrives on the map. Alerts on the way are answered.</summary>
    public ESceneType Leave(int stage, int stars, bool isClear = true, bool isUpdate = true)
    {
        Load(ESceneType.InGameScene);
        TestStage.Load();
        GameManager.SetOpenParam(
            new()
            {
                PreSceneType = ESceneType.WorldMapScene,
                WorldType = EWorldType.ISLAND,
                StageId = stage,
            }
        );
        var manager = new SceneObject("GameManager").Add<GameManager>();
        manager.ExitGame(
            new(1, stage, (int)(isClear ? EStageClearType.Clear_First : EStageClearType.Defeat), stars * 100, stars),
            isClear,
            isUpdate,
            isCheckException: false
        );
        Until(() =>
        {
            (SystemPopupManager.Instance.topPopup ?? PopupManager.Instance.topPopup)?.OnCloseBackButton();
            return SceneManager.Current.Name != nameof(ESceneType.InGameScene);
        });
        return Enum.Parse<ESceneType>(SceneManager.Current.Name);
    }

    /// <summary>Delivers what an earlier run has left, as the map does after the title.</summary>
    public static bool DeliverRest()
    {
        if (InGameSyncHelper.Instance.LoadStageClearInfo() is not { } report)
            return false;
        Assert.True(Ask(done => Server.Instance.batch(done, report)));
        InGameSyncHelper.Instance.ClearStageClearInfo();
        return true;
    }
}
