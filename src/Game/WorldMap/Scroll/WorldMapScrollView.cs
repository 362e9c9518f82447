using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>
/// The long map of one world, with its first episode at the bottom. There are views for the parts of one episode only; those that leave
/// one side come in again at the other, as parts of the next episode. Heights count from the beginning of the road.
/// </summary>
public sealed partial class WorldMapScrollView : KzmUI
{
    /// <summary>The friend at an episode's end breaks free, is still caught, or is free.</summary>
    public enum EDecoAniType
    {
        Unlock,
        Locked,
        Cleared,
    }

    const int Nothing = -1;

    /// <summary>Above the road's end there is some more to see, so that the bar doesn't lie over what stands there.</summary>
    const float Head = 180;

    /// <summary>The friend of the last episode stands so much lower than the others: there the road's end has its place.</summary>
    const float LastFriendDrop = 222;

    static readonly Dictionary<EWorldType, string[]> _decoAnimationNames = new()
    {
        [EWorldType.ISLAND] = ["ice_off", "ice_idle", "normal_idle"],
        [EWorldType.SPACE] = ["clear_animation", "not_cleared", "cleared"],
    };

    // What the map was last centred on.
    Season _season = null!;
    Stage _stage = null!;

    bool _isOnUnlockEpisodeDirecting;
    bool _isOnUnlockStageDirecting;
    int _shownItemIndexBegin = Nothing;

    /// <summary>The episode that each slot of the ring of borders shows.</summary>
    int[] _currentHurdleEpisodes = [];

    /// <summary>The player's marker is on its way, or about to set out; then the other world must wait.</summary>
    public bool isMovingNextStage { get; set; }

    IReadOnlyList<WorldMapScrollItem> Items => _curWorldMapSeason.Items;
    float ItemHeight => Items[0].ItemViewHeight;
    float EpisodeHeight => ItemHeight * Items.Count;

    /// <summary>The map is drawn smaller than it is measured, so that its road runs between the banners of both sides.</summary>
    float Zoom => OBJ_world.Scale.X;

    /// <summary>How much of the map the screen shows.</summary>
    public float ViewHeight => _scrollRect.Viewport.Rect!.Height / Zoom;

    /// <summary>Below the road's beginning there is some room for the bar.</summary>
    float Foot => OBJ_world.Rect!.Anchored.Y / Zoom;

    /// <summary>The lowest and the highest place for <see cref="Bottom"/>.</summary>
    (float Lowest, float Highest) Ends => (-Foot, _scrollRect.Range / Zoom - Foot);

    /// <summary>Takes all touches away from the map.</summary>
    public bool LockedTouch
    {
        get => IMG_raycastBlocker.Object.ActiveSelf;
        set => IMG_raycastBlocker.SetActive(value);
    }

    /// <summary>The height at the lower edge of the screen; it stays on the map.</summary>
    public float Bottom
    {
        get => Ends.Highest - _scrollRect.Location / Zoom;
        set
        {
            _scrollRect.Stop();
            _scrollRect.Location = Math.Clamp((Ends.Highest - value) * Zoom, 0, _scrollRect.Range);
        }
    }

    protected override void OnCreate()
    {
        _scrollRect.FitsContent = false;
        _scrollRect.Get<ScrollBar>()!.IsEnabled = false; // the road itself shows how far one is
        Object.Add<StageFriendListFoldMachine>();
        _scrollRect.Moved += OnScrollValueChanged;
        // A part of the map that is read when it comes into sight would make it stutter.
        foreach (var image in Object.AllInChildren<Image>())
            image.Sprite?.Page?.ReadAhead();
        WorldMapGameEventHelper.Instance.OnRefresh += Refresh;
        Me.Instance.OnChangedMyWord += Refresh;
    }

    protected override void OnDestroy()
    {
        WorldMapGameEventHelper.Instance.OnRefresh -= Refresh;
        Me.Instance.OnChangedMyWord -= Refresh;
    }

    /// <summary>Shows a world around one of its stages. What is about to be unlocked still looks closed.</summary>
    public void SetView(EWorldType world, int stageId, bool withUnlockEpisode, bool withUnlockStage)
    {
        if (FindTarget(world, stageId) is not { } stage)
            return;
        _unlockDirectingCo?.Stop();
        (_season, _stage) = (stage.Season!, stage);
        (_isOnUnlockEpisodeDirecting, _isOnUnlockStageDirecting) = (withUnlockEpisode, withUnlockStage);
        isMovingNextStage = false;

        _playerBoxView.WorldType = world;
        _playerBoxView.Init();
        if (withUnlockEpisode || withUnlockStage)
            _playerBoxView.StopGlitter();

        InitBasicValues();
        _scrollRect.ContentSize = (EpisodeHeight * _season.MaxEpisodeId + ItemHeight + Foot + Head) * Zoom;
        _curWorldMapSeason.SetEnd(EpisodeHeight * _season.MaxEpisodeId);
        SetScrollToTargetStage();
        ResetPlayerBoxView();
        ResetArrowBoxView();
        OnRefreshGameEvent(); // friends' words make way for the player's
    }

    static Stage? FindTarget(EWorldType world, int stageId)
    {
        const string Missing = "[WorldMapScrollView.SetView] Do not found ClientDatas.";
        if (world is not (EWorldType.ISLAND or EWorldType.SPACE))
            Log.Error($"{Missing}Season. world:{world}");
        else if (StageManager.Instance.GetStage(world, stageId) is not { } stage)
            Log.Error($"{Missing}Stage. world:{world}, stageId:{stageId}");
        else if (stage.Episode is null)
            Log.Error($"{Missing}Episode. world:{world}, episodeId:{Season.GetEpisodeId(stageId)}, stageId:{stageId}");
        else
            return stage;
        return null;
    }

    void InitBasicValues()
    {
        foreach (var item in Items)
            item.SeasonId = _season.SeasonId;
        _currentHurdleEpisodes = [.. Enumerable.Repeat(Nothing, _curWorldMapSeason.SlotCount)];
    }

    /// <summary>Whoever has done it all sees the end of the road.</summary>
    void SetScrollToTargetStage()
    {
        var isEnd = !_isOnUnlockEpisodeDirecting && _stage.StageId == _season.MaxStageId && _stage.StarCount > 0;
        var middle = PlaceOf(_stage).Y + (isEnd ? ItemHeight : 0);
        var sights = SightsAt(_stage);
        if (_isOnUnlockEpisodeDirecting)
            sights.Insert(0, SightOfFriend(_stage.EpisodeId));
        Bottom = RestNear(middle - ViewHeight / 2, sights);
    }

    // --- places ------------------------------------------------------------------------

    /// <summary>The button that shows the stage now; none when the stage is far away.</summary>
    public WorldMapStageView? GetStageView(int stageId) =>
        Items.Select(item => item.GetStageView(stageId)).FirstOrDefault(static view => view is not null);

    /// <summary>Where a stage's button lies on the map, in sight or not.</summary>
    public Vector2 PlaceOf(Stage stage)
    {
        var (item, view) = HomeOf(stage);
        return view.RectTransform.Anchored + new Vector2(0, BottomOf(stage.EpisodeId) + ItemHeight * item.Index);
    }

    Vector2 MarkerPlaceOf(Stage stage) => PlaceOf(stage) + HomeOf(stage).View.PlayerBoxAlignPos;

    /// <summary>The part and the button that show a stage when it comes into sight.</summary>
    (WorldMapScrollItem Item, WorldMapStageView View) HomeOf(Stage stage)
    {
        var localId = (stage.StageId - 1) % Stage.StageCountByEpisode + 1;
        var item = Items.First(item => localId <= item.LocalStageIdEnd);
        return (item, item.GetStageViewWithLocalStageId(localId)!);
    }

    float BottomOf(int episodeId) => EpisodeHeight * (episodeId - 1);

    // --- the player's marker -----------------------------------------------------------

    int MarkedStageId => _season.CurrentStageId - (_isOnUnlockStageDirecting || _season.IsAllStageCleared ? 1 : 0);

    void ResetPlayerBoxView()
    {
        var stage = _season.GetStage(MarkedStageId);
        _playerBoxView.SetActive(stage?.Episode is not null);
        if (stage?.Episode is null)
        {
            var fault = stage is null ? "Not found stage." : "user episode is higher than episode_config.";
            Log.Error(
                $"[worldMapScrollView.ResetPlayerBoxView] {fault} season: {_season.SeasonId}, stageid: {MarkedStageId}"
            );
            return;
        }
        ArrangeMarkerAt(stage);
        _playerBoxView.StandOn(MarkerPlaceOf(stage));
        _playerBoxView.Stage = stage;
        _playerBoxView.RefreshMpsPos();
    }

    void ResetArrowBoxView()
    {
        _arrowBoxView.SetActive(_playerBoxView.IsActiveAndEnabled);
        if (_season.GetStage(MarkedStageId) is { } stage)
            RT_arrow.Anchored = PlaceOf(stage);
    }

    // --- what comes into sight ---------------------------------------------------------

    /// <summary>What the events give or the player says may have changed. Friends' words make way for the player's.</summary>
    void Refresh()
    {
        _playerBoxView.Init();
        OnRefreshGameEvent();
    }

    /// <summary>Draws all stages anew: what the events give for them may have changed.</summary>
    void OnRefreshGameEvent()
    {
        _shownItemIndexBegin = Nothing;
        foreach (var item in Items)
            item.Invalidate();
        OnScrollValueChanged();
    }

    void OnScrollValueChanged()
    {
        if (_season is null)
            return;
        var first = Math.Max(0, (int)(Bottom / ItemHeight));
        if (first == _shownItemIndexBegin)
            return;
        _shownItemIndexBegin = first;
        ResetStages(first);
        ResetDecoAndHurdle(Math.Min(first / Items.Count + 1, _season.MaxEpisodeId));
    }

    /// <summary>first: the lowest part in sight, counted over all episodes.</summary>
    void ResetStages(int first)
    {
        for (var part = first; part < first + Items.Count; part++)
        {
            var item = Items[part % Items.Count];
            if (_season.GetEpisode(part / Items.Count + 1) is { } episode)
                item.SetView(_season, episode, part * ItemHeight, _isOnUnlockStageDirecting);
            else
                item.Hide();
        }
    }

    /// <summary>The last episode whose gate is open. While the next one opens, the player is still in the one before.</summary>
    int OpenEpisodeId
    {
        get
        {
            var isHeldBack = _isOnUnlockEpisodeDirecting && !IsAtLastStage;
            return _season.CurrentEpisodeId - (isHeldBack ? 1 : 0);
        }
    }

    /// <summary>The ring serves the episode in sight and its neighbours.</summary>
    void ResetDecoAndHurdle(int episodeInSight)
    {
        foreach (var episodeId in Enumerable.Range(episodeInSight - 1, _currentHurdleEpisodes.Length))
        {
            var slot = episodeId % _currentHurdleEpisodes.Length;
            if (_currentHurdleEpisodes[slot] == episodeId)
                continue;
            _currentHurdleEpisodes[slot] = episodeId;
            ResetDeco(episodeId);
            var hurdle = _curWorldMapSeason.HurdleOf(episodeId);
            if (_season.GetEpisode(episodeId) is { EpisodeId: > 0 } episode)
                hurdle.SetView(episode, BottomOf(episodeId), isLocked: episodeId > OpenEpisodeId);
            else
                hurdle.OBJ_self.SetActive(false);
        }
    }

    void ResetDeco(int episodeId)
    {
        var deco = _curWorldMapSeason.DecoOf(episodeId);
        deco.OBJ_self.SetActive(episodeId <= _season.MaxEpisodeId);
        deco.OBJ_self.Rect!.Anchored = new(0, HeightOfDeco(episodeId));
        // The last episode stays the current one when it is done.
        var isFree = episodeId < OpenEpisodeId || (_season.IsAllStageCleared && !_isOnUnlockEpisodeDirecting);
        PlayDeco(episodeId, isFree ? EDecoAniType.Cleared : EDecoAniType.Locked);
    }

    float HeightOfDeco(int episodeId) => BottomOf(episodeId) - (episodeId == _season.MaxEpisodeId ? LastFriendDrop : 0);

    void PlayDeco(int episodeId, EDecoAniType type) =>
        _curWorldMapSeason
            .DecoOf(episodeId)
            .SDB_animation.PlayAnimation(_decoAnimationNames[_season.WorldType][(int)type]);
}
