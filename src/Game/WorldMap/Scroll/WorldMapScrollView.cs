using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>
/// The long map of one world, with its first episode at the bottom. There are views for the parts of one episode only; those that leave
/// one side come in again at the other, as parts of the next episode. Heights count from the beginning of the road.
/// </summary>
public sealed partial class WorldMapScrollView : KzmUI
{
    /// <summary>A part of an episode.</summary>
    public sealed partial class WorldMapScrollItem
    {
        public Episode? Episode { get; set; }
    }

    /// <summary>The friends at the borders sleep, wake up, and are free.</summary>
    readonly record struct FriendAnimations(string Asleep, string Waking, string Free);

    static readonly FriendAnimations OnIsland = new("ice_idle", "ice_off", "normal_idle"),
        InSpace = new("not_cleared", "clear_animation", "cleared");
    FriendAnimations Animations => _season.WorldType == EWorldType.SPACE ? InSpace : OnIsland;

    /// <summary>What stands where an episode begins: the gate into it, the clouds over it while it is closed, and the friend whom the end of the episode before sets free.</summary>
    public sealed partial class EpisodeBorder
    {
        public int EpisodeId { get; set; } = -1;
    }

    Season _season = null!;
    Stage _stage = null!;
    bool _isOnUnlockEpisodeDirecting,
        _isOnUnlockStageDirecting;
    int _shownItemIndexBegin = -1;

    /// <summary>The player's marker is on its way, or about to set out; then the other world must wait.</summary>
    public bool isMovingNextStage { get; set; }

    float ItemHeight => _items[0].OBJ_self.Rect!.Height;
    float EpisodeHeight => ItemHeight * _items.Count;
    float ViewHeight => _scrollRect.Viewport.Rect!.Height;

    /// <summary>Below the road's beginning there is some room for the bar.</summary>
    float Foot => OBJ_world.Rect!.Anchored.Y;

    /// <summary>Takes all touches away from the map.</summary>
    public bool LockedTouch
    {
        get => IMG_raycastBlocker.Object.ActiveSelf;
        set => IMG_raycastBlocker.SetActive(value);
    }

    /// <summary>The height at the lower edge of the screen; it stays on the map.</summary>
    public float Bottom
    {
        get => _scrollRect.Range - _scrollRect.Location - Foot;
        set
        {
            _scrollRect.Stop();
            _scrollRect.Location = Math.Clamp(_scrollRect.Range - value - Foot, 0, _scrollRect.Range);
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
        WorldMapGameEventHelper.Instance.OnRefresh += Redraw;
    }

    protected override void OnDestroy() => WorldMapGameEventHelper.Instance.OnRefresh -= Redraw;

    /// <summary>Shows a world around one of its stages. What is about to be unlocked still looks closed.</summary>
    public void SetView(EWorldType world, int stageId, bool withUnlockEpisode, bool withUnlockStage)
    {
        _season = StageManager.Instance.GetSeason(world);
        _stage = _season.GetStage(stageId)!;
        (_isOnUnlockEpisodeDirecting, _isOnUnlockStageDirecting, isMovingNextStage) = (
            withUnlockEpisode,
            withUnlockStage,
            false
        );
        _scrollRect.ContentSize = EpisodeHeight * _season.MaxEpisodeId + ItemHeight + Foot;
        RT_end.Anchored = new(0, EpisodeHeight * _season.MaxEpisodeId);
        _dailyStage.SetView();
        // Whoever has done it all sees the end of the road.
        var isEnd = !withUnlockEpisode && _stage.StageId == _season.MaxStageId && _stage.StarCount > 0;
        Bottom = PlaceOf(_stage).Y + (isEnd ? ItemHeight : 0) - ViewHeight / 2;
        Redraw();
        PlaceMarker();
        _playerBoxView.WorldType = world;
        _playerBoxView.Init();
        if (withUnlockEpisode || withUnlockStage)
            _playerBoxView.StopGlitter();
    }

    /// <summary>Where a stage's button lies on the map.</summary>
    public Vector2 PlaceOf(Stage stage)
    {
        var localId = (stage.StageId - 1) % Stage.StageCountByEpisode + 1;
        var item = _items.FindIndex(item => item._stageViews.Exists(view => view.StageLocalId == localId));
        var button = _items[item]._stageViews.Find(view => view.StageLocalId == localId)!.Object.Rect!.Anchored;
        return button
            + new Vector2(0, EpisodeHeight * ((stage.StageId - 1) / Stage.StageCountByEpisode) + ItemHeight * item);
    }

    /// <summary>The button that shows the stage now; none when the stage is far away.</summary>
    public WorldMapStageView? GetStageView(int stageId) =>
        _items
            .SelectMany(static item => item._stageViews)
            .FirstOrDefault(view => view.StageId == stageId && view.IsActiveAndEnabled);

    void PlaceMarker()
    {
        var current = _season.CurrentStageId - (_isOnUnlockStageDirecting || _season.IsAllStageCleared ? 1 : 0);
        var stage = _season.GetStage(current);
        _playerBoxView.SetActive(stage is not null);
        if (stage is not null)
            _playerBoxView.StandOn(PlaceOf(stage));
    }

    // --- what comes into sight ---------------------------------------------------------

    void Redraw()
    {
        if (_season is null)
            return;
        _shownItemIndexBegin = -1;
        foreach (var item in _items)
            item.Episode = null;
        foreach (var border in _borders)
            border.EpisodeId = -1;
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
        for (var i = first; i < first + _items.Count; i++)
            ShowItem(_items[i % _items.Count], _season.GetEpisode(i / _items.Count + 1), i * ItemHeight);
        var border = first / _items.Count;
        for (var i = border; i < border + _borders.Count; i++)
            ShowBorder(_borders[i % _borders.Count], i);
    }

    /// <summary>There are no parts beyond the last episode.</summary>
    void ShowItem(WorldMapScrollItem item, Episode? episode, float height)
    {
        item.OBJ_self.SetActive(episode is not null);
        if (item.Episode == episode || episode is null)
            return;
        item.Episode = episode;
        item.OBJ_self.Rect!.Anchored = new(0, height);
        foreach (var stage in item._stageViews)
            stage.SetView(_season, episode, _isOnUnlockStageDirecting);
    }

    /// <summary>The one above the episode of that number; the road begins above episode 0.</summary>
    void ShowBorder(EpisodeBorder border, int episodeId)
    {
        if (border.EpisodeId == episodeId)
            return;
        border.EpisodeId = episodeId;
        border.OBJ_self.Rect!.Anchored = new(0, EpisodeHeight * episodeId);
        // While the next episode opens, the player is still in the one before.
        var current =
            _season.CurrentEpisodeId
            - (_isOnUnlockEpisodeDirecting && _season.CurrentEpisodeId > _stage.EpisodeId ? 1 : 0);
        var (isEnd, isOpen) = (episodeId >= _season.MaxEpisodeId, episodeId < current);
        border.CG_blinds.Alpha = isEnd || isOpen ? 0 : 1;
        border.SDB_friend.SetActive(!isEnd);
        border.SDB_hurdle.SetActive(!isEnd && episodeId > 0);
        border.SDB_friend.PlayAnimation(isOpen ? Animations.Free : Animations.Asleep);
        border.SDB_hurdle.PlayAnimation(isOpen ? "unlocked" : "locked", forced: true);
        PlaceGate(border, isOpen);
    }

    /// <summary>A closed gate stands over the clouds, an open one behind the stages beside it.</summary>
    static void PlaceGate(EpisodeBorder border, bool isOpen) => border.SDB_hurdle.Object.Depth = isOpen ? 1 : -1;
}
