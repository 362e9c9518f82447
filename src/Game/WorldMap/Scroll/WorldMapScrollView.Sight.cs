using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

// What stands beside the road, and what of it has to be in free sight when the map comes to rest.
public sealed partial class WorldMapScrollView
{
    /// <summary>So many stages further on, nothing comes near any more.</summary>
    const int NearStages = 3;

    /// <summary>The arrow and the way that it hops, measured from the middle of its stage.</summary>
    public static readonly Box Arrow = new(new(-22, -96), new(22, -40));

    /// <summary>A closed gate, measured from its middle.</summary>
    static readonly Box _gate = new(new(-46, -50), new(46, 28));

    /// <summary>From where to where the road has room between the columns at the sides.</summary>
    public (float Left, float Right) Road
    {
        get
        {
            var free = OnMap(WorldMapSceneMain.Instance!.Sight.Free);
            return (free.Min.X, free.Max.X);
        }
    }

    /// <summary>
    /// The nearest place to rest for <see cref="Bottom"/> at which nothing lies over these things of the map, and every stage, every sign of an
    /// episode and every friend at its end shows as a whole or not at all.
    /// </summary>
    float RestNear(float bottom, IReadOnlyList<Box> things)
    {
        var (lowest, highest) = Ends;
        bottom = Math.Clamp(bottom, lowest, highest);
        var stages = Enumerable.Range(1, _season.MaxStageId).Select(_season.GetStage).OfType<Stage>().Select(Outline);
        var signs = Enumerable.Range(1, _season.MaxEpisodeId).Select(SignOf);
        var friends = Enumerable.Range(0, _season.MaxEpisodeId + 1).Select(SightOfFriend);
        var way = WorldMapSceneMain.Instance!.Sight.WayFor(
            things.Select(InWorldThen),
            [.. stages.Concat(signs).Concat(friends).Select(InWorldThen)],
            (bottom - highest) * Zoom,
            (bottom - lowest) * Zoom
        );
        return bottom - way / Zoom;

        Box InWorldThen(Box thing) => InWorld(thing) + new Vector2(0, (Bottom - bottom) * Zoom);
    }

    // --- places in the world and on the map -----------------------------------------------

    public Box InWorld(Box onMap)
    {
        var corner = OBJ_world.Rect!.Min;
        return new(OBJ_world.ToWorld(onMap.Min + corner), OBJ_world.ToWorld(onMap.Max + corner));
    }

    public Box OnMap(Box inWorld)
    {
        var corner = OBJ_world.Rect!.Min;
        return new(OBJ_world.ToLocal(inWorld.Min) - corner, OBJ_world.ToLocal(inWorld.Max) - corner);
    }

    /// <summary>Where a part of something lies on the map when the whole stands at that place.</summary>
    Box Part(Behaviour part, SceneObject whole, Vector2 place)
    {
        var middle = whole.WorldPosition2;
        return OnMap(part.Object.Rect!.InWorld) + (place - OnMap(new Box(middle, middle)).Min);
    }

    // --- what stands where ----------------------------------------------------------------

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

    List<Box> ButtonAndGoods(Stage stage)
    {
        var (place, view) = (PlaceOf(stage), HomeOf(stage).View);
        List<Behaviour> parts = [view.CLS_Icons.IMG_icon, view.IMG_star];
        if (stage.StageId <= _season.CurrentStageId && StageGoods.OnButton(stage) is not null)
            parts.AddRange([view.AIMG_GameEventRewardIcon, view.TXT_GameEventRewardCount]);
        return parts.ConvertAll(part => Part(part, view.Object, place));
    }

    Box Outline(Stage stage)
    {
        var parts = ButtonAndGoods(stage);
        return new(
            parts.Select(static part => part.Min).Aggregate(Vector2.Min),
            parts.Select(static part => part.Max).Aggregate(Vector2.Max)
        );
    }

    Box SignOf(int episodeId)
    {
        var hurdle = _curWorldMapSeason.HurdleOf(episodeId);
        return Part(
            hurdle.OBJ_sign.Get<Image>()!,
            hurdle.OBJ_self,
            new(OBJ_world.Rect!.Width / 2, BottomOf(episodeId))
        );
    }

    /// <summary>The friend at the end of an episode.</summary>
    Box SightOfFriend(int episodeId)
    {
        var deco = _curWorldMapSeason.DecoOf(episodeId);
        var middle = OBJ_world.Rect!.Width / 2;
        return Part(deco.SDB_animation, deco.OBJ_self, new(middle, HeightOfDeco(episodeId)));
    }

    /// <summary>The player's marker with its arrow: where it stands, and where it goes next when a stage is about to open.</summary>
    IEnumerable<Box> Player =>
        new[] { MarkedStageId, _season.CurrentStageId }
            .Distinct()
            .Select(_season.GetStage)
            .OfType<Stage>()
            .Where(static stage => stage.Episode is not null)
            .SelectMany(stage => SightsAt(stage).Append(Arrow + PlaceOf(stage)));

    /// <summary>All else that stands round a stage: others with what belongs to them, and the gate that is still closed.</summary>
    IEnumerable<Box> ThingsNear(Stage stage)
    {
        for (var id = stage.StageId - NearStages; id <= stage.StageId + NearStages; id++)
        {
            if (_season.GetStage(id) is not { Episode: not null } near)
                continue;
            foreach (var thing in ButtonAndGoods(near))
                yield return thing;
            if (near.HasFriends && near != stage)
                yield return FriendsAt(near);
        }
        if (stage.EpisodeId >= OpenEpisodeId)
            yield return GateInto(stage.EpisodeId + 1);
    }

    Box FriendsAt(Stage stage) => StageFriendList.Outline + PlaceOf(stage) + HomeOf(stage).View.FriendAlignPos;

    IEnumerable<Box> SceneryNear(Stage stage) =>
        HomeOf(stage).Item.Things.Select(thing => OnMap(thing.Object.Rect!.InWorld));

    Box GateInto(int episodeId)
    {
        var hurdle = _curWorldMapSeason.HurdleOf(episodeId);
        var beginning = new Vector2(OBJ_world.Rect!.Width / 2, BottomOf(episodeId));
        return _gate + Part(hurdle.SDB_animation, hurdle.OBJ_self, beginning).Min;
    }

    /// <summary>From where to where a friend's word can reach before it covers something or leaves the road. The tail is a place on the map.</summary>
    public (float Left, float Right) RoomForWord(Stage stage, Box tail) =>
        RoomBeside(tail, ThingsNear(stage).Concat(Player).Concat(SceneryNear(stage)));

    /// <summary>The same for the player's own word, whose marker stands at a stage.</summary>
    public (float Left, float Right) RoomForOwnWord(Stage stage, Box tail)
    {
        var things = ThingsNear(stage).Append(OnMap(_playerBoxView.Object.Rect!.InWorld));
        return RoomBeside(tail, stage.HasFriends ? things.Append(FriendsAt(stage)) : things);
    }

    (float Left, float Right) RoomBeside(Box tail, IEnumerable<Box> things)
    {
        var (left, right) = Road;
        foreach (var thing in things.Where(thing => thing.Min.Y < tail.Max.Y && tail.Min.Y < thing.Max.Y))
            if (thing.Min.X + thing.Max.X < tail.Min.X + tail.Max.X)
                left = Math.Max(left, thing.Max.X);
            else
                right = Math.Min(right, thing.Min.X);
        return (left, right);
    }

    /// <summary>The marker's badge hangs past the goods of its stage, and its sign at the side where it hides less.</summary>
    void ArrangeMarkerAt(Stage stage)
    {
        _playerBoxView.HangBadge(HomeOf(stage).View.FriendSide);
        var things = ThingsNear(stage).Concat(SceneryNear(stage)).ToList();
        var isRightBetter = HiddenAt(WorldMapStageView.Side.right) <= HiddenAt(WorldMapStageView.Side.left);
        _playerBoxView.HangSign(isRightBetter ? WorldMapStageView.Side.right : WorldMapStageView.Side.left);

        int HiddenAt(WorldMapStageView.Side side)
        {
            _playerBoxView.HangSign(side);
            var sign = Part(_playerBoxView.WordButton, _playerBoxView.Object, MarkerPlaceOf(stage));
            var isPastRoad = sign.Min.X < Road.Left || sign.Max.X > Road.Right;
            return things.Count(sign.Overlaps) + (isPastRoad ? things.Count : 0);
        }
    }
}
