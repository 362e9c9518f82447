/*
 * Measures the map scene with rectangles in world coordinates, to find whatever covers, cuts or
 * touches something that the player must see or press. Most tests fill the map with banners, walk
 * through the stages with Reach and SetView, step the app once and then compare boxes. The Check
 * methods do not assert but add a sentence to _faults, and the test compares that list with an
 * empty one at its end, so one run tells of all faults together. PresentStages is the common walk,
 * and its loop body runs while the stage it yields is the present one.
 */
using Zemvora2.ClientDatas;
using Zemvora2.Common;
using Zemvora2.WorldMap.WorldMapScroll;
using Zemvora2.WorldMapBanner;

namespace Zemvora2.Tests;

/// <summary>Whatever lies over the map, a player who comes there sees where they are, and what has just happened.</summary>
public sealed class FreeSightTests : GameTest
{
    /// <summary>The calendar never has more at once; the content builder sees to that.</summary>
    const int MostAtLeft = 5,
        MostAtRight = 4;

    /// <summary>So much wider than its portrait is the head of the player's marker.</summary>
    const float HeadToPortrait = 1.5f;

    /// <summary>
    /// Filled during a test and compared with an empty list at its end. xUnit makes a new object
    /// for each case, so no faults are carried over from another one.
    /// </summary>
    readonly List<string> _faults = [];

    public FreeSightTests()
    {
        // Both lines must come before a test starts the map, which then finds every event running
        // and has more banners than it needs.
        HoldsAllEvents = true;
        Network.Events.UnionWith(Enum.GetValues<EGameEventId>());
    }

    static WorldMapScrollView View => Map.ScrollView;

    /// <summary>
    /// Checks for each stage that the marker, the stage's number, the word button and the goods are
    /// uncovered and that a press on their middle arrives at the right object. A press on the
    /// number must reach the stage, and one on the icon of the goods the button around it.
    /// </summary>
    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_marker_its_stage_and_the_goods_are_seen_and_take_presses(EWorldType world)
    {
        foreach (var id in PresentStages(world))
        {
            var stage = View.GetStageView(id)!;
            var marker = View._playerBoxView;
            CheckSight($"marker at {id}", marker, marker);
            CheckSight($"number {id}", stage.TXT_level, stage);
            CheckSight($"word at {id}", marker.WordButton, marker.WordButton);
            if (stage.OBJ_GameEventReward.IsActive)
                CheckSight($"goods at {id}", stage.AIMG_GameEventRewardIcon, stage.OBJ_GameEventReward.Get<Button>());
            var words = View.Object.AllInChildren<StageFriend>().Select(static friend => friend._word);
            // CheckSight does not compare the marker with friends' words, since it stands in front
            // of them. Whether it hides one is therefore looked at here, by the bubble's box
            // against the marker's.
            foreach (var word in words.Where(static word => word.IsActiveAndEnabled))
                if (word.Bubble.Overlaps(marker.Object.Rect!.InWorld))
                    _faults.Add($"a friend's word at {id}: {word.TXT_word.Text}");
        }
        Assert.Equal([], _faults);
    }

    [Fact]
    public void Banners_stand_below_each_other_in_the_order_of_the_calendar()
    {
        StartOnMap();
        foreach (var column in (SceneObject[])[Map.BannerUI.OBJ_LeftSide, Map.BannerUI.OBJ_RightSide])
        {
            var banners = column.AllInChildren<GameEventBanner>().ToList();
            // World Y grows upwards, so the highest banner comes first in descending order.
            var fromAbove = banners.OrderByDescending(static banner => banner.Object.WorldPosition2.Y).ToList();
            Assert.True(banners.Count > 2);
            // Sorting the banners by their order must change nothing. Order is a stable sort, so
            // two banners with the same number may stand either way round.
            Assert.Equal(fromAbove.Order(Comparer<GameEventBanner>.Create(ByOrder)), fromAbove);
            Assert.All(
                banners,
                banner => Assert.Equal(column == Map.BannerUI.OBJ_RightSide, banner.bannerOrder >= 100)
            );
            // Pairs each banner with the next one below it; four banners give three pairs.
            Assert.All(
                fromAbove.Zip(fromAbove.Skip(1)),
                static pair => Assert.False(pair.First.Object.Rect!.InWorld.Overlaps(pair.Second.Object.Rect!.InWorld))
            );
        }

        static int ByOrder(GameEventBanner one, GameEventBanner other) => one.bannerOrder.CompareTo(other.bannerOrder);
    }

    /// <summary>
    /// At 172,800 seconds the text counts 2 days; one second less turns it into hours, 47:59:59. 61
    /// seconds show that hours and minutes are filled up with zeros.
    /// </summary>
    [Theory]
    [InlineData(48 * 3600, "2")]
    [InlineData(48 * 3600 - 1, "47:59:59")]
    [InlineData(61, "00:01:01")]
    public void A_banner_counts_days_until_two_are_left(int seconds, string shown)
    {
        StartOnMap();
        Assert.Contains(shown, GameEventBanner.TimeLeftText(TimeSpan.FromSeconds(seconds)));
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_road_runs_between_the_columns_and_no_stage_is_cut_by_a_bar(EWorldType world)
    {
        EnterMapFullOfBanners(world);
        var season = StageManager.Instance.GetSeason(world);
        // The last stage is reached first, so that every view in the loop below lies within what
        // the player has opened.
        Reach(season.MaxStageId, world);
        View.SetView(world, 1, withUnlockEpisode: false, withUnlockStage: false);
        var free = Map.Sight.Free;
        CheckColumns(free);
        for (var id = 1; id <= season.MaxStageId; id++)
        {
            View.SetView(world, id, withUnlockEpisode: false, withUnlockStage: false);
            App.Step();
            // Looks at all stage views on the map, not just the one for id. A stage is thus seen
            // from several positions and can be noted more than once, which is why the faults are
            // made distinct at the end.
            foreach (var stage in View.Object.AllInChildren<WorldMapStageView>())
                CheckPlace(stage, free);
        }
        Assert.Equal([], _faults.Distinct());
    }

    /// <summary>All that lies over the map between its bars stands at a side, also what speaks only now and then.</summary>
    void CheckColumns(Box free)
    {
        // The bubble is set to full scale, so that it is measured at the size it has while it
        // speaks. Otherwise a bubble at rest could pass and still cover the road later.
        var speech = Map.BottomUI._xpromoBadge[CrossPromotion.UI.Badge.IMG.speechbubble];
        speech.Object.SetScale(1);
        IEnumerable<KzmUI> views = [Map.BannerUI, Map.RewardBox, Map.TopUI, Map.BottomUI];
        foreach (var image in views.SelectMany(static view => view.Object.AllInChildren<Image>()))
            if (image.IsActiveAndEnabled && image.Object.Rect!.InWorld.Overlaps(free))
                _faults.Add($"{image.Object.Name} lies over the road");
    }

    /// <summary>
    /// Sideways, the images of a stage must stay within the free box, except those inside a word
    /// bubble. Upwards and downwards only the button counts, and it may lie wholly behind a bar but
    /// not half.
    /// </summary>
    void CheckPlace(WorldMapStageView stage, Box free)
    {
        foreach (var image in stage.Object.AllInChildren<Image>().Where(static image => image.IsActiveAndEnabled))
        {
            var box = image.Object.Rect!.InWorld;
            if (image.Object.GetInParents<WordBubble>() is null && (box.Min.X < free.Min.X || box.Max.X > free.Max.X))
                _faults.Add($"{image.Object.Name} at {stage.StageLocalId} lies under a column");
        }
        var button = stage.CLS_Icons.IMG_icon.Object.Rect!.InWorld;
        foreach (var edge in (float[])[free.Min.Y, free.Max.Y])
            if (button.Min.Y < edge && edge < button.Max.Y)
                _faults.Add($"a bar cuts {stage.StageId}");
        // The place of the goods counts even when none are shown there, while the stars count only
        // when they are.
        var goods = stage.AIMG_GameEventRewardIcon.Object.Rect!.InWorld;
        if (stage.IMG_star.IsActiveAndEnabled && goods.Overlaps(stage.IMG_star.Object.Rect!.InWorld))
            _faults.Add($"goods lie over the stars of {stage.StageLocalId}");
    }

    /// <summary>
    /// Compares places instead of what happens to be visible: scenery must keep clear of everything
    /// that could stand at a stage, even if it is not there now. The marker is checked against the
    /// stages and friends around it as well.
    /// </summary>
    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void Nothing_stands_where_something_else_comes_to_stand(EWorldType world)
    {
        foreach (var id in PresentStages(world))
        {
            // Taken anew for each stage, as the items on the map can change with the view. The
            // list is kept because it is searched once for every place.
            var scenery = View._curWorldMapSeason.Items.SelectMany(static item => item.Things).ToList();
            foreach (var (name, place) in PlacesAt(View.GetStageView(id)!))
            foreach (var thing in scenery.Where(thing => thing.Object.Rect!.InWorld.Overlaps(place)))
                _faults.Add(
                    $"{thing.Role} of episode {Season.GetEpisodeId(id)} at {thing.Object.Rect!.Anchored}: {name}"
                );
            CheckMarker(id);
        }
        Assert.Equal([], _faults.Distinct());
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void What_friends_say_lies_over_nothing(EWorldType world)
    {
        EnterMapFullOfBanners(world);
        var season = StageManager.Instance.GetSeason(world);
        Reach(season.MaxStageId, world);
        var spoken = 0;
        // Stops before the last episode: a season of 100 stages would be walked up to 79.
        for (var id = 1; id < season.MaxStageId - Stage.StageCountByEpisode; id++)
        {
            View.SetView(world, id, withUnlockEpisode: false, withUnlockStage: false);
            App.Step();
            var stage = View.GetStageView(id)!;
            // A friend list is made by hand under each stage and put where the stage wants its
            // friends, so the test does not depend on where friends happen to be. Its first friend
            // is moved to the list's origin before it speaks.
            var friends = Layout.Create<StageFriendList>(stage.Object);
            friends.Object.Rect!.Anchored = stage.FriendAlignPos;
            var friend = friends._friends[0];
            friend.Object.Position2 = default;
            friend.ShowWord("See you!", season.GetStage(id)!);
            // ShowWord may leave the word hidden, and then there is nothing to measure. The count
            // makes sure that the test does not pass because no friend spoke at all.
            if (friend._word.Object.IsActive)
            {
                spoken++;
                foreach (var thing in View._curWorldMapSeason.Items.SelectMany(static item => item.Things))
                    if (thing.Object.Rect!.InWorld.Overlaps(friend._word.Bubble))
                        _faults.Add($"a word at {id} lies over {thing.Role} at {thing.Object.Rect!.Anchored}");
            }
            // Removed before the next stage, or lists from earlier stages would pile up on the
            // map.
            friends.Object.Destroy();
        }
        Assert.NotEqual(0, spoken);
        Assert.Equal([], _faults);
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_players_word_hides_no_stage_and_no_friend_and_takes_presses_only_while_it_shows(EWorldType world)
    {
        var spoken = 0;
        foreach (var id in PresentStages(world))
        {
            // The word is set once, when the map is already there, and stays for the following
            // stages. Ask returns only after the callback has reported it.
            if (id == 1)
                Online.Ask(static done => Me.Instance.SetMyWord("I want three stars everywhere!", () => done(true)));
            var marker = View._playerBoxView;
            var word = marker.CLS_Profile_Default._word;
            spoken += word.Object.IsActive ? 1 : 0;
            IEnumerable<Behaviour> things =
            [
                .. View.Object.AllInChildren<WorldMapStageView>().Select(static stage => stage.CLS_Icons.IMG_icon),
                .. View.Object.AllInChildren<StageFriend>(),
            ];
            foreach (var thing in things.Where(static thing => thing.IsActiveAndEnabled))
                if (word.Object.IsActive && thing.Object.Rect!.InWorld.Overlaps(word.Bubble))
                    _faults.Add($"the word at {id} lies over {thing.Object.Name}");
            // A friend's bubble has a box of its own, apart from the friend's, so the two bubbles
            // are compared separately.
            foreach (var friend in View.Object.AllInChildren<StageFriend>())
                if (word.Object.IsActive && friend._word.Object.IsActive && friend._word.Bubble.Overlaps(word.Bubble))
                    _faults.Add($"the word at {id} lies over a friend's");
            // Once the glitter is stopped and the app has stepped, the button must be gone, or it
            // would go on taking presses with no word to see.
            word.StopGlitter();
            App.Step();
            Assert.False(marker.WordButton.Object.IsActive);
        }
        // The overlap checks above count only an active bubble, so a word that stayed hidden would
        // pass them all. This range makes sure that it was really shown.
        Assert.InRange(spoken, 79, 80); // a long word ends in dots
        Assert.Equal([], _faults);
    }

    /// <summary>All that can stand at the player's present stage, and what always stands on the map, in the world.</summary>
    static IEnumerable<(string Name, Box Place)> PlacesAt(WorldMapStageView stage)
    {
        var (marker, season) = (View._playerBoxView, View._curWorldMapSeason);
        // The stage's own parts are listed whether they show or not, because they may appear
        // later. Figures and plates of the season count only while they are active.
        Behaviour[] things =
        [
            stage.CLS_Icons.IMG_icon,
            stage.IMG_star,
            stage.AIMG_GameEventRewardIcon,
            stage.TXT_GameEventRewardCount,
            marker,
            marker.WordButton,
            .. season
                .Object.AllInChildren<SimpleDragonBones>()
                .Where(static figure => figure is { Object.Name: "SDB_animation", IsActiveAndEnabled: true }),
            .. season.Object.AllInChildren<PassingPlate>().Where(static plate => plate.IsActiveAndEnabled),
        ];
        foreach (var thing in things)
            yield return ($"{thing.Object.Name} at {stage.StageLocalId}", thing.Object.Rect!.InWorld);
        // The arrow and the friends' outline are boxes in map coordinates around a stage. The
        // stage's box is therefore turned from world to map, its middle added to them, and the
        // result turned back to world.
        var middle = View.OnMap(stage.Object.Rect!.InWorld);
        var place = (middle.Min + middle.Max) / 2;
        yield return ($"arrow at {stage.StageLocalId}", View.InWorld(WorldMapScrollView.Arrow + place));
        yield return (
            $"friends at {stage.StageLocalId}",
            View.InWorld(StageFriendList.Outline + place + stage.FriendAlignPos)
        );
    }

    /// <summary>Neither the head of the marker nor the sign beside it touches what belongs to a stage.</summary>
    void CheckMarker(int id)
    {
        var marker = View._playerBoxView;
        var head = marker.CLS_Profile_Default.UMG_Thumbnail.Object.Rect!.InWorld;
        // The head is treated as a circle around the portrait's middle: a portrait 40 wide gives a
        // radius of 1.5 * 40 / 2 = 30.
        var (middle, radius) = ((head.Min + head.Max) / 2, HeadToPortrait * (head.Max.X - head.Min.X) / 2);
        var sign = marker.WordButton.Object.Rect!.InWorld;
        foreach (var stage in View.Object.AllInChildren<WorldMapStageView>())
        {
            var goods = stage.AIMG_GameEventRewardIcon.Object.Rect!.InWorld;
            if (
                stage.OBJ_GameEventReward.IsActive
                && Vector2.Distance(middle, Vector2.Clamp(middle, goods.Min, goods.Max)) < radius
            )
                _faults.Add($"the marker at {id} touches the goods of {stage.StageId}");
            if (sign.Overlaps(stage.CLS_Icons.IMG_icon.Object.Rect!.InWorld))
                _faults.Add($"the sign at {id} lies over {stage.StageId}");
        }
        foreach (
            var friend in View.Object.AllInChildren<StageFriend>().Where(static friend => friend.IsActiveAndEnabled)
        )
            if (sign.Overlaps(friend.Object.Rect!.InWorld))
                _faults.Add($"the sign at {id} lies over a friend");
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void A_friend_is_seen_breaking_free(EWorldType world)
    {
        EnterMapFullOfBanners(world);
        // These are the last stages of episodes. The next stage is reached, but the view is set on
        // the last one with both unlocks on, so the scene in which the friend comes free is under
        // way. For stage 20 the figure belongs to episode 20 / 20 = 1.
        foreach (var last in (int[])[20, 40, 60, 80])
        {
            Reach(last + 1, world);
            View.SetView(world, last, withUnlockEpisode: true, withUnlockStage: true);
            App.Step();
            var friend = View._curWorldMapSeason.DecoOf(last / Stage.StageCountByEpisode).SDB_animation;
            // Nothing needs to be pressed here, so null leaves only the check for covers.
            CheckSight($"friend after {last}", friend, pressed: null);
        }
        Assert.Equal([], _faults);
    }

    /// <summary>
    /// Compares the sign's place at the closed gate with its place at the start of the unlocking.
    /// No step is made after SetView, so the second place is the one before the gate has opened.
    /// </summary>
    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_players_sign_leaves_a_gate_free_until_it_has_opened(EWorldType world)
    {
        EnterMapFullOfBanners(world);
        Reach(Stage.StageCountByEpisode, world);
        var before = PlaceOfSign(isCleared: false);
        Reach(Stage.StageCountByEpisode + 1, world);
        Assert.Equal(before, PlaceOfSign(isCleared: true));

        Vector2 PlaceOfSign(bool isCleared)
        {
            View.SetView(world, Stage.StageCountByEpisode, withUnlockEpisode: isCleared, withUnlockStage: isCleared);
            return View._playerBoxView.WordButton.Object.Rect!.Anchored;
        }
    }

    /// <summary>Makes each stage the player's present one in turn, on a map full of banners.</summary>
    IEnumerable<int> PresentStages(EWorldType world)
    {
        EnterMapFullOfBanners(world);
        for (var id = 1; id <= StageManager.Instance.GetSeason(world).MaxStageId; id++)
        {
            Reach(id, world);
            View.SetView(world, id, withUnlockEpisode: false, withUnlockStage: false);
            App.Step();
            yield return id;
        }
    }

    void EnterMapFullOfBanners(EWorldType world)
    {
        StartOnMap(world: world, platform: Sns.Platform.YELKO);
        Keep(Map.BannerUI.OBJ_LeftSide, MostAtLeft);
        Keep(Map.BannerUI.OBJ_RightSide, MostAtRight);
        App.Step();

        // Removes the banners beyond the count by the same message that the banner view listens
        // to. The list is taken beforehand, since the column's children change while banners go.
        // Fewer banners than wanted fail the test, as the map would not be full.
        static void Keep(SceneObject column, int count)
        {
            var banners = column.AllInChildren<GameEventBanner>().ToList();
            Assert.True(banners.Count >= count);
            foreach (var banner in banners.Skip(count))
                Broker.Publish(new WorldMapBannerUI.MessageDestroyEventBanner(banner.gameEventId));
        }
    }

    /// <summary>Notes what lies over a thing, and whether a press on its middle reaches what it should.</summary>
    void CheckSight(string name, Behaviour thing, Behaviour? pressed)
    {
        var box = thing.Object.Rect!.InWorld;
        foreach (var cover in Covers(thing).Where(cover => cover.Object.Rect!.InWorld.Overlaps(box)))
            _faults.Add($"{name} lies under {cover.Object.Name}");
        if (pressed is null)
            return;
        // The middle is turned from world to frame coordinates, and only the frontmost hit counts.
        // It must be the expected object itself; a child or a parent of it is noted as a fault.
        var front = HitTest.At(Map.camera.ToFrame((box.Min + box.Max) / 2)).FirstOrDefault().Object;
        if (front != pressed.Object)
            _faults.Add($"{name}: a press reaches {front}");
    }

    /// <summary>The player's marker stands in front of friends and their words; nothing else of the map does.</summary>
    static IEnumerable<Image> Covers(Behaviour thing)
    {
        IEnumerable<KzmUI> views = [Map.TopUI, Map.BottomUI, Map.BannerUI, Map.RewardBox];
        // Friends and their words are added only for things outside the marker, since they cannot
        // cover what stands in front of them.
        if (thing.Object.GetInParents<PlayerBoxView>() is null)
            views = views.Concat(View.Object.AllInChildren<StageFriendList>());
        return views
            .SelectMany(static view => view.Object.AllInChildren<Image>())
            .Where(static image => image.IsActiveAndEnabled);
    }
}
