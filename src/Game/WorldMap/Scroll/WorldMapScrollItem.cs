using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>One part of an episode with its stages and scenery. It serves whichever episode is in sight.</summary>
[Control("WorldMapScrollItem")]
public sealed class WorldMapScrollItem : Behaviour
{
    Episode? _episode;

    /// <summary>Its place in the episode, from 0.</summary>
    [Word("index")]
    public int Index { get; set; }

    public int SeasonId { get; set; }
    public List<WorldMapStageView> StageViews => field ??= [.. Parts<WorldMapStageView>()];

    /// <summary>The scenery that stands on the land or beside it.</summary>
    public IEnumerable<Scenery> Things => Parts<Scenery>().Where(static scenery => scenery.IsThing);

    public int LocalStageIdBegin => StageViews[0].StageLocalId;
    public int LocalStageIdEnd => StageViews[^1].StageLocalId;
    public int StageCount => StageViews.Count;
    public float ItemViewHeight => Object.Rect!.Height;

    public void SetView(Season season, Episode episode, float y, bool isUnlockingStage)
    {
        if (season.SeasonId != SeasonId || episode == _episode)
            return;
        _episode = episode;
        Object.SetActive(true);
        SetPos(y);
        foreach (var scenery in Parts<Scenery>())
            scenery.SetView(episode);
        foreach (var view in StageViews)
            view.SetView(season, episode, Index, isUnlockingStage);
    }

    /// <summary>The next <see cref="SetView"/> draws it even for the same episode.</summary>
    public void Invalidate() => _episode = null;

    public void Hide()
    {
        Invalidate();
        Object.SetActive(false);
    }

    public void SetPos(float y) => Object.Rect!.Anchored = new(0, y);

    /// <summary>The button that shows the stage now.</summary>
    public WorldMapStageView? GetStageView(int stageId) =>
        _episode is null ? null : StageViews.Find(view => view.StageId == stageId);

    public WorldMapStageView? GetStageViewWithLocalStageId(int localId) =>
        localId >= LocalStageIdBegin && localId <= LocalStageIdEnd ? StageViews[localId - LocalStageIdBegin] : null;

    IEnumerable<T> Parts<T>()
        where T : Behaviour => Object.Children.Select(static child => child.Get<T>()).OfType<T>();
}
