using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>The views that a world's map is put together from: the parts of one episode, the end of the road, and a ring of borders.</summary>
public sealed partial class WorldMapSeason : KzmUI
{
    /// <summary>Where an episode begins: its name, the gate, and the clouds over it while it is closed.</summary>
    public sealed partial class Hurdle
    {
        public void SetView(Episode episode, float y, bool isLocked)
        {
            OBJ_self.SetActive(true);
            OBJ_self.Rect!.Anchored = new(0, y);
            TXT_episode.Text = $"EPISODE {episode.EpisodeId}";
            TXT_name.Text = Scenery.NameOf(episode);
            SDB_animation.SetActive(episode.EpisodeId > 1);
            SetLocked(isLocked);
        }

        public void SetLocked(bool isLocked)
        {
            _blinds.SetActive(isLocked);
            SDB_animation.PlayAnimation(isLocked ? "locked" : "unlocked", forced: true);
            SDB_animation.Object.Depth = -1;
        }

        /// <summary>In front of all else that stands there.</summary>
        public void PlayUnlock()
        {
            SDB_animation.PlayAnimation("unlock", forced: true);
            SDB_animation.Object.Depth = -3;
        }
    }

    public IReadOnlyList<WorldMapScrollItem> Items => _items;
    public int SlotCount => _mainDecos.Count;

    protected override void OnCreate()
    {
        foreach (var hurdle in _hurdles)
            hurdle.OBJ_sign.Add<PassingPlate>();
        _dailyStage.IMG_plate.Object.Add<PassingPlate>();
    }

    public Deco DecoOf(int episodeId) => _mainDecos[episodeId % SlotCount];

    public Hurdle HurdleOf(int episodeId) => _hurdles[episodeId % SlotCount];

    public void SetEnd(float y)
    {
        RT_end.Anchored = new(0, y);
        _dailyStage.SetView();
    }
}
