using R3;
using Zemvora2.ClientDatas;
using Zemvora2.Managers;
using Zemvora2.WorldMap.WorldMapScroll;

namespace Zemvora2.WorldMap;

/// <summary>The scene from which every stage starts and to which every stage returns. It shows one world at a time and can change to the other.</summary>
public sealed partial class WorldMapSceneMain : KzmUI, IBackKeyListener
{
    /// <summary>Where the player comes from, and what happened there; whoever leads to the map sets it.</summary>
    public sealed class OpenParam
    {
        public ESceneType PreSceneType { get; init; }
        public EWorldType WorldType { get; init; } = EWorldType.SPACE;

        /// <summary>Where the map is centred; the arrival may move it to an earlier stage.</summary>
        public int StageId { get; set; } = 1;

        /// <summary>How the stage ended; none when the player comes from elsewhere.</summary>
        public GameResult? GameResult { get; init; }

        /// <summary>Knows which goods of the events the stage has brought.</summary>
        public GameEventItemChangeDetector? GameEventItemChangeDetector { get; init; }
    }

    const float FadeSeconds = 0.2f,
        DarkSeconds = 0.25f;

    static OpenParam? s_openParam;

    static WorldMapSceneMain() => App.Resetting += static () => s_openParam = null;

    Step? _initSequence,
        _change;
    EWorldType _shownWorld;

    /// <summary>None outside the map.</summary>
    public static WorldMapSceneMain? Instance { get; private set; }

    public static void SetOpenParam(OpenParam openParam) => s_openParam = openParam;

    public static EWorldType WorldType => s_openParam?.WorldType ?? EWorldType.SPACE;

    public Camera camera => Camera.Main!;

    // Made anew for each world, since each has its own look.
    public WorldMapScrollView ScrollView { get; private set; } = null!;
    public WorldMapTopUI TopUI { get; private set; } = null!;
    public WorldMapBottomUI BottomUI { get; private set; } = null!;
    public GameEventStageClearRewardBox RewardBox { get; private set; } = null!;
    public WorldMapEpisodeNaviUI NaviUI { get; private set; } = null!;

    /// <summary>Stays through a change of worlds: it hears of the events before the world is drawn.</summary>
    public WorldMapBannerUI BannerUI { get; private set; } = null!;

    /// <summary>What of the map can be seen.</summary>
    public FreeSight Sight => field ??= new(this);

    protected override void OnCreate()
    {
        Instance = this;
        Get<Canvas>()!.Camera = camera;
        BannerUI = Layout.Create<WorldMapBannerUI>(Object);
    }

    protected override void OnStart()
    {
        AppControllers.Instance.EnteredLobby();
        WorldMapGameEventHelper.Instance.OnRefresh += () => RewardBox?.Show();
        Run(Co_Start());
    }

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
        WorldMapGameEventHelper.Instance.Release();
        AppControllers.Instance?.LeftLobby();
    }

    IEnumerator Co_Start()
    {
        if (s_openParam is null && ServerModel.Instance.user_id.IsNullOrEmpty())
        {
            // There is no map without a player.
            yield return SimplePopup.AlertUntilClosed<SystemPopupManager>("E_UNKNOWN", "E_UNKNOWN_GOTO_TITLE");
            yield return KzmSceneManager.Instance.LoadSceneAsync(ESceneType.TitleScene);
            yield break;
        }
        s_openParam ??= new() { PreSceneType = ESceneType.TitleScene };
        GeneralDataManager.it.currentWorldMapType = (int)WorldType; // an alert may come before the world is drawn
        yield return Run(PlayScheduler()).Settled; // without news of the events the map is still there
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        StartInitSequence();
    }

    /// <summary>Brings the events up to date.</summary>
    static IEnumerator PlayScheduler()
    {
        var events = GameEventScheduler.Instance;
        events.Reset();
        yield return events.RequestApiToJoin();
        yield return events.RequestApiToGroup();
        yield return events.RequestApiToReward();
        yield return events.RequestApiToNonCompetition();
        if (s_openParam!.PreSceneType == ESceneType.TitleScene)
            yield return events.RequestApiToContestItem();
        events.SendPayingMessageToEventReceiver();
        events.SendRewardingMessageToEventReceiver();
    }

    void StartInitSequence()
    {
        StopInitSequence();
        _initSequence = Run(new Arrival(this, s_openParam!).Co_Init());
    }

    /// <summary>Popups that the arrival has opened stay open.</summary>
    public void StopInitSequence()
    {
        _initSequence?.Stop();
        _initSequence = null;
    }

    /// <summary>Makes the views of a world; its colours are those of the whole game from now on.</summary>
    internal void ShowWorld(EWorldType world)
    {
        if (_shownWorld == world)
            return;
        _shownWorld = world;
        GeneralDataManager.it.currentWorldMapType = (int)world;
        foreach (var old in Object.Children.Except([BannerUI.Object]).ToList())
            old.Destroy();
        ScrollView = Layout.Create<WorldMapScrollView>(Object);
        BannerUI.Object.SetAsLastSibling();
        RewardBox = Layout.Create<GameEventStageClearRewardBox>(Object);
        TopUI = Layout.Create<WorldMapTopUI>(Object);
        BottomUI = Layout.Create<WorldMapBottomUI>(Object);
        NaviUI = Layout.Create<WorldMapEpisodeNaviUI>(Object);
        NaviUI.SetUI();
    }

    /// <summary>The world's tune. It goes on when it sounds already; what a stage's result played ends.</summary>
    public void PlayMusic()
    {
        var sounds = SoundManager.Instance;
        sounds.StopClip("bgm_stage_success", ESoundGroup.BGM);
        sounds.StopClip("bgm_stage_fail", ESoundGroup.BGM);
        sounds.Play(WorldType == EWorldType.SPACE ? "bgm_worldmap_space" : "bgm_worldmap_island", ESoundGroup.BGM);
    }

    // --- to other places ----------------------------------------------------------

    /// <summary>Shows the other world.</summary>
    public void SwitchingWorld(OpenParam openParam) => Change(openParam, Co_SwitchingWorld());

    /// <summary>Shows another part of the same world.</summary>
    public void JumpEpisode(OpenParam openParam) => Change(openParam, Co_JumpEpisode());

    void Change(OpenParam openParam, IEnumerator change)
    {
        if (_change is { IsDone: false })
            return;
        s_openParam = openParam;
        _change = Run(change);
    }

    IEnumerator Co_SwitchingWorld()
    {
        NaviUI?.Clear();
        var tip = WorldType == EWorldType.SPACE ? SimpleLoading.TipStyle.ToSpace : SimpleLoading.TipStyle.ToIsland;
        SimpleLoading.ShowTip(tip, FadeSeconds);
        yield return Wait.Seconds(DarkSeconds);
        StopInitSequence();
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        GameEventScheduler.Instance.Reset();
        StartInitSequence();
    }

    IEnumerator Co_JumpEpisode()
    {
        SimpleLoading.Depart(FadeSeconds);
        yield return Wait.Seconds(DarkSeconds);
        NaviUI.Hide(immediately: true);
        StartInitSequence();
    }

    /// <summary>Where the player stands in a world, as a place to go to.</summary>
    public static OpenParam CurrentPlaceIn(EWorldType world) =>
        new()
        {
            PreSceneType = ESceneType.WorldMapScene,
            WorldType = world,
            StageId = StageManager.Instance.GetSeason(world).CurrentStageId,
        };

    /// <summary>As <see cref="CurrentPlaceIn"/>, for a change of worlds: it brings a result that opens nothing.</summary>
    public static OpenParam SwitchTo(EWorldType world)
    {
        var season = StageManager.Instance.GetSeason(world);
        return new()
        {
            PreSceneType = ESceneType.WorldMapScene,
            WorldType = world,
            StageId = season.CurrentStageId,
            GameResult = new(
                season.SeasonId,
                season.CurrentStageId,
                (int)EStageClearType.Defeat,
                score: 0,
                starCount: 0
            ),
        };
    }

    // --- popups -------------------------------------------------------------------

    public void ShowStageReadyPopup(Stage? stage)
    {
        if (stage is null)
            return;
        if (stage.Episode is { } episode)
            PopupManager.Instance.Show<PopupStageReady>(
                param: KZMCommon.Hash(
                    PopupStageReady.PARAM_KEY_SEASON,
                    episode.SeasonId,
                    PopupStageReady.PARAM_KEY_STAGE_ID,
                    stage.StageId
                )
            );
        else
            SimplePopup.Alert<PopupManager>("TITLE_ALARM", "ADS_DESC_UNKNOWN_ERROR");
    }

    /// <summary>The next stage of the world that is shown, or its last one when all are cleared.</summary>
    public void ShowCurrentStageReadyPopup()
    {
        var season = StageManager.Instance.GetSeason(WorldType);
        ShowStageReadyPopup(season.GetStage(season.IsAllStageCleared ? season.MaxStageId : season.CurrentStageId));
    }

    public void ShowDailyStageChallenge() =>
        PopupManager.Instance.Show<PopupDailyStageChallenge>(closedCallback: ShowStageReadyPopupWithDailyStage);

    /// <summary>For the stage that the player has chosen in the daily challenge, if any.</summary>
    public void ShowStageReadyPopupWithDailyStage(Hashtable closeParam)
    {
        if (closeParam[PopupDailyStageChallenge.CLOSE_PARAM_CHALLENGE_STAGE_ID] is int stageId)
            ShowStageReadyPopup(StageManager.Instance.GetStage(WorldType, stageId));
    }

    public void RefreshBottomUI() => BottomUI.SetView(WorldType);

    public bool OnBackButton()
    {
        if (NaviUI is not { IsShown: true })
            return false;
        NaviUI.Hide(immediately: false);
        return true;
    }
}
