using ServerStatics;
using Zemvora2.ClientDatas;
using Zemvora2.InGame.Handlers.Others;

namespace Zemvora2;

/// <summary>The root of the in-game scene: takes over the stage that was chosen, builds the session with all that is around it, and knows the ways out.</summary>
public sealed partial class GameManager : Behaviour
{
    /// <summary>Which stage to play, and how; whoever opens the in-game scene sets it.</summary>
    public sealed class OpenParam
    {
        public ESceneType PreSceneType { get; init; }
        public EWorldType WorldType { get; init; } = EWorldType.SPACE;

        /// <summary>1 for the island, 2 for space.</summary>
        public int SeasonId { get; init; } = 1;
        public int StageId { get; init; } = 1;

        /// <summary>The boosters chosen before the stage.</summary>
        public IReadOnlyList<UsingItemInfo> ItemInfos { get; init; } = [];

        /// <summary>False for a start that took none, such as one in a time of free hearts, even if that has ended since.</summary>
        public bool HasCostHeart { get; init; } = true;
    }

    /// <summary>Half the height that the camera shows at least.</summary>
    const float LeastHalfHeight = 480;

    /// <summary>Half the width that it shows at least.</summary>
    const float LeastHalfWidth = 288;

    const float MapToolHalfHeight = 512,
        MapToolBarsShift = -300;

    const float BackgroundDepth = 100;

    /// <summary>The middle of what stands before the board.</summary>
    static readonly Vector2 _nearPlace = new(320, 191);

    const float CurtainSeconds = 0.2f;

    /// <summary>The darkness changes by one pass a frame, so a fade lasts longer than its time says.</summary>
    const int DimPassesPerSecond = 100;

    static OpenParam? s_openParam;

    static GameManager() => App.Resetting += static () => s_openParam = null;

    Canvas? _bars;
    int _barsOrder;
    SceneObject? _background,
        _near;
    Image? IMG_dimmed;

    public GameEngine gameEngine { get; private set; } = null!;
    public Camera? IGCamera { get; private set; }
    public InGameSupportFriend? inGameSupportFriend { get; private set; }
    public InGameTutorial? inGameTutorial { get; private set; }
    public InGameLastBliv? inGameLastBliv { get; private set; }

    // The bars are there when a camera shows them.
    public InGameTopUI? inGameTopUI { get; private set; }
    public InGameBottomUI? inGameBottomUI { get; private set; }
    public InGameExtraItemUI? inGameExtraItemUI { get; private set; }

    public static void SetOpenParam(OpenParam? openParam) => s_openParam = openParam;

    /// <summary>Whoever leaves the stage has spent a heart on it.</summary>
    public static bool HasCostHeart => s_openParam is not { HasCostHeart: false };

    public static EWorldType GetCurrWorldType() => s_openParam?.WorldType ?? EWorldType.UNKNOWN;

    public static int GetCurrStage() => s_openParam?.StageId ?? 0;

    /// <summary>A popup is open, so touches are not for the board.</summary>
    public bool IsPopupShown => PopupManager.Instance.IsShowing() || SystemPopupManager.Instance.IsShowing();

    protected override void OnCreate()
    {
        gameEngine = new SceneObject("GameEngine", Object).Add<GameEngine>();
        gameEngine.gameManager = this;
        if (s_openParam is null)
            return;
        GeneralDataManager.it.currentWorldMapType = (int)s_openParam.WorldType;
        GeneralDataManager.it.lastPlayedStageIdx = s_openParam.StageId;
        Zemvora2Analytics.CreateRetentionLog(KzmVYQAnalytics.EventName.RTAPPPLY).SendLog();
        SimpleLoading.Reveal(CurtainSeconds);
        IngameExitHelper.IS_TRYING_GOTO_WORLDMAP = false;
        if (ExtensionMethod.IsIGMTScene())
            return;
        SetCamera(Camera.Main);
        EnterIngame();
    }

    public void SetCamera(Camera? camera)
    {
        IGCamera = camera ?? Camera.Main;
        if (IGCamera is null)
            return;
        gameEngine.gameEffector.SetCamera(IGCamera);
        Log.Info($"width : {Camera.Frame.X} height : {Camera.Frame.Y}");
        IGCamera.HalfHeight = ExtensionMethod.IsIGMTScene()
            ? MapToolHalfHeight
            : Math.Max(LeastHalfHeight, LeastHalfWidth * Camera.Frame.Y / Camera.Frame.X);
    }

    /// <summary>From the pointer's place in the frame to the board's world.</summary>
    public Vector2 ToWorld(Vector2 frame) => IGCamera?.ToWorld(frame) ?? frame;

    void EnterIngame()
    {
        gameEngine.SetGame(s_openParam!);
        if (gameEngine.blockBoard is null)
        {
            BreakOff();
            return;
        }
        InitInGameUI();
        InitInGameBG();
        InitSupportFriend();
        InitLastBliv();
        Run(gameEngine.StartGame());
    }

    void InitInGameUI()
    {
        if (IGCamera is null)
            return;
        var hud = Layout.Create<InGameHudUI>(Object);
        _bars = hud.Get<Canvas>()!;
        _bars.Camera = IGCamera;
        _barsOrder = _bars.SortingOrder;
        (inGameTopUI, inGameBottomUI, inGameExtraItemUI) = (hud.topUI, hud.bottomUI, hud.extraItemUI);
        inGameTopUI.Init(this);
        inGameBottomUI.Init(this);
        inGameExtraItemUI.Init(this);
        gameEngine.gameEffector.Targets = inGameTopUI;
        if (ExtensionMethod.IsIGMTScene())
            foreach (var bar in hud.Object.Children)
                bar.Rect!.Anchored += new Vector2(MapToolBarsShift, 0);
    }

    void InitInGameBG()
    {
        // The frames mean the same in every land.
        var land = Episode.LandOf(Season.GetEpisodeId(GetCurrStage()));
        if (Assets.Find<SpriteSet>($"stage_background_{land}") is not { } pictures)
            return;
        var hasBlackHole = gameEngine.OthersLayer.GetHandler<BlackHoleHandler>()?.IsExist() == true;
        var frame = (GetCurrWorldType(), GameInfo.IsQepEnable()) switch
        {
            (EWorldType.ISLAND, true) => 1,
            (EWorldType.SPACE, true) => 4,
            (EWorldType.SPACE, false) => hasBlackHole ? 3 : 2,
            _ => 0,
        };
        _background ??= new("Background", Object) { Position = new(EConfig.Screen.CENTER_POS, BackgroundDepth) };
        _background.GetOrAdd<SpriteView>().Sprite = pictures.Sprites[frame];
        _near ??= new("Near", Object) { Position = new(_nearPlace, BackgroundDepth - 1) };
        _near.GetOrAdd<SpriteView>().Sprite = Assets.Find<SpriteSet>($"stage_near_{land}")?.Sprites[frame];
        _near.SetActive(!AreExitsBelowSides());
    }

    /// <summary>What stands before the board, at its sides, makes way for points where blocks leave it there.</summary>
    bool AreExitsBelowSides()
    {
        const int columnsOfSide = 2;
        var columns = EConfig.Screen.HORIZONTAL;
        return gameEngine
            .triggerLayer.GetTriggerIndexes(ETriggerType.END_POINT_ENERGY)
            .Exists(index =>
                index >= EConfig.Screen.BLOCK_TOTAL
                && (index % columns < columnsOfSide || index % columns >= columns - columnsOfSide)
            );
    }

    void InitSupportFriend()
    {
        InitInGameSupportFriend();
        inGameSupportFriend!.Init(this);
    }

    /// <summary>Only places the friend, who then never comes.</summary>
    public void InitInGameSupportFriend() =>
        inGameSupportFriend = new SceneObject("InGameSupportFriend", Object).Add<InGameSupportFriend>();

    void InitLastBliv()
    {
        var place = new SceneObject("InGameLastBliv", Object) { Position2 = EConfig.Screen.CENTER_POS };
        inGameLastBliv = place.Add<InGameLastBliv>();
        inGameLastBliv.GameEngine = gameEngine;
    }

    public void InitTutorial(List<TutorialPattern> patterns)
    {
        inGameTutorial = Layout.Create<InGameTutorial>(Object);
        inGameTutorial.Get<Canvas>()!.Camera = IGCamera;
        inGameTutorial.Init(this, patterns);
    }

    /// <summary>Behind the board the bars are darkened with it.</summary>
    public void PutBarsBehindBoard(bool isBehind) => _bars?.SortingOrder = isBehind ? 0 : _barsOrder;

    /// <summary>Fades a darkness over board and bars in, up to that alpha, or out from it.</summary>
    public void TweenDimmed(bool inValue, float inAlpha, float inTime)
    {
        if (inTime == 0)
            return;
        if (IMG_dimmed is null)
        {
            var cover = new SceneObject("Dimmed", Object) { Position2 = EConfig.Screen.CENTER_POS };
            cover.AddRect().Size = Camera.Frame * 2;
            IMG_dimmed = cover.Add(new Image { SortingOrder = GameEffectController.FlightOrder - 1 });
        }
        Tween.KillAll(IMG_dimmed.Object);
        IMG_dimmed.SetActive(true);
        IMG_dimmed.Color = Color.Black.WithAlpha(inValue ? 0 : inAlpha);
        var seconds = MathF.Ceiling(inTime * DimPassesPerSecond) / Time.FramesPerSecond;
        IMG_dimmed
            .FadeTo(inValue ? inAlpha : 0, seconds)
            .Ease(Eases.Linear)
            .OnDone(() => IMG_dimmed.SetActive(inValue));
    }

    public void RefreshItemCount()
    {
        inGameBottomUI?.RefreshItemCount();
        inGameExtraItemUI?.RefreshItemCount();
    }

    /// <summary>Says that the board is shuffled because no move is left.</summary>
    public void TellShuffle()
    {
        if (IGCamera is not null)
            PopupManager.Instance.Show<PopupUseShuffleItem>(
                param: new() { [PopupUseShuffleItem.INSTANT] = true },
                inIsEnableOpenAnimation: false
            );
    }

    /// <summary>Says that no shuffle gives a move any more.</summary>
    public void ShowStageFailNotice()
    {
        if (IGCamera is not null)
            PopupManager.Instance.Show<PopupStageFailInGame>(static popup => popup.SetInfo(GetCurrStage()));
    }
}
