namespace Zemvora2.WorldMap;

/// <summary>
/// Which part of the map is free. One bar lies above it and one below; all else that lies over it stands in a column at either side. Between
/// them runs the road, with everything that stands beside it. Whatever comes to rest on the map, or shows something there, asks here.
/// </summary>
public sealed class FreeSight(WorldMapSceneMain map)
{
    const float Gap = 4;

    /// <summary>What the bars and the columns leave over, in the world.</summary>
    public Box Free =>
        new(
            new(map.BannerUI.RT_LeftSide.InWorld.Max.X, BoxOf(map.BottomUI).Max.Y),
            new(map.BannerUI.RT_RightSide.InWorld.Min.X, BoxOf(map.TopUI.IMG_bar).Min.Y)
        );

    static Box BoxOf(Behaviour view) => view.Object.Rect!.InWorld;

    /// <summary>
    /// The shortest way up, or down if below 0, that brings these things out from under the bars, and leaves none of the others cut by the edge
    /// of a bar. When there is no place for all that, others may be cut, first by the upper bar, and then the last things stay covered.
    /// </summary>
    public float WayFor(IEnumerable<Box> things, IReadOnlyList<Box> others, float lowest, float highest)
    {
        var (low, high) = (Free.Min.Y, Free.Max.Y);
        List<List<Range>> bans =
        [
            [new(float.NegativeInfinity, lowest), new(highest, float.PositiveInfinity)],
            .. things.Select(thing => new List<Range>
            {
                new(float.NegativeInfinity, low - thing.Min.Y + Gap),
                new(high - thing.Max.Y - Gap, float.PositiveInfinity),
            }),
            [.. others.Select(other => CutBy(low, other))],
            [.. others.Select(other => CutBy(high, other))],
        ];
        for (; bans.Count > 0; bans.RemoveAt(bans.Count - 1))
            if (ShortestWay([.. bans.SelectMany(static ban => ban)]) is { } way)
                return way;
        return 0;
    }

    static Range CutBy(float edge, Box thing) => new(edge - thing.Max.Y - Gap, edge - thing.Min.Y + Gap);

    static float? ShortestWay(List<Range> banned) =>
        banned
            .SelectMany(static range => new[] { range.From, range.To })
            .Append(0)
            .Where(way => !banned.Exists(range => way > range.From && way < range.To))
            .Where(float.IsFinite)
            .OrderBy(MathF.Abs)
            .Cast<float?>()
            .FirstOrDefault();

    /// <summary>Ways on which something would lie wrong.</summary>
    readonly record struct Range(float From, float To);
}
