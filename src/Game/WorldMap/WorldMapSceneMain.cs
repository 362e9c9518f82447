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
        public int StageId { get; init; } = 1;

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

    // Made anew for each world, since each has its own look.
    public WorldMapScrollView ScrollView { get; private set; } = null!;
    public WorldMapTopUI TopUI { get; private set; } = null!;
    public WorldMapBottomUI BottomUI { get; private set; } = null!;
    public GameEventStageClearRewardBox RewardBox { get; private set; } = null!;
    public WorldMapEpisodeNaviUI NaviUI { get; private set; } = null!;

    /// <summary>Stays through a change of worlds: it hears of the events before the world is drawn.</summary>
    public WorldMapBannerUI BannerUI { get; private set; } = null!;

    protected override void OnCreate()
    {
        Instance = this;
        Get<Canvas>()!.Camera = Camera.Main;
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
        if (s_openParam is null)
        {
            KzmSceneManager.Instance.LoadScene(ESceneType.TitleScene);
            yield break;
        }
        yield return Run(PlayScheduler()).Settled; // without news of the events the map is still there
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
        _initSequence?.Stop();
        SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        _initSequence = Run(new Arrival(this, s_openParam!).Co_Init());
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
    }

    // --- to other places ----------------------------------------------------------

    /// <summary>Shows the other world.</summary>
    public void SwitchingWorld(OpenParam openParam) => Change(Co_SwitchingWorld(openParam));

    /// <summary>Shows another part of the same world.</summary>
    public void JumpEpisode(OpenParam openParam) => Change(Co_JumpEpisode(openParam));

    void Change(IEnumerator change)
    {
        if (_change is null or { IsDone: true })
            _change = Run(change);
    }

    IEnumerator Co_SwitchingWorld(OpenParam openParam)
    {
        SimpleLoading.ShowTip(
            openParam.WorldType == EWorldType.SPACE ? SimpleLoading.TipStyle.ToSpace : SimpleLoading.TipStyle.ToIsland,
            FadeSeconds
        );
        yield return Wait.Seconds(DarkSeconds);
        s_openParam = openParam;
        GameEventScheduler.Instance.Reset();
        StartInitSequence();
    }

    IEnumerator Co_JumpEpisode(OpenParam openParam)
    {
        SimpleLoading.Initialize();
        SimpleLoading.Fade(FadeSeconds, 1);
        yield return Wait.Seconds(DarkSeconds);
        NaviUI.Hide(immediately: true);
        s_openParam = openParam;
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

    public void RefreshBottomUI() => BottomUI.SetView(WorldType);

    public bool OnBackButton()
    {
        if (NaviUI is not { IsShown: true })
            return false;
        NaviUI.Hide(immediately: false);
        return true;
    }
}
