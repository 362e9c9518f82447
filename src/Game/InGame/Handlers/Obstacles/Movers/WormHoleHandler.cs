namespace Zemvora2;

/// <summary>All holes open when a stripe reaches one of them, and close at the end of the turn.</summary>
public sealed class WormHoleHandler : UnhurtHandler
{
    List<ObstacleWormHole> ActiveHoles => GetActiveObstacles<ObstacleWormHole>();

    public void SetExplode() => ActiveHoles.ForEach(static hole => hole.Open());

    public List<int> GetOtherWormHoleList(int index) =>
        [.. ActiveHoles.Select(static hole => hole.Index).Where(cell => cell != index)];

    /// <summary>The cells that a stripe reaches behind the other holes.</summary>
    public List<int> GetExplodeList(int index, EDir dir) =>
        [.. GetOtherWormHoleList(index).SelectMany(hole => RangeFrom(hole, dir).Where(cell => cell != hole))];

    List<int> RangeFrom(int hole, EDir dir) =>
        dir is EDir.LEFT or EDir.RIGHT
            ? LayerBlock!.GetHorizontalBlockIndexs(hole, oneDir: dir)
            : LayerBlock!.GetVerticalBlockIndexs(hole, oneDir: dir);

    /// <summary>A bullet has reached the hole of the cell, and flies on from all others.</summary>
    public void Action(int index, EDir dir)
    {
        foreach (var hole in ActiveHoles)
        {
            hole.Action(isInput: hole.Index == index);
            if (hole.Index != index)
                GameEngine.gameEffector.DisplayRedirectedBullet(hole.Index, dir, isPassedWormHole: true);
        }
    }

    public override void Reset()
    {
        base.Reset();
        foreach (var hole in ActiveHoles.Where(static hole => hole.isOpen))
            hole.Close();
    }
}
