namespace Zemvora2.WorldMap;

/// <summary>
/// Which part of the map is free: what its bars, banners and boxes leave over. Whatever comes to rest on the map, or shows something there,
/// asks here where it can be seen and pressed.
/// </summary>
public sealed class FreeSight(WorldMapSceneMain map)
{
    const float Gap = 4;

    /// <summary>All that lies over the map now, in the world.</summary>
    List<Box> Covers
    {
        get
        {
            var views = new KzmUI[] { map.TopUI, map.BottomUI, map.BannerUI, map.RewardBox };
            var pictures = views.SelectMany(static view => view.Object.AllInChildren<Image>());
            var boxes = pictures.Where(static picture => picture.IsActiveAndEnabled).Select(BoxOf);
            return [.. boxes, .. Beyond];
        }
    }

    /// <summary>What lies past the bars on both sides; nothing shows between the counters of the upper one either.</summary>
    IEnumerable<Box> Beyond
    {
        get
        {
            var screen = BoxOf(map);
            yield return new(new(screen.Min.X, BoxOf(map.TopUI._coin).Min.Y), new(screen.Max.X, float.MaxValue));
            yield return new(new(screen.Min.X, float.MinValue), new(screen.Max.X, BoxOf(map.BottomUI).Max.Y));
        }
    }

    /// <summary>From the banners at the left to those at the right. They stand still, and all of the map passes below them.</summary>
    public (float Left, float Right) BetweenBanners =>
        (map.BannerUI.RT_LeftSide.InWorld.Max.X, map.BannerUI.RT_RightSide.InWorld.Min.X);

    static Box BoxOf(Behaviour view) => view.Object.Rect!.InWorld;

    /// <summary>
    /// The shortest way up, or down if below 0, that brings these things out from under all covers. When there is no place for all of them,
    /// the last ones stay covered.
    /// </summary>
    public float WayFor(IReadOnlyList<Box> things, float lowest, float highest)
    {
        var covers = Covers;
        for (var count = things.Count; count > 0; count--)
            if (ShortestWay(things.Take(count), covers, lowest, highest) is { } way)
                return way;
        return 0;
    }

    static float? ShortestWay(IEnumerable<Box> things, List<Box> covers, float lowest, float highest)
    {
        // Each thing disappears under each cover of its column, from one way to another.
        var hidden = things
            .SelectMany(thing =>
                covers
                    .Where(thing.SharesColumn)
                    .Select(cover => (From: cover.Min.Y - thing.Max.Y - Gap, To: cover.Max.Y - thing.Min.Y + Gap))
            )
            .ToList();
        return hidden
            .SelectMany(static range => new[] { range.From, range.To })
            .Append(0)
            .Where(way => way >= lowest && way <= highest)
            .Where(way => !hidden.Exists(range => way > range.From && way < range.To))
            .OrderBy(MathF.Abs)
            .Cast<float?>()
            .FirstOrDefault();
    }
}
