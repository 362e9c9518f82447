/*
 * Plays the lessons of the tutorial table in real stages and checks that they can be finished,
 * that boosters don't disturb them, and that they give way when they are over. Lessons groups the
 * table's steps by world and stage; a first step with two swap cells marks a lesson about a swap,
 * one with none a lesson about an item. BoostersToTry supplies the sets of boosters with which
 * those stages are opened again and again. The other tests play fixed stages, mostly by drags and
 * taps, and wait for the board to rest before they look.
 */
using ServerStatics;
using static Zemvora2.EItemSubType;
using static Zemvora2.EWorldType;

namespace Zemvora2.Tests;

public sealed class LessonTests : WatchedStageTest
{
    static InGameTutorial Lesson => Manager.inGameTutorial!;

    /// <summary>
    /// Grouping keeps the steps in the order of the table's values, on which lesson.First() and the
    /// numbering of the swaps rely.
    /// </summary>
    static IEnumerable<IGrouping<(EWorldType World, int Stage), TutorialPattern>> Lessons =>
        Statics.Instance.tutorial_pattern.Values.GroupBy(static step => ((EWorldType)step.world_type, step.stage_num));

    /// <summary>None, each booster alone and at its strongest, and all at once.</summary>
    static IEnumerable<UsingItemInfo[]> BoostersToTry()
    {
        var all = Enum.GetValues<EItemSubType>()
            .Where(static item =>
                item is >= ADD_3TURNS and <= FIRECRACKER_BLIV or >= RANDOMBOX_ADD_2TURNS and <= RANDOMBOX_CIRCLE_BLIV
            )
            .Select(static item => new UsingItemInfo { ItemId = (int)item, IsPowerUp = true })
            .ToArray();
        // Guards the two ranges of the enum above. With twelve boosters there are 1 + 12 + 1 = 14
        // sets, the empty one first.
        Assert.Equal(12, all.Length);
        return
        [
            [],
            .. all.Select(static booster => new[] { booster }),
            all,
        ];
    }

    [Fact]
    public void Every_swap_that_a_lesson_asks_for_does_what_it_teaches_whatever_boosters_come_along()
    {
        StartOnMap();
        foreach (var lesson in Lessons.Where(static lesson => lesson.First().swapIndexList.Count == 2))
        foreach (var boosters in BoostersToTry())
        {
            Open(lesson.Key.World, lesson.Key.Stage, boosters);
            var swaps = lesson.Where(static step => step.swapIndexList.Count == 2);
            // The index counts the steps that have a swap, not all steps of the lesson, so it can
            // be compared with the number of moves made.
            foreach (var (i, step) in swaps.Index())
            {
                var cells = step.swapIndexList;
                var what =
                    $"{step.id} with {string.Join(", ", boosters.Select(static booster => (EItemSubType)booster.ItemId))}";
                Assert.True(Stage.IsTutorialRunning() && !Stage.IsLastBlivRunning, $"{what} comes too late");
                // From the second swap on, the target cell must already hold a special block, made
                // by what came before.
                Assert.True(
                    i == 0 || InGameTypeHelper.IsSpecialBliv(Stage.GetBlock(cells[0])!),
                    $"{what} has no special"
                );
                Drag(cells[1], cells[0]);
                // The final run of a stage also ends the wait; if another swap should follow, the
                // check at the top of the loop then reports that it comes too late.
                Until(static () => !Stage.IS_RUNNING || Stage.IsLastBlivRunning);
                // The first swap must bring the number of moves to 1, the second to 2, and so on.
                Assert.True(GameInfo.INDEX_MOVED == i + 1, $"The swap of {what} makes no match");
            }
        }
    }

    [Fact]
    public void Boosters_leave_the_blocks_alone_for_which_a_lesson_brings_an_item()
    {
        StartOnMap();
        foreach (var lesson in Lessons.Where(static lesson => lesson.First().swapIndexList.Count == 0))
        {
            var cells = lesson
                .SelectMany(static step => step.highlightIndexList)
                .Where(static cell => cell < 98)
                .ToList();
            List<EBlockType> usual = [];
            foreach (var boosters in BoostersToTry())
            {
                Open(lesson.Key.World, lesson.Key.Stage, boosters);
                var types = cells.ConvertAll(Stage.GetBlockType);
                // BoostersToTry yields the empty set first, so the usual blocks are known before
                // any set with boosters is compared with them.
                usual = boosters is [] ? types : usual;
                Assert.Equal(usual, types);
            }
        }
    }

    [Fact]
    public void Of_what_the_other_world_has_taught_one_line_reminds()
    {
        StartOnMap();
        // Stage 1 of space is finished first, so that the same stage of the island has nothing new
        // to teach.
        Clear(1, world: SPACE);
        SkipToRest();
        Open(ISLAND, 1);
        Pass(1);
        Assert.Contains("TUTORIAL_ADVICE_10010".Locale(), TextOf(Lesson));
        Tap(PlaceOf(0));
        Until(static () => Stage.IS_TOUCHABLE && !Stage.IsTutorialRunning());
        Assert.True(Stage.TrySwap(19, 27));

        // Stage 2 wasn't played in space, so its lesson still asks for its own swap.
        Open(ISLAND, 2);
        Assert.Equal([11, 19], Lesson.GetCurrentSwapIndexList());
    }

    [Fact]
    public void A_fire_cracker_can_wait_until_its_lesson_is_over()
    {
        StartOnMap();
        Open(ISLAND, 2, new UsingItemInfo { ItemId = (int)FIRECRACKER_BLIV });
        // The booster's cell isn't fixed, so the cracker is looked up; cells may be empty.
        var cracker = Stage.blockBoard!.blocksData.First(static block =>
            block?.Type == EBlockType.PASSIVE_FIRE_CRACKER
        )!;
        var place = PlaceOf(cracker.Index);
        Tap(place);
        Assert.False(Stage.IS_RUNNING);

        // The very same tap works once the lesson is gone, so it was the lesson that held the
        // cracker back.
        Lesson.Quit();
        Tap(place);
        Assert.True(Stage.IS_RUNNING);
    }

    [Fact]
    public void The_first_lesson_takes_only_its_swap_and_goes_on_by_taps()
    {
        StartOnMap();
        Open(ISLAND, 1);
        Assert.False(Stage.TrySwap(19, 20));
        Drag(19, 27);
        Until(static () => !Stage.IS_RUNNING);
        // The board is at rest but still closed to touch, because the lesson goes on with a text
        // that waits for taps.
        Assert.False(Stage.IS_TOUCHABLE);
        Assert.Contains($"x{GameInfo.SUB_MISSION_REMAIN_COUNT_1}", TextOf(Lesson));

        Pass(0.5);
        // The first tap moves the lesson on, the second follows at once and is ignored, and the
        // one after half a second ends it.
        Tap(PlaceOf(0));
        Tap(PlaceOf(0)); // too soon
        Assert.True(Lesson.IS_RUNNING);
        Pass(0.5);
        Tap(PlaceOf(0));
        Until(static () => !Lesson.Exists());
        Assert.True(Stage.IS_TOUCHABLE);
        // After the lesson no block may be left at an unusual depth; an empty cell counts as 0.
        Assert.All(Stage.blockBoard!.blocksData, static block => Assert.InRange(block?.Object.Depth ?? 0, -1, 1));
    }

    [Fact]
    public void The_board_stays_dark_for_a_sweep_while_its_lesson_fades()
    {
        StartOnMap();
        Open(ISLAND, 6);
        Drag(11, 19);
        Until(static () => !Stage.IS_RUNNING);
        Pass(0.5);
        Drag(19, 27);
        Pass(1);
        // The darkness is fetched once, so that the same object is seen at full strength during
        // the sweep and switched off after the lesson has gone.
        var dimmed = Stage.gameEffector.GetDimmed();
        Assert.True(dimmed.Object.ActiveSelf);
        Assert.Equal(0.75, dimmed.Color.A, tolerance: 0.01);
        Until(static () => !Lesson.Exists());
        Assert.False(dimmed.Object.ActiveSelf);
    }

    [Fact]
    public void A_lesson_whose_swap_is_spoilt_lets_the_player_go()
    {
        StartOnMap();
        Open(ISLAND, 1);
        (Stage.GetBlock(19)!.CharacterType, Stage.GetBlock(27)!.CharacterType) = (
            ECharacterType.UVE,
            ECharacterType.WIXA
        );
        // The two blocks have just been given other colours, so the swap that the lesson asks for
        // no longer makes its match; the lesson must end and not wait for it.
        Drag(19, 27);
        Until(static () => !Stage.IS_RUNNING);
        Assert.False(Stage.IsTutorialRunning());
    }

    [Theory]
    [InlineData(26, EItemSubType.ACTIVE_CLICK_BLIV, "BTN_btnItem2_tutorial", new[] { 26 }, "active_item_click_bliv")]
    [InlineData( // the first try misses the bubbles
        30,
        EItemSubType.ACTIVE_STRIPE_BLIV,
        "BTN_btnItem3_tutorial",
        new[] { 18, 63, 18, 9 },
        "active_item_goggle_bliv"
    )]
    [InlineData(
        37,
        EItemSubType.ACTIVE_CHANGE_BLIV,
        "BTN_btnItem4_tutorial",
        new[] { 22, 12 },
        "active_item_change_bliv"
    )]
    [InlineData(45, EItemSubType.ACTIVE_CIRCLE_BLIV, "BTN_btnItem1_tutorial", new[] { 19 }, "active_item_circle_bliv")]
    public void An_item_lesson_spends_the_item_and_no_move(
        int stage,
        EItemSubType item,
        string button,
        int[] taps,
        string sound
    )
    {
        StartOnMap();
        // Maps the item's id to the number to spend: one less than there are, so that exactly one
        // is left for the lesson.
        var spent = JsonNode.Parse($$"""{"{{(int)item}}": {{Model.GetItemCount(item) - 1}}}""");
        Assert.True(Ask(done => Server.Instance.item_use(done, 1, 1, spent)));
        Open(ISLAND, stage); // one is enough
        var moves = GameInfo.INDEX_REMAIN_TURN;
        Press(button);
        SkipTo<PopupActiveItemTutorial>().Exit();
        List<string> heard = [];
        // For the stripe, 18 picks the block, 63 misses, 18 picks it again, and 9 = 18 - 8 - 1 is
        // the bubble above to the left.
        foreach (var cell in taps)
        {
            Pass(1);
            Input.Press(Key.Escape);
            AnswerAlert(yes: false); // whether to quit: the lesson waits for the item, and the key doesn't put it away
            heard = SoundsOf(() =>
            {
                Tap(PlaceOf(cell));
                Pass(1);
            });
        }
        // The list is replaced at each tap, so the item's sound must come with the last one, which
        // spends it.
        Assert.Contains(sound, heard);
        Until(static () => !Stage.IsTutorialRunning());
        Pass(1);
        Assert.Equal((0, moves), (Model.GetItemCount(item), GameInfo.INDEX_REMAIN_TURN));

        // Once its item has been used, the lesson doesn't come back when the stage is opened
        // again.
        Open(ISLAND, stage);
        Assert.False(Stage.IsTutorialRunning());
    }

    [Fact]
    public void Play_tips_come_in_their_order()
    {
        StartOnMap();
        Open(ISLAND, 1);
        var (tips, view) = (InGamePlayTipManager.Instance, Layout.Create<InGamePlayTip>());
        (bool, bool, bool) After(int tipEvent)
        {
            tips.AddEvent((GamePlayTip.ETipEvent)tipEvent, 45);
            return (view.SpeechBubble.Object.IsActive, view.Finger.Object.IsActive, view.twinkle.Object.IsActive);
        }
        tips.SetManager(view);
        Assert.True(tips.HasGameTipData());

        // Event 3 shows nothing while 1 and 2 are still to come. In order, 1 brings bubble and
        // finger, 2 hides them, and 3 brings bubble and twinkle.
        Assert.Equal((false, false, false), After(3));
        Assert.Equal((true, true, false), After(1));
        Assert.Equal((false, false, false), After(2));
        Assert.Equal((true, false, true), After(3));
        Assert.Equal(Coordinate.ToPosition(45) - new Vector2(150, 105), view.SpeechBubble.Object.WorldPosition2);
    }
}
