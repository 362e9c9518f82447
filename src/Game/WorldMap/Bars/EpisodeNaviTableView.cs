/*
 * Lists the episodes of the shown world in reverse and centres the current one. SetView stores the
 * list and its count before it refreshes, because ResetCell finds a cell's episode by its index
 * there.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Managers;

namespace Zemvora2.WorldMap.Navigation;

/// <summary>The episodes of a world, the newest first.</summary>
[Control("EpisodeNaviTableView", With = "Scroll")]
public sealed class EpisodeNaviTableView : KZMVerticalTableView<EpisodeNaviItemView>
{
    List<Episode> _episodes = [];

    public void SetView()
    {
        var season = StageManager.Instance.GetSeason(WorldMapSceneMain.WorldType);
        _episodes = [.. season.EpisodesEnumerator.Where(static episode => episode.EndStageId > 0).Reverse()];
        SetTotalCellCount(_episodes.Count);
        Refresh();
        // With 20 episodes numbered from 1 and 18 as the current one, this is index 2: the list
        // starts 20, 19, 18.
        LocateCell(_episodes.Count - season.CurrentEpisodeId, ERangeAnchor.CENTER, 0);
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref EpisodeNaviItemView cell)
    {
        cell.SetActive(cell.cellIndex < _episodes.Count);
        if (cell.cellIndex < _episodes.Count)
            cell.SetView(_episodes[cell.cellIndex]);
    }
}
