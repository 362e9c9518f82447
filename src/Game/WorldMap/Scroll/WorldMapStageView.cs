using System.Globalization;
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

    static readonly Color[] Outlines = [Color.Clear, Color.Parse("#8A4708"), Color.Parse("#0B5A63")],
        OutlinesInSpace = [Color.Clear, Color.Parse("#7A1E5C"), Color.Parse("#2A2158")];

    const float FriendDistance = 66;

    Stage? _stage;
    StageFriendList? _friends;
    int _curStageId = -1;

    /// <summary>From 1 to 20 inside an episode.</summary>
    [Word("stageLocalId")]
    public int StageLocalId { get; set; }
    public State StageState { get; private set; } = State.Dirty;
    public int StageId => _stage?.StageId ?? -1;

    /// <summary>isUnlocking: the stage before the current one still counts as current, until the player's marker moves on.</summary>
    public void SetView(Season season, Episode episode, bool isUnlocking)
    {
        _curStageId = season.CurrentStageId - (isUnlocking ? 1 : 0);
        _stage = season.GetStage(episode.BeginStageId + StageLocalId - 1);
        Object.SetActive(_stage is not null);
        if (_stage is not null)
            SetState(State.Dirty);
    }

    /// <summary>Dirty: as the player's progress says.</summary>
    public void SetState(State state)
    {
        if (_stage is not { Season: { } season } stage)
            return;
        StageState =
            state != State.Dirty ? state
            : _curStageId < stage.StageId ? State.Locked
            : _curStageId == stage.StageId ? State.Current
            : State.Clear;
        IMG_icon.Sprite = Assets.Sprite(
            $"map_button_{season.WorldType.ToString().ToLowerInvariant()}{(stage.IsQepStage ? "_qep" : "")}_{StageState.ToString().ToLowerInvariant()}"
        );
        TXT_level.SetActive(StageState != State.Locked);
        TXT_level.Text = stage.StageId.ToString(CultureInfo.InvariantCulture);
        TXT_level.OutlineColor = (season.WorldType == EWorldType.SPACE ? OutlinesInSpace : Outlines)[(int)StageState];
        IMG_star.SetActive(StageState == State.Clear);
        IMG_star.Sprite = Assets.Sprite($"map_stars_{Math.Clamp(stage.StarCount, 0, 3)}");
        SDB_CurStageFx_Light.SetActive(StageState == State.Current);
        _btnSelf.Get<ButtonScaler>()!.buttonScale = StageState == State.Locked ? 1 : 1.1f;
        ResetSpecialReward(stage);
        ShowGameEventReward(stage);
        ShowFriends(stage);
    }

    /// <summary>Friends stand towards the middle of the map, unless a neighbouring stage's markers need that room.</summary>
    [Word("friendsOutside")]
    public bool HasFriendsOutside { get; set; }

    /// <summary>1 when the middle of the map lies to the right, else -1.</summary>
    public float Inwards => Object.Rect!.Anchored.X < Camera.Frame.X / 2 ? 1 : -1;

    /// <summary>Where friends stand, from the stage's middle.</summary>
    public Vector2 FriendAlignPos => new(FriendDistance * (HasFriendsOutside ? -Inwards : Inwards), 0);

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
        if (_stage is null || StageState == State.Locked)
            return;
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
        if (promise is null)
            return;
        AIMG_GameEventRewardIcon.SetSprite(promise.Icon, maintainSize: true);
        TXT_GameEventRewardCount.SetActive(promise.Count > 0);
        TXT_GameEventRewardCount.Text = "ITEM_COUNT".Locale(promise.Count);
    }
}
