/*
 * Checks the popup managers and the loading overlay: opening, stacking, reserving, closing, the
 * dark layer, touches and the back key. A popup is requested, Opened waits for it and hands it
 * over, and Pass lets its animations run. Many checks depend on the moment at which they are made,
 * so the lengths of the pauses matter. Actions of buttons write into _ran, which shows what ran
 * and in which order. Popups is the game's manager, while SystemPopupManager keeps a stack of its
 * own above it.
 */
namespace Zemvora2.Tests;

public sealed class PopupTests : GameTest
{
    /// <summary>A class without a layout.</summary>
    sealed class Missing : KzmPopup;

    /// <summary>
    /// xUnit makes a new instance for each test, so the list starts empty.
    /// </summary>
    readonly List<string> _ran = [];

    /// <summary>
    /// Requests an alert whose centre button notes the alert's name; it returns before the popup is
    /// there.
    /// </summary>
    void Alert(string name) => SimplePopup.Alert<PopupManager>(name, "Text", inCenterButtonClick: () => _ran.Add(name));

    [Fact]
    public void An_action_runs_once_when_the_popup_has_gone()
    {
        Alert("a");
        // The overlay is up from the request until the popup has opened.
        Assert.True(SimpleLoading.IsActive());
        var popup = Opened<SimplePopup>();
        Assert.False(SimpleLoading.IsActive());
        popup.BTN_center.Click();
        // The second click meets a popup that is closing already and must not note the name again.
        popup.BTN_center.Click();
        // The action is held back until the popup has gone, so that what it opens isn't mixed up
        // with the closing.
        Assert.Empty(_ran);
        Pass(0.5);
        Assert.True(Popups.HasNoPopup);
        Assert.Equal(["a"], _ran);
    }

    [Fact]
    public void Closing_the_lowest_of_three_closes_the_others_first()
    {
        var closed = new List<string>();
        foreach (var name in (string[])["a", "b", "c"])
            Popups.Show<SimplePopup>(popup => popup.SetAlertInfo(name, "", "", null), _ => closed.Add(name));
        Opened<SimplePopup>();
        Assert.Equal(3, Popups.displayedPopupCount);
        Assert.Equal(100, Popups.topPopup!.sortingOrder);
        // A reserved popup is held back while others are up; it appears below once all three have
        // gone.
        Popups.Reserve<MockStageReady>();

        // Asked by type, the manager gives the lowest of the three, and closing that one takes
        // down those above it, the topmost first.
        Popups.GetPopup<SimplePopup>()!.Close();
        Pass(0.4);
        Assert.Equal(["c", "b", "a"], closed);
        // The reserved popup stands alone, so its order begins at 0 again; the third in the stack
        // had 100.
        Assert.Equal(0, Opened<MockStageReady>().sortingOrder);
        Assert.Equal(1, Popups.displayedPopupCount);
    }

    [Fact]
    public void A_question_that_is_taken_along_runs_no_action_but_ends_the_wait_for_it()
    {
        Alert("below");
        var below = Opened<SimplePopup>();
        SimplePopup.Confirm<PopupManager>("Again?", "", inNoCallback: () => _ran.Add("no"));
        // This one hands back an answer to wait for instead of calling an action.
        var answer = SimplePopup.ConfirmUntilClosed<PopupManager>("Sure?", "");
        Opened<SimplePopup>();
        // Click goes straight to the button, although two questions cover it. Closing this popup
        // takes both along.
        below.BTN_center.Click();
        Pass(0.5);
        Assert.Equal(["below"], _ran);
        // Whoever waits is released, but the answer doesn't count as a yes. The question's own no
        // is not run either.
        Assert.True(answer is { IsDone: true, IsSuccess: false });
    }

    [Fact]
    public void What_comes_when_a_popup_is_closing_already_stays_until_it_is_read()
    {
        Popups.Show<MockStageReady>();
        var failed = Opened<MockStageReady>();
        Popups.Reserve<MockStageReady>();
        // The alert is requested just before the popup below it exits, so the two overlap. It must
        // neither be taken along nor be passed over by the reserved popup.
        SimplePopup.Alert<PopupManager>("why", "");
        failed.Exit();
        Pass(1);
        Assert.Equal("why", Opened<SimplePopup>().TXT_txtTitle.Text);
        Opened<SimplePopup>().BTN_center.Click();
        Opened<MockStageReady>(); // what waited comes after it
    }

    [Fact]
    public void What_waits_for_a_popup_still_comes_when_one_below_has_left_meanwhile()
    {
        foreach (var name in (string[])["first", "second", "third"])
        {
            Alert(name);
            Opened<SimplePopup>();
            // Reserved while the popup just opened is on top, so it waits for that one.
            SimplePopup.Alert<PopupManager>($"after the {name}", "", inReserve: true);
        }
        // Takes the lowest popup out of the list directly, without closing the two above it.
        Popups.RemovePopupAtList(Popups.GetPopup<SimplePopup>()!);
        // The third's follower comes right after it. Once the second has been read no popup is
        // left, and the remaining two come in the order of their requests.
        Assert.Equal(["third", "after the third", "second", "after the first", "after the second"], ReadAll());
    }

    /// <summary>
    /// Reads the topmost title, presses its button and waits, until nothing is shown or reserved.
    /// The titles come back in the order in which a player would see them.
    /// </summary>
    static List<string> ReadAll()
    {
        List<string> read = [];
        while (!Popups.IsQuiet)
        {
            read.Add(Opened<SimplePopup>().TXT_txtTitle.Text);
            Press("BTN_center");
            Pass(0.5);
        }
        return read;
    }

    [Fact]
    public void What_waits_for_popups_comes_even_if_one_below_them_was_closing_when_the_last_came()
    {
        List<KzmPopup> popups = [];
        foreach (var name in (string[])["first", "second", "third"])
        {
            Alert(name);
            // The first starts to close while the third is requested but not yet open.
            if (name == "third")
                popups[0].Close();
            popups.Add(Opened<SimplePopup>());
            SimplePopup.Alert<PopupManager>($"after the {name}", "", inReserve: true);
        }
        // The second goes with the first, so only the third remains, and no title "second" is
        // expected below.
        Until(() => Popups.displayedPopupCount == 1);

        Assert.Equal(["third", "after the first", "after the second", "after the third"], ReadAll());
    }

    [Fact]
    public void The_back_key_says_no_at_once_and_what_that_opens_stays()
    {
        SimplePopup.Confirm<PopupManager>("Again?", "", inNoCallback: () => Alert("pity"));
        // The back key counts as No, and the action of No requests the next alert.
        Opened<SimplePopup>().OnCloseBackButton();
        Assert.False(Popups.HasNoLoadedPopup);
        Assert.Equal("pity", Opened<SimplePopup>().TXT_txtTitle.Text);
        // The question has gone and has not taken the new alert with it.
        Assert.Equal(1, Popups.displayedPopupCount);
    }

    [Theory] // how many stand in each row, from the lowest up
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(2, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 2)]
    [InlineData(3, 3, 1)]
    public void Rewards_stand_in_centred_rows(params int[] rows)
    {
        // The sum of the row lengths is the number of goods: 3, 3 and 1 ask for seven cells.
        Popups.Show<PopupReward>(popup => popup.SetInfo([.. Enumerable.Repeat(new ItemIdsData("1:0:5"), rows.Sum())]));
        // Cells with the same Y form a row. The groups keep the order of the children, so they can
        // be compared with the expected rows directly.
        var places = Opened<PopupReward>()
            .OBJ_itemPivot.Children.GroupBy(static cell => cell.Position2.Y, static cell => cell.Position2.X)
            .ToList();
        Assert.Equal(rows, places.Select(static row => row.Count()));
        // The rows' heights cancel out if the block is centred on the pivot, as with -50 and 50;
        // the same holds for X within each row.
        Assert.Equal(0, places.Sum(static row => row.Key));
        Assert.All(places, static row => Assert.Equal(0, row.Sum()));
    }

    [Theory] // a timed booster shows the one that it makes free
    [InlineData("2:0:50", "item_2_0", "x50 ")]
    [InlineData("3:27:2", "item_3_1", "\n30 분 2 개")]
    [InlineData("3:26:1", "item_3_26", "\n30 분 1 개")]
    public void Goods_tell_how_many_they_are_or_how_long_they_last(string goods, string picture, string amount)
    {
        GalleryScene.OpenContent();
        Statics.Instance.Restore();
        Popups.Show<PopupReward>(popup => popup.SetInfo([new(goods)]));
        var cell = Opened<PopupReward>().OBJ_itemPivot.Children[0].Get<CommonRewardCell>()!;
        // Things that are counted show "x50"; timed boosters show their minutes and then how many
        // there are.
        Assert.Equal((picture, amount), (cell.AIMG_Icon.Get<Image>()!.Sprite?.Name, cell.TXT_Amount.Text));
    }

    [Theory]
    [InlineData("2:0:50", "item_2_0")]
    [InlineData("15:102:1", "item_15_102")]
    [InlineData("15:103:1", "item_15_103")]
    [InlineData("15:105:1", "item_15_103")] // the materials of the bakery look alike
    public void A_film_shows_what_it_has_brought(string goods, string picture)
    {
        GalleryScene.OpenContent();
        Popups.Show<PopupAdsReward>(popup => popup.SetInfo([new(goods)]));
        // The popup picks one of several images to show, so the current one is read.
        Assert.Equal(picture, Opened<PopupAdsReward>().ABC_abcItem.CurrentImage.Sprite?.Name);
    }

    [Fact]
    public void Only_the_topmost_popup_that_wants_it_darkens_what_lies_below()
    {
        Alert("a");
        Opened<SimplePopup>();
        Alert("b");
        Opened<SimplePopup>();
        // One value for each popup, from the lowest up. Children of the manager that are no popups
        // are skipped.
        float[] Dims() =>
            [
                .. Popups
                    .Object.Children.Where(static child => child.Get<KzmPopup>() is not null)
                    .Select(static popup => popup.Find("Dimmed")!.Get<Image>()!.Alpha),
            ];
        Assert.Equal([0, 225 / 255f], Dims());
        Popups.topPopup!.Close();
        Pass(0.4);
        // With the upper popup gone, the lower one takes over the darkening.
        Assert.Equal([225 / 255f], Dims());
    }

    [Fact]
    public void The_dark_layer_comes_with_the_first_popup_and_goes_with_the_last()
    {
        // Reads the fading of the whole layer through its group, not the strength of the image's
        // colour.
        float Darkness() => Popups.topPopup!.Object.Find("Dimmed")!.Get<CanvasGroup>()!.Alpha;
        Alert("a");
        // Stops as soon as the popup counts as open, while it is still growing. Opened would wait
        // too long to catch the layer halfway.
        App.RunUntil(() => Popups.topPopup is { isOpend: true }, 1);
        Pass(0.1);
        Assert.InRange(Darkness(), 0.1f, 0.9f);
        var lower = Opened<SimplePopup>();
        Alert("b");
        App.RunUntil(() => Popups.topPopup != lower, 1);
        Assert.Equal(1, Darkness()); // it is dark already
        Popups.topPopup!.Close();
        // Now the last popup leaves, so the layer fades out; 0.2 seconds later it is still on its
        // way.
        lower.Close();
        Pass(0.2);
        Assert.InRange(Darkness(), 0.1f, 0.9f);
    }

    [Fact]
    public void A_popup_that_cannot_be_made_counts_as_closed_and_locks_nothing()
    {
        LoggedErrors.Expect("The popup Missing can't be shown");
        // Handed in with the request and expected back as the very same object, so the caller can
        // go on as after a normal close.
        var param = new System.Collections.Hashtable();
        object? returned = null;
        Popups.Show<Missing>(closedCallback: table => returned = table, param: param);
        Pass(0.1);
        Assert.Same(param, returned);
        Assert.False(SimpleLoading.IsActive());
        Assert.Contains(Errors, static error => error.Contains(nameof(Missing)));
        // A popup requested afterwards still opens, so the failure has not blocked the manager.
        Alert("next");
        Opened<SimplePopup>();
    }

    [Fact]
    public void The_back_key_closes_what_is_open_and_nothing_else()
    {
        SimplePopup.Confirm<PopupManager>(
            "Leave?",
            "",
            inYesCallback: () => _ran.Add("yes"),
            inNoCallback: () => _ran.Add("no")
        );
        App.RunUntil(() => Popups.topPopup is { isOpend: true }, 1);
        var popup = (SimplePopup)Popups.topPopup!;
        Assert.False(popup.OnCloseBackButton()); // still growing
        Pass(0.6);
        popup.isBackButtonUsable = false;
        Assert.False(popup.OnCloseBackButton());
        popup.isBackButtonUsable = true;
        Assert.True(popup.OnCloseBackButton());
        // Refused because the popup is closing already; the click on Yes below comes too late for
        // the same reason.
        Assert.False(popup.OnCloseBackButton());
        popup.BTN_right.Click();
        Pass(0.5);
        Assert.Equal(["no"], _ran);
    }

    [Fact]
    public void Yes_is_the_same_button_in_every_question_and_looks_like_what_it_does()
    {
        (Action<SimplePopup>? Kind, string Picture)[] questions =
        [
            (null, "button_green"),
            (SimplePopup.Spends, "button_orange"),
            (SimplePopup.Loses, "button_red"),
        ];
        foreach (var (kind, picture) in questions)
        {
            // The picture's name also serves as the note in _ran, so the final check shows that
            // each Yes ran once and in order.
            SimplePopup.Confirm<PopupManager>("", "", kind, () => _ran.Add(picture));
            var yes = Opened<SimplePopup>().BTN_right;
            // Input expects a place in the frame, so the button's place in the world is converted
            // through the popups' camera.
            var place = Popups.viewCamera!.ToFrame(yes.Object.WorldPosition2);
            Assert.Equal(picture, Look());
            Input.Down(place);
            Pass(0.1);
            Assert.Equal($"{picture}_pressed", Look());
            Input.Up(place);

            string Look() => yes.Get<Image>()!.Sprite!.Name;
            // The action runs when the popup has gone, so the next question has to wait for that.
            Until(() => Popups.HasNoPopup);
        }
        Assert.Equal(questions.Select(static question => question.Picture), _ran);
    }

    [Fact]
    public void Escape_goes_to_alerts_then_popups_then_the_way_out()
    {
        // On the title screen a back key with nothing left to close leads to the question whether
        // to quit.
        KzmSceneManager.Instance.ChangeSceneType(ESceneType.TitleScene);
        AndroidBackKeyManager.Instance.Init();
        Alert("game");
        Opened<SimplePopup>();
        SimplePopup.Alert<SystemPopupManager>("System", "", inCenterButtonClick: () => _ran.Add("system"));
        Opened<SimplePopup>(SystemPopupManager.Instance);
        // The first press closes the system alert, the second the game's alert, and the third
        // finds nothing open and asks about leaving.
        for (var press = 0; press < 3; press++)
        {
            Input.Press(Key.Escape);
            Pass(0.5);
        }
        Assert.Equal(["system", "game"], _ran);
        Assert.Equal("TITLE_GAME_EXIT".Locale(), Opened<SimplePopup>(SystemPopupManager.Instance).TXT_txtTitle.Text);
        // While the overlay is up the key is ignored, so the question about leaving stays.
        SimpleLoading.Show(false);
        Input.Press(Key.Escape);
        Pass(0.5);
        Assert.True(SystemPopupManager.Instance.IsShowing());
    }

    [Fact]
    public void Closing_a_popup_while_it_opens_is_final()
    {
        Alert("a");
        App.RunUntil(() => Popups.topPopup is { isOpend: true }, 1);
        // Close comes in the middle of the opening animation, which must not bring the popup back
        // afterwards.
        Pass(0.2);
        Popups.topPopup!.Close();
        Pass(0.4);
        Assert.True(Popups.HasNoPopup);
    }

    [Fact]
    public void The_overlay_counts()
    {
        SimpleLoading.Show(true);
        SimpleLoading.Show(true);
        SimpleLoading.Hide(false);
        // Two calls of Show need two of Hide, so one is still outstanding here.
        Assert.True(SimpleLoading.IsActive());
        SimpleLoading.Hide(false);
        // One Hide too many must not take the count below zero. At -1 the Wait below would only
        // bring it back to 0, and the overlay would stay hidden.
        SimpleLoading.Hide(false);
        Assert.False(SimpleLoading.IsActive());
        using (SimpleLoading.Wait())
            Assert.True(SimpleLoading.IsActive());
        Assert.False(SimpleLoading.IsActive());
    }

    [Fact]
    public void The_last_curtain_to_go_brightens_the_screen_and_gives_back_the_keys()
    {
        (float, bool) Now() => (SimpleLoading.Initialize().IMG_Dimmed.Alpha, SimpleLoading.IsActive());
        using (SimpleLoading.Curtain(seconds: 0, alpha: 0.5f))
        {
            SimpleLoading.Depart(seconds: 0);
            // A wait that ends inside the curtain gives back its own hold only: the screen stays
            // fully dark and the keys stay locked.
            using (SimpleLoading.Wait())
                Pass(0.1);
            Assert.Equal((1, true), Now());
            // Goes back to the curtain's own 0.5, not to full brightness; that comes when the
            // curtain is disposed of.
            SimpleLoading.Reveal(seconds: 0);
            Pass(0.1);
            Assert.Equal((0.5f, true), Now());
        }
        Pass(0.1);
        Assert.Equal((0, false), Now());
    }

    [Fact]
    public void A_window_grows_with_its_text()
    {
        Alert("a");
        var popup = Opened<SimplePopup>();
        var height = popup.IMG_background.Object.Rect!.Height;
        popup.TXT_desc.Text = string.Join(' ', Enumerable.Repeat("many words", 30));
        // The window takes its new height from the text's layout, which is worked out while frames
        // pass.
        Pass(0.1);
        Assert.True(popup.IMG_background.Object.Rect.Height > height + 100);
    }

    [Fact]
    public void Touches_reach_the_popup_and_nothing_behind_it()
    {
        Alert("below");
        var below = Opened<SimplePopup>();
        // Noted while the button is uncovered, to be clicked once with a popup above it and once
        // without.
        var place = Popups.viewCamera!.ToFrame(below.BTN_center.Object.WorldPosition2);
        Popups.Show<MockStageReady>();
        var above = Opened<MockStageReady>();
        Input.Click(place);
        Pass(0.5);
        Assert.False(below.isClosed);
        above.Close();
        Pass(0.5);
        // The same place now reaches the button, which shows that the first click was stopped by
        // the popup above and did not simply miss.
        Input.Click(place);
        Pass(0.5);
        Assert.Equal(["below"], _ran);
    }

    [Fact]
    public void An_alert_above_everything_can_be_answered_while_something_is_waited_for()
    {
        // The overlay stays up throughout, so the click below has to reach an alert that lies
        // above it.
        SimpleLoading.Show(true);
        SimplePopup.Alert<SystemPopupManager>("System", "", inCenterButtonClick: () => _ran.Add("read"));
        Input.Click(Opened<SimplePopup>(SystemPopupManager.Instance).BTN_center.Object.WorldPosition2);
        Pass(0.5);
        Assert.Equal(["read"], _ran);
    }
}
