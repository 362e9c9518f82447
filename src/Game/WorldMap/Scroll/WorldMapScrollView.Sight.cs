using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

// What has to be in free sight when the map comes to rest.
public sealed partial class WorldMapScrollView
{
    /// <summary>The arrow and the way that it hops, measured from the middle of its stage.</summary>
    static readonly Box _arrow = new(new(-22, -96), new(22, -40));

    /// <summary>A gate, measured from its middle.</summary>
    static readonly Box _gate = new(new(-72, -88), new(72, 48));

    /// <summary>The nearest place to rest for <see cref="Bottom"/> at which nothing lies over these things of the map.</summary>
    float RestNear(float bottom, IReadOnlyList<Box> things)
    {
        var (lowest, highest) = (-Foot, _scrollRect.Range - Foot);
        bottom = Math.Clamp(bottom, lowest, highest);
        var corner = OBJ_world.ToWorld(OBJ_world.Rect!.Min) + new Vector2(0, Bottom - bottom);
        var way = WorldMapSceneMain.Instance!.Sight.WayFor(
            [.. things.Select(thing => thing + corner)],
            bottom - highest,
            bottom - lowest
        );
        return bottom - way;
    }

    /// <summary>Moves the map when something has come to lie over the player since it was drawn; null when all is well.</summary>
    public Tween? ReturnToSight()
    {
        if (_season?.GetStage(MarkedStageId) is not { Episode: not null } stage)
            return null;
        var isOnScreen = MathF.Abs(PlaceOf(stage).Y - Bottom - ViewHeight / 2) < ViewHeight / 2;
        var rest = isOnScreen ? RestNear(Bottom, SightsAt(stage)) : Bottom;
        return MathF.Abs(rest - Bottom) < 1 ? null : ScrollTo(rest);
    }

    /// <summary>The sign at the marker keeps clear of the road to the next stage.</summary>
    void HangSignAt(Stage stage) =>
        _playerBoxView.HangSign(
            atLeft: _season.GetStage(stage.StageId + 1) is { Episode: not null } next
                && PlaceOf(next).X > PlaceOf(stage).X
        );

    /// <summary>The player's marker on a stage, and the stage with its goods; the most important come first.</summary>
    List<Box> SightsAt(Stage stage)
    {
        var (marker, place) = (_playerBoxView, MarkerPlaceOf(stage));
        return
        [
            Part(marker, marker.Object, place),
            .. ButtonAndGoods(stage),
            Part(marker.WordButton, marker.Object, place),
        ];
    }

    IEnumerable<Box> ButtonAndGoods(Stage stage)
    {
        var (place, view) = (PlaceOf(stage), HomeOf(stage).View);
        Behaviour[] parts =
        [
            view.IMG_icon,
            view.IMG_star,
            view.AIMG_GameEventRewardIcon,
            view.TXT_GameEventRewardCount,
        ];
        return parts.Select(part => Part(part, view.Object, place));
    }

    /// <summary>
    /// From where to where a friend's word can reach, in the world, before it covers the player, a stage or what that gives. It keeps out
    /// from under the banners too, if that leaves room for its width.
    /// </summary>
    public (float Left, float Right) RoomForWord(Stage stage, Box tail, float width)
    {
        var map = OBJ_world.Rect!.InWorld;
        var (left, right) = (map.Min.X, map.Max.X);
        for (var id = stage.StageId - 2; id <= stage.StageId + 2; id++)
        {
            if (id == stage.StageId || _season.GetStage(id) is not { Episode: not null } neighbour)
                continue;
            var sights = id == _season.CurrentStageId ? SightsAt(neighbour) : ButtonAndGoods(neighbour);
            foreach (var sight in sights.Select(sight => sight + map.Min))
            {
                if (sight.Min.Y >= tail.Max.Y || sight.Max.Y <= tail.Min.Y)
                    continue;
                if (sight.Max.X < tail.Max.X)
                    left = Math.Max(left, sight.Max.X);
                else
                    right = Math.Min(right, sight.Min.X);
            }
        }
        var banners = WorldMapSceneMain.Instance!.Sight.BetweenBanners;
        var (freeLeft, freeRight) = (Math.Max(left, banners.Left), Math.Min(right, banners.Right));
        return freeRight - freeLeft >= width ? (freeLeft, freeRight) : (left, right);
    }

    /// <summary>Whether a friend's word would meet the closed gate behind their episode, or the arrow at the player's stage.</summary>
    public bool IsInTheWay(Box word, Stage stage)
    {
        word += -OBJ_world.Rect!.InWorld.Min;
        if (
            _season.GetStage(_season.CurrentStageId) is { Episode: not null } next
            && word.Overlaps(_arrow + PlaceOf(next))
        )
            return true;
        var hurdle = _curWorldMapSeason.HurdleOf(stage.EpisodeId + 1);
        var gate = Part(
            hurdle.SDB_animation,
            hurdle.OBJ_self,
            new(OBJ_world.Rect.Width / 2, BottomOf(stage.EpisodeId + 1))
        );
        return stage.EpisodeId >= _season.CurrentEpisodeId && word.Overlaps(_gate + gate.Min);
    }

    /// <summary>The friend at the end of an episode.</summary>
    Box SightOfFriend(int episodeId)
    {
        var deco = _curWorldMapSeason.DecoOf(episodeId);
        var middle = OBJ_world.Rect!.Width / 2;
        return Part(deco.SDB_animation, deco.OBJ_self, new(middle, HeightOfDeco(episodeId)));
    }

    /// <summary>Where a part of something lies on the map when the whole stands at that place.</summary>
    static Box Part(Behaviour part, SceneObject whole, Vector2 place)
    {
        var box = part.Object.Rect!.InWorld;
        return new Box(whole.ToLocal(box.Min), whole.ToLocal(box.Max)) + place;
    }
}
