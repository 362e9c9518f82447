using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>A stage on the map: its number, how the player did, and the way into it. It serves whichever episode its part of the map shows.</summary>
public sealed partial class WorldMapStageView : KzmUI
{
    public enum State
    {
        Dirty = -1,
        Locked,
        Current,
        Clear,
    }

    public enum Side
    {
        left = -1,
        right = 1,
    }

    const float FriendDistance = 66,
        OutwardsStep = 8;

    // Where goods lie when friends stand at the left: above past the player's marker, below past the stars.
    static readonly Vector2 _goodsAbove = new(44, 31),
        _goodsBelow = new(59, -38);

    // How a locked stage says no.
    const float ShakeWidth = 5;
    const double ShakeSeconds = 0.35;
    const int ShakeSwings = 5;

    // The outline of the number, by state.
    static readonly Color[] _outlinesOnIsland =
    [
        Color.Parse("#6B6053"),
        Color.Parse("#8A4708"),
        Color.Parse("#0B5A63"),
    ];
    static readonly Color[] _outlinesInSpace = [Color.Parse("#3A3760"), Color.Parse("#7A1E5C"), Color.Parse("#2A2158")];

    Stage? _stage;
    StageFriendList? _friends;
    Tween? _shake;
    int _curStageId = -1;

    /// <summary>From 1 to 20 inside an episode.</summary>
    [Word("stageLocalId")]
    public int StageLocalId { get; set; }

    /// <summary>Where friends stand. What events give for the stage lies at its other side.</summary>
    [Word("friends")]
    public Side FriendSide { get; set; }

    /// <summary>So much higher than their stage do they stand, where that is close to the shore.</summary>
    [Word("friendsRise")]
    public float FriendRise { get; set; }

    /// <summary>Beside a bridge nothing could bear their shadow.</summary>
    [Word("friendsFloat")]
    public bool FriendsFloat { get; set; }

    /// <summary>Else they lie at its upper corner.</summary>
    [Word("goodsBelow")]
    public bool HasGoodsBelow { get; set; }

    public State StageState { get; private set; } = State.Dirty;
    public int StageId => _stage?.StageId ?? -1;

    /// <summary>The part of the episode that it lies in, from 0.</summary>
    public int ItemIndex { get; private set; }
    public Rect RectTransform => Object.Rect!;

    /// <summary>1 when the middle of the map lies to the right, else -1.</summary>
    public float Inwards => RectTransform.Anchored.X < Camera.Frame.X / 2 ? 1 : -1;

    // Where things stand, from the stage's middle.
    public Vector2 FriendAlignPos => new(FriendDistance * (int)FriendSide, FriendRise);
    public Vector2 PlayerBoxAlignPos => RT_SelfAlign.Anchored;
    Vector2 GoodsPlace => AwayFromFriends(HasGoodsBelow ? _goodsBelow : _goodsAbove);
    public Vector2 GameEventRewardPos => OBJ_GameEventReward.Rect!.Anchored + RT_GameEventRewardIcon.Anchored;

    Vector2 AwayFromFriends(Vector2 place) => place * new Vector2(-(int)FriendSide, 1);

    protected override void OnCreate()
    {
        Object.Add<WorldMapStageButtonScaler>();
        IMG_ghost.Object.Rect!.Anchored *= new Vector2((int)FriendSide, 1);
        OBJ_GameEventReward.Rect!.Anchored = GoodsPlace;
        // Beside the stage's own number theirs hangs outwards.
        if (!HasGoodsBelow)
            TXT_GameEventRewardCount.Object.Rect!.Anchored -= new Vector2((int)FriendSide * OutwardsStep, 0);
        SDB_StageOpenFx.OnAnimationComplete += _ => SDB_StageOpenFx.SetActive(false);
    }

    /// <summary>isUnlocking: the stage before the current one still counts as current, until the player's marker moves on.</summary>
    public void SetView(Season? season, Episode? episode, int itemIndex, bool isUnlocking)
    {
        if (season is null)
        {
            Warn($"Season is null. episodeId:{episode?.EpisodeId}");
            return;
        }
        if (episode is null)
        {
            Warn($"Episode is null. seasonId:{season.SeasonId}");
            return;
        }
        _curStageId = season.CurrentStageId - (isUnlocking ? 1 : 0);
        _stage = season.GetStage(episode.BeginStageId + StageLocalId - 1);
        ItemIndex = itemIndex;
        Object.SetActive(_stage is not null);
        if (_stage is null)
        {
            Warn($"Do not found ClientDatas.Stage. seasonId:{season.SeasonId}, episodeId:{episode.EpisodeId}");
            return;
        }
        SetState(State.Dirty);
        ShowFriends(_stage);

        void Warn(string what) => Log.Warning($"[WorldMapStageView.SetView] {what}, itemIndex:{itemIndex}");
    }

    /// <summary>Dirty: as the player's progress says.</summary>
    public void SetState(State state)
    {
        if (_stage is not { Season: { } season } stage)
            return;
        StageState = state == State.Dirty ? StateByProgress(stage) : state;
        ResetLevel(stage, season.WorldType);
        ResetIcon(stage, season.WorldType);
        ResetStar(stage);
        ResetDragonBoneEffects();
        ResetSpecialReward(stage);
        ShowGameEventReward(stage);
    }

    State StateByProgress(Stage stage) =>
        _curStageId < stage.StageId ? State.Locked
        : _curStageId == stage.StageId ? State.Current
        : State.Clear;

    void ResetLevel(Stage stage, EWorldType world)
    {
        TXT_level.Text = $"{stage.StageId}";
        TXT_level.OutlineColor = (world == EWorldType.SPACE ? _outlinesInSpace : _outlinesOnIsland)[(int)StageState];
    }

    void ResetIcon(Stage stage, EWorldType world)
    {
        CLS_Icons.IMG_icon.Sprite = Assets.Sprite($"map_button_{world}_{StageState}".ToLowerInvariant());
        IMG_ghost.SetActive(stage.IsQepStage);
        IMG_ghost.Sprite = Assets.Sprite(StageState == State.Locked ? "map_ghost_locked" : "map_ghost");
    }

    void ResetStar(Stage stage)
    {
        IMG_star.SetActive(StageState == State.Clear);
        IMG_star.Sprite = Assets.Sprite($"map_stars_{Math.Clamp(stage.StarCount, 0, 3)}");
    }

    public void ResetDragonBoneEffects() => SetVisibleCurrentFx(StageState == State.Current);

    public void SetVisibleCurrentFx(bool isVisible) => SDB_CurStageFx_Light.SetActive(isVisible);

    void ShowFriends(Stage stage)
    {
        if (stage.HasFriends)
            _friends ??= Layout.Create<StageFriendList>(Object);
        _friends?.SetView(stage, this);
    }

    /// <summary>A burst round a stage that has just opened.</summary>
    public void ShowUnlockEffect()
    {
        SDB_StageOpenFx.SetActive(true);
        SDB_StageOpenFx.PlayAnimation("stage_open", forced: true);
    }

    public override void OnButtonEvent(Button button)
    {
        if (_stage is null)
            return;
        if (StageState == State.Locked)
        {
            _shake?.Kill(complete: true);
            _shake = Object.Punch(new(ShakeWidth, 0), ShakeSeconds, ShakeSwings);
            return;
        }
        SoundManager.Instance.Play("button", ESoundGroup.SFX_UI);
        WorldMapSceneMain.Instance!.ShowStageReadyPopup(_stage);
    }

    // --- what events give for the stage ------------------------------------------------

    /// <summary>The ruby mine's reward, until the stage is cleared.</summary>
    void ResetSpecialReward(Stage stage)
    {
        var items =
            StageState == State.Clear ? null : WorldMapGameEventHelper.Instance.GetStageRewardItem(stage.StageId);
        AIMG_SpecialReward.SetActive(items is { Length: > 0 });
        if (items is [var item, ..])
            AIMG_SpecialReward.SetSprite($"item_{item.item_type}_{item.item_subId}", "item_3_99", maintainSize: true);
    }

    void ShowGameEventReward(Stage stage)
    {
        var promise = StageState == State.Locked ? null : StageGoods.OnButton(stage);
        OBJ_GameEventReward.SetActive(promise is not null);
        // The ruby mine's reward gives way to them.
        AIMG_SpecialReward.Object.Rect!.Anchored =
            promise is null ? GoodsPlace
            : stage.HasFriends ? AwayFromFriends(HasGoodsBelow ? _goodsAbove : _goodsBelow)
            : GoodsPlace * new Vector2(-1, 1);
        if (promise is null)
            return;
        AIMG_GameEventRewardIcon.SetSprite(promise.Icon, maintainSize: true);
        TXT_GameEventRewardCount.SetActive(promise.Count > 0);
        TXT_GameEventRewardCount.Text = "ITEM_COUNT".Locale(promise.Count);
    }
}
