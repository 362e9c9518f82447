/*
 * Turns screens of the running game into lines of text and compares them with text files in the
 * Screens folder beside this source. A test brings the game into a certain state, collects the
 * lines of active parts through Lines and Describe, and hands them to Check or Compare. A missing
 * file is written and fails that run, and a different one fails with the lines that left and came.
 * The popup test goes through all screens twice, on the island and in space, with clock and random
 * numbers set anew for each popup.
 */
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;
using Zemvora2.WorldMap;
using Zemvora2.WorldMap.WorldMapScroll;
using static Zemvora2.ClientDatas.EMessageType;

namespace Zemvora2.Tests;

/// <summary>
/// What every popup and the bars of the map and of a stage showed when they were written down: a word, a picture or a switch that changes
/// by accident changes one of the files. Texts stand there by their keys, so that their wording is free. Who changes a screen on purpose
/// deletes its file, lets this test write it anew, and reads in the difference what has become of it.
/// </summary>
public sealed partial class RecordedScreenTests : WatchedStageTest
{
    /// <summary>
    /// The clock is set to a new whole minute for each popup, however long the one before took, so
    /// a slower popup doesn't shift the times shown by those after it.
    /// </summary>
    static readonly TimeSpan _timeForEach = TimeSpan.FromMinutes(1);

    /// <summary>
    /// Has to run before a test starts the game, so that the changed texts are the ones loaded. A
    /// text keeps its blanks behind its key, so that values are still filled in: under the key
    /// GREETING, "Hi {0}, [name]!" becomes "GREETING {0} [name]".
    /// </summary>
    public RecordedScreenTests()
    {
        HoldsAllEvents = true;
        var texts = System.Text.Json.Nodes.JsonNode.Parse(File.ReadAllText(BuiltContent.Folder + "/locale/ko.json"))!;
        // ToList makes a copy to walk, because the loop writes to the very object it reads from.
        foreach (var (key, text) in texts.AsObject().ToList())
            texts[key] = string.Join(' ', Blanks().Matches($"{text}").Select(static blank => blank.Value).Prepend(key));
        WriteContent("locale/ko.json", texts.ToJsonString());
    }

    /// <summary>
    /// The compiler puts the path of this source file into the default argument, so records are
    /// read and written in the source tree and not in the build folder. Call it without an
    /// argument.
    /// </summary>
    static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    /// <summary>
    /// Finds {0}, {0:N0} and [name]. The lazy .*? ends at the first closing brace, so "{0} of {1}"
    /// gives two blanks and not one.
    /// </summary>
    [GeneratedRegex(@"\{\d.*?\}|\[\w+\]")]
    private static partial Regex Blanks();

    /// <summary>
    /// Capitals and an underscore at the start: TXT_desc and BTN_next match, Image doesn't.
    /// Describe leaves out parts that have neither such a name nor a text.
    /// </summary>
    [GeneratedRegex("^[A-Z]+_")]
    private static partial Regex CodeNames();

    /// <summary>
    /// Matches 1:05 and 12:01:05 but not 1:5, as two digits have to follow each colon.
    /// </summary>
    [GeneratedRegex(@"\d+:\d\d(:\d\d)?")]
    private static partial Regex Clocks();

    /// <summary>
    /// Both worlds share one file for each popup. Of the lines in space only those the island lacks
    /// are added: island A, B and space A, C give "A", "B", "in space C". A popup that opens in
    /// space alone has only lines of the latter kind.
    /// </summary>
    [Fact]
    public void A_popup_shows_what_it_showed()
    {
        Serve();
        DevToolScenes.Register();
        SceneManager.LoadAsync(PopupGallery.Scene);
        Until(static () => SceneManager.FindFirst<PopupGallery>() is not null);
        var onIsland = RecordAll();
        Map.SwitchingWorld(WorldMapSceneMain.SwitchTo(EWorldType.SPACE));
        Until(static () => WorldMapSceneMain.WorldType == EWorldType.SPACE);
        SkipToRest();
        var inSpace = RecordAll();

        // ToList runs all comparisons before the assertion, so one run writes all missing files
        // and one failure names all changed popups.
        var changes = onIsland
            .Select(popup =>
                Compare(
                    popup.Key,
                    popup.Value.Concat(inSpace[popup.Key].Except(popup.Value).Select(static line => $"in space {line}"))
                )
            )
            .OfType<string>()
            .ToList();
        Assert.True(changes.Count == 0, string.Join('\n', changes));
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_bars_and_banners_of_the_map_show_what_they_showed(EWorldType world)
    {
        StartOnMap(world: world, platform: Sns.Platform.YELKO);
        Clear(1, stars: 2, world: world);
        SkipToRest();
        Check(
            $"map, {world}",
            Lines(Map.TopUI.Object).Concat(Lines(Map.BottomUI.Object)).Concat(Lines(Map.BannerUI.Object))
        );
    }

    /// <summary>Stages before and behind the player's, with the friends there and what the events give.</summary>
    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void The_road_of_the_map_shows_what_it_showed(EWorldType world)
    {
        StartOnMap(stage: 10, world, Sns.Platform.YELKO);
        // Describe names only pictures of an AtlasImage, so the sprite of a plain Image is added
        // here. TrimEnd takes away the blank left when there is none.
        Check(
            $"road, {world}",
            Map.ScrollView.Object.Tree()
                .Where(static part => part.IsActive && part.GetInParents<WordBubble>() is null) // they speak where they have room
                .Where(static part => Describe(part) is not null)
                .Select(static part => $"{Describe(part)} {part.Get<Image>()?.Sprite?.Name}".TrimEnd())
        );
    }

    [Theory] // two lessons, and a stage for each kind of goal that has a look of its own
    [InlineData(EWorldType.ISLAND, 1)]
    [InlineData(EWorldType.ISLAND, 26)]
    [InlineData(EWorldType.ISLAND, 3)]
    [InlineData(EWorldType.ISLAND, 5)]
    [InlineData(EWorldType.ISLAND, 9)]
    [InlineData(EWorldType.ISLAND, 11)]
    [InlineData(EWorldType.SPACE, 11)]
    [InlineData(EWorldType.SPACE, 16)]
    public void The_bars_of_a_stage_show_what_they_showed(EWorldType world, int stage)
    {
        StartOnMap(world: world);
        Open(world, stage);
        Pass(1);
        // The lines are read lazily inside Check, so the stage has to stay open until then. A
        // stage without a running lesson adds an empty list.
        Check(
            $"stage, {world} {stage}",
            Lines(Manager.inGameTopUI!.Object)
                .Concat(Lines(Manager.inGameBottomUI!.Object))
                .Concat(Lines(Manager.inGameExtraItemUI!.Object))
                .Concat(Stage.RunningTutorial is { } lesson ? Lines(lesson.Object) : [])
        );
    }

    [Theory]
    [InlineData(EWorldType.ISLAND)]
    [InlineData(EWorldType.SPACE)]
    public void Lessons_show_what_they_showed(EWorldType world)
    {
        StartOnMap(world: world);
        // Several steps can belong to one stage. Distinct opens it once, and the loop below plays
        // through its steps.
        var steps = Statics.Instance.tutorial_pattern.Values.Where(step => step.world_type == (int)world);
        List<string> lines = [];
        foreach (var stage in steps.Select(static step => step.stage_num).Distinct())
        {
            Open(world, stage);
            // A stage gives at least one step. AddRange reads the lines at once, which has to
            // happen before IsThereAnotherStep acts and changes the screen they come from.
            do
            {
                Pass(1);
                lines.AddRange([$"stage {stage}", .. LinesOf(Stage.RunningTutorial!)]);
            } while (IsThereAnotherStep(Stage.RunningTutorial!));
        }
        Check($"lessons, {world}", lines);
    }

    /// <summary>What a lesson says, what it lights up, and where its finger points.</summary>
    static IEnumerable<string> LinesOf(InGameTutorial lesson)
    {
        // Things with a depth below this count as lit; one at exactly -30 doesn't.
        const int Darkness = -30;
        IEnumerable<TileObject?> things =
        [
            .. Stage.blockBoard!.blocksData,
            .. Stage.obstacleLayer.Obstacles,
            .. Stage.boardLayer.BoardTiles,
        ];
        // OfType drops empty places. Something that is no Block has nothing after its colon, as in
        // "12:". Sorting makes the line independent of the order in which the layers list their
        // things; it sorts as text, so 12 comes before 5.
        var lit = things
            .OfType<TileObject>()
            .Where(static thing => thing.Object.Depth < Darkness)
            .Select(static thing => $"{thing.Index}:{(thing as Block)?.CharacterType}")
            .Order();
        // Positions are rounded to whole numbers, so that tiny differences in the arithmetic don't
        // count as a change.
        var fingers = Stage
            .gameEffector.Object.Children.Where(static shown =>
                shown is { Name: EInGameEffect.DB_TUTORIAL_FINGER, IsActive: true }
            )
            .Select(static finger =>
                $"finger at {finger.Position2.X:0} {finger.Position2.Y:0} {finger.Get<Figure>()!.LastAnimation}"
            );
        return Lines(lesson.Object).Concat(fingers).Append($"lit {string.Join(' ', lit)}");
    }

    /// <summary>Does what the step asks for. With the item in hand the lesson has shown everything.</summary>
    static bool IsThereAnotherStep(InGameTutorial lesson)
    {
        // Two indices ask for a drag and a single one ends the walk. Null or an empty list falls
        // through to the next button, and only a lesson without that button is taken to want an
        // item.
        if (lesson.GetCurrentSwapIndexList() is [var from, var to])
            Drag(from, to);
        else if (lesson.GetCurrentSwapIndexList() is [_])
            return false;
        else if (lesson.BTN_next.IsActiveAndEnabled)
            lesson.BTN_next.Click();
        else
        {
            // Single throws unless exactly one button of the lesson has such a name, so the test
            // never presses an arbitrary one.
            Press(lesson.Object.AllInChildren<Button>().Single(static button => button.Name.EndsWith("_tutorial")));
            SkipTo<PopupActiveItemTutorial>().Exit();
        }
        // What the step set in motion has to play out first; only then does IsTutorialRunning tell
        // whether another step follows.
        Until(static () => !Stage.IS_RUNNING || Stage.IsLastBlivRunning);
        return Stage.IsTutorialRunning();
    }

    [Fact]
    public void Each_kind_of_letter_looks_as_it_looked()
    {
        // The second filter leaves out the whole range from ITEM_CARD_CLICK_BLIV to
        // ITEM_CARD_LIGHTNING_BLIV, both ends included.
        var letters = Enum.GetValues<ClientDatas.EMessageType>()
            .Where(static kind => kind is not (None or XPROMO_REWARD or CONNECTION_REWARD_CONTEST_EVENT))
            .Where(static kind => kind is < ITEM_CARD_CLICK_BLIV or > ITEM_CARD_LIGHTNING_BLIV)
            .Select(LetterOf);
        WriteTable("server_letter", $"[{string.Join(',', letters)}]");
        StartOnMap();
        Popups.Show<PopupMessageBox>();
        // Each letter is one string while it is sorted and is split into lines only afterwards. So
        // the order of letters in the box doesn't matter, and the lines of one letter stay
        // together.
        Check(
            "letters",
            Opened<PopupMessageBox>()
                ._tableViews.SelectMany(LettersOf)
                .Order()
                .SelectMany(static row => row.Split('\n'))
        );
    }

    /// <summary>With the details of all kinds: each reads its own.</summary>
    static string LetterOf(ClientDatas.EMessageType kind)
    {
        // With two dollar signs before the raw string, doubled braces are filled in and single
        // ones stay JSON. The number of the kind serves as id too, so kind 7 has id 7 and item_ids
        // "2:0:7".
        var eventId = kind == REAL_GIFT_TYPE ? 1201 : (int)EGameEventId.RUNNING_END;
        return $$"""
            {"id": {{(int)kind}}, "day": 1, "m_type": {{(int)kind}}, "item_ids": "2:0:{{(int)kind}}",
             "details": {"event_id": {{eventId}}, "gift_id": 1, "group_id": 1, "offer_id": 1, "count": 5, "sub_info": "2:4"} }
            """;
    }

    /// <summary>
    /// Runs lazily: the tab is selected when the caller reaches this list, and each row is read
    /// before the next is brought into view. SelectMany finishes one list before it starts another,
    /// so the tabs don't get in each other's way.
    /// </summary>
    static IEnumerable<string> LettersOf(PopupMessageBoxTableView list)
    {
        Popups.GetPopup<PopupMessageBox>()!.SelectTab(list.TabStyle);
        for (var place = 0; place < list.MessageCount; place++)
        {
            // Scrolls the place into view first, because the row is then looked up among the
            // enabled cells.
            list.LocateCell(place, ERangeAnchor.BACK, 0);
            Pass(0.6); // item cards tell the time to the next item
            var row = list.GetEnabledTableViewCell[place][0];
            yield return string.Join('\n', Lines(row.Object).Prepend($"{row.Shown!.MessageType}"));
        }
    }

    /// <summary>
    /// Fails at the first difference; a test that wants to gather several calls Compare itself. The
    /// name becomes a file name, so it has to be valid as one and differ from the names of other
    /// records.
    /// </summary>
    internal static void Check(string name, IEnumerable<string> lines)
    {
        var change = Compare(name, lines);
        Assert.True(change is null, change);
    }

    /// <summary>
    /// Nothing is read until the result is walked, so a caller has to use it up before the view
    /// changes or closes.
    /// </summary>
    static IEnumerable<string> Lines(SceneObject view) =>
        view.Tree().Where(static part => part.IsActive).Select(Describe).OfType<string>();

    [Fact]
    public void A_goal_reads_as_it_read()
    {
        StartOnMap();
        EWorldType[] worlds = [EWorldType.ISLAND, EWorldType.SPACE];
        // The popups open while Check walks this query, one stage after the other.
        Check("every goal", worlds.SelectMany(FirstStagesWithAGoal).Select(GoalOf));
    }

    static IEnumerable<ClientDatas.Stage> FirstStagesWithAGoal(EWorldType world)
    {
        var season = StageManager.Instance.GetSeason(world);
        // Keeps the first stage for each pair of mission and flag. Only the first sub-mission
        // counts for the flag: "18,4" gives true, "4,18" gives false.
        return Enumerable
            .Range(1, season.MaxStageId)
            .Select(id => season.GetStage(id)!)
            .DistinctBy(static stage => (stage.MissionId, stage.SubMissionIds.Split(',')[0].ToInt() > 17));
    }

    /// <summary>Before the stage, when play begins, and when it is lost.</summary>
    static string GoalOf(ClientDatas.Stage stage)
    {
        // Makes one line out of three popups. Each text is read while its popup is open, and each
        // popup is closed before the next is shown.
        var world = stage.Season!.WorldType;
        GeneralDataManager.it.currentWorldMapType = (int)world;
        Popups.Show<PopupStageReady>(param: KZMCommon.Hash("p1", world, "p2", stage.StageId));
        var ready = Opened<PopupStageReady>();
        var text = $"{world} {stage.StageId}: {ready.TXT_MissionDesc.Text} {TextOf(ready._goals)}";
        CloseAll();
        // The notice below gets no parameters, so this count has to be in place before it is
        // shown.
        GameInfo.MAIN_MISSION_REMAIN_COUNT = 3;
        Popups.Show<PopupMissionNotice>();
        text += $"; {Opened<PopupMissionNotice>().TXT_desc.Text}";
        CloseAll();
        var lost = new GameResult((int)world, stage.StageId, (int)EStageClearType.Defeat, score: 0, starCount: 0);
        Popups.Show<PopupStageFail>(param: KZMCommon.Hash("game_result", lost));
        // A line break here would spread one goal over two lines of the record.
        text += $"; {Opened<PopupStageFail>().TXT_MissionFail.Text.Replace('\n', ' ')}";
        CloseAll();
        return text;
    }

    static void CloseAll()
    {
        while (TopPopup is { } top)
        {
            // Without callbacks, closing doesn't set off what would follow in play. The short pass
            // lets the closing take effect before TopPopup is asked again, and the loop goes on
            // until no popup is left.
            top.Close(isCallbackEnabled: false, isAnimationEnabled: false);
            Pass(0.1);
        }
    }

    /// <summary>Null when nothing has changed. What has no file yet gets one.</summary>
    static string? Compare(string name, IEnumerable<string> lines)
    {
        // The Screens folder has to exist, since WriteAllText creates the file but no folder.
        var file = Path.Combine(Here(), "Screens", $"{name}.txt");
        // Each line ends in a bare \n on every platform and the comparison is exact, so the files
        // have to keep such line ends.
        var shown = string.Concat(lines.Select(static line => line + "\n"));
        if (!File.Exists(file))
        {
            File.WriteAllText(file, shown);
            return $"{name} was not written down; now it is.";
        }
        var recorded = File.ReadAllText(file);
        return recorded == shown ? null : $"{name} has changed:\n{Difference(recorded, shown)}";
    }

    /// <summary>Every popup as the gallery opens it, and others that look different then.</summary>
    static IEnumerable<(string Name, Type Kind, Action Show)> Screens =>
        PopupGallery
            .Popups.Select(static popup => (popup.Key, popup.Value, (Action)(() => PopupGallery.Show(popup.Value))))
            .Concat([
                Of<PopupActiveItemTutorial>("hammer", static popup => popup.SetInfo(EItemSubType.ACTIVE_CLICK_BLIV)),
                Of<PopupGameExit>(
                    "for good",
                    static popup => popup.SetInfo(PopupGameExit.EState.EXIT, new GameManager { enableQepMode = true })
                ),
                Of<PopupBuyItem>("for rubies", param: KZMCommon.Hash("p1", EInGameItemType.LIGHTINFBLIV)),
                Of<PopupGuide>("farewell", static popup => popup.SetInfo(PopupGuide.EGuideType.UNREGISTER)),
                Of<PopupItemBuyBase>(
                    "box with a booster",
                    static popup => popup.SetInfo(EInGameItemType.RANDOMBOX, ERandomBoxItemType.LINEBLIV, null)
                ),
                Of<PopupItemBuySpace>("strong", static popup => popup.SetInfo(EInGameItemType.LIGHTINFBLIV, 0, null)),
                Of<PopupNoticeWakeUp>("deep sleeper", static popup => popup.SetInfo(sleepType: 2, day: 1)),
                Of<PopupPushAgreement>("no", static popup => popup.SetInfo(PopupPushAgreement.EMode.PUSH_DISAGREE)),
                Of<PopupStageClear>("again", param: KZMCommon.Hash("game_result", PlayedAgain)),
                Of<PopupStageReady>("lesson", param: KZMCommon.Hash("p1", EWorldType.ISLAND, "p2", 1)),
                Of<PopupStageReady>("mandu", param: KZMCommon.Hash("p1", EWorldType.ISLAND, "p2", ManduStage)),
                Of<PopupUserProfile>("friend", static popup => popup.SetInfo("yelko-106", EWorldType.ISLAND)),
                Of<PopupUserProfile>("sleeper", static popup => popup.SetInfo("yelko-107", EWorldType.ISLAND)),
                Of<PopupUserProfile>(
                    "wants no messages",
                    static popup => popup.SetInfo("yelko-110", EWorldType.ISLAND)
                ),
            ])
            .OrderBy(static screen => screen.Item1, StringComparer.Ordinal);

    static GameResult PlayedAgain => new(1, 1, (int)EStageClearType.Clear_SameStars, score: 24_680, starCount: 3);

    /// <summary>
    /// Searched for in the stage data, so the number follows when stages change. First throws if no
    /// island stage has the flag.
    /// </summary>
    static int ManduStage =>
        Enumerable.Range(1, Island.MaxStageId).First(static stage => Island.GetStage(stage)!.IsQepStage);

    /// <summary>
    /// The situation sets the name apart from that of the gallery and from others of the same type;
    /// it has to be unique, as RecordAll keeps one record for each name. The popup opens only when
    /// Record calls the action.
    /// </summary>
    static (string, Type, Action) Of<T>(
        string situation,
        Action<T>? fill = null,
        System.Collections.Hashtable? param = null
    )
        where T : KzmPopup => ($"{typeof(T).Name}, {situation}", typeof(T), () => Popups.Show(fill, param: param));

    /// <summary>
    /// Both runs have to yield the same names, because the popup test looks up each island name
    /// among those of space. Started at 12:00:40, the clock moves on by 90 - 40 = 50 seconds to
    /// 12:01:30.
    /// </summary>
    static Dictionary<string, List<string>> RecordAll()
    {
        // In the middle of a minute no time left that shows is about to change.
        var start = Now.AddSeconds(90 - Now.Second);
        Dictionary<string, List<string>> records = [];
        foreach (var (name, kind, show) in Screens)
        {
            // Sets the clock back to the plan, whatever the last popup used up: 12:02:30 for the
            // first in that example, then 12:03:30.
            Now = start += _timeForEach;
            records[name] = Record(kind, show);
        }
        return records;
    }

    static List<string> Record(Type kind, Action show)
    {
        // Seeding before each popup makes its random choices independent of those before it, so a
        // new popup in the list doesn't change the records of others.
        Rand.Game.Seed(1);
        Rand.Looks.Seed(1);
        KzmPopup? popup = null;
        var sounds = SoundsOf(() =>
        {
            show();
            // Find runs again until the popup is there or three seconds are over; in the latter
            // case it stays null. The pass after it lets the opening come to rest, and its sounds
            // are still collected.
            App.RunUntil(() => (popup = Find(kind)) is not null, seconds: 3);
            Pass(1);
        });
        // The spread copies the lines into a list, which has to be done before CloseAll takes the
        // popup away.
        List<string> lines = popup is null
            ? [] // it belongs to the other world
            : [.. Lines(popup.Object), .. sounds.Select(static sound => $"sound {sound}")];
        CloseAll();
        return lines;
    }

    /// <summary>
    /// Asks for the exact type, so a popup of a derived class doesn't count, and neither does one
    /// that takes no input yet.
    /// </summary>
    static KzmPopup? Find(Type kind) =>
        SceneManager
            .AllRoots()
            .SelectMany(Autopilot.Shown<KzmPopup>)
            .FirstOrDefault(popup => popup.TakesInput && popup.GetType() == kind);

    /// <summary>Parts that the code knows, by their names, and all texts.</summary>
    static string? Describe(SceneObject part)
    {
        var text = new StringBuilder(part.Name);
        // A part with text is kept whatever its name; one without needs a code name. "Ends in
        // 1:05:09" is written as "Ends in TIME", and line breaks are escaped so that one part
        // stays one line.
        if (part.Get<Label>() is { Text.Length: > 0 } label)
            text.Append($" \"{Clocks().Replace(label.Text, "TIME").Replace("\n", "\\n")}\"");
        else if (!CodeNames().IsMatch(part.Name))
            return null;
        // A single sprite leaves nothing to choose, so the frame is noted only when there are
        // several. The order of these additions is part of the records: changing it changes the
        // files.
        if (part.Get<AbcSprites>() is { abcSprites.Length: > 1 } frames)
            text.Append($" {frames.currentLabel}");
        if (part.Get<IndexableColors>() is { } colours)
            text.Append($" {colours.ColorIndex}");
        if (part.Get<AtlasImage>() is { Image.Sprite: { } picture })
            text.Append($" {picture.Name}");
        if (part.Get<Toggle>() is { } toggle)
            text.Append(toggle.IsOn ? " on" : " off");
        if (part.Get<Button>() is { IsInteractable: false })
            text.Append(" can't be pressed");
        if (part.Get<Figure>() is { LastAnimation.Length: > 0 } figure)
            text.Append($" plays {figure.LastAnimation}");
        return $"{text}";
    }

    static string Difference(string recorded, string shown)
    {
        var (before, now) = (recorded.Split('\n'), shown.Split('\n'));
        return string.Join('\n', Without(before, now).Select(static line => $"  - {line}"))
            + "\n"
            + string.Join('\n', Without(now, before).Select(static line => $"  + {line}"));

        static IEnumerable<string> Without(string[] lines, string[] others)
        {
            // Remove strikes out one equal line at a time, so repeated lines are counted: A, A, B
            // against A, B leaves one A. Lines that only moved appear on neither side. As the
            // filter uses up the list, the result can be walked only once.
            var rest = others.ToList();
            return lines.Where(line => !rest.Remove(line));
        }
    }
}
