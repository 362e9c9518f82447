using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.Navigation;

/// <summary>The episodes of a world, the newest first.</summary>
[Control("EpisodeNaviTableView", With = "Scroll")]
public sealed class EpisodeNaviTableView : KZMVerticalTableView<EpisodeNaviItemView>
{
    List<Episode> _episodes = [];

    public void SetView(Season season)
    {
        _episodes = [.. season.EpisodesEnumerator.Reverse()];
        SetTotalCellCount(_episodes.Count);
        Refresh();
        LocateCell(_episodes.Count - season.CurrentEpisodeId, ERangeAnchor.CENTER, 0);
    }

    public override void ResetCell(int lineIndex, int cellIndexInLine, ref EpisodeNaviItemView cell) =>
        cell.SetView(_episodes[cell.cellIndex]);
}
