using System.Numerics;

namespace Engine.Tests;

public sealed class ControlTests : IDisposable
{
    sealed class Ears : Behaviour, IKzmClickEventable
    {
        public readonly List<string> Heard = [];

        public void OnButtonEvent(Button button) => Heard.Add(button.Name);

        public void OnToggleEvent(Toggle toggle) => Heard.Add($"{toggle.Name} {toggle.IsOn}");
    }

    readonly SceneObject _canvas = new("canvas");
    readonly Ears _ears;

    public ControlTests()
    {
        _canvas.Add<Canvas>();
        _ears = _canvas.Add<Ears>();
        Input.Clear();
    }

    public void Dispose()
    {
        _canvas.Destroy();
        Input.Clear();
        App.Step();
    }

    T Make<T>(string name, Vector2 place, Vector2 size)
        where T : Behaviour, new()
    {
        var item = new SceneObject(name, _canvas);
        item.AddRect().Size = size;
        item.WorldPosition2 = place;
        return item.Add<T>();
    }

    static void Run(int frames = 3)
    {
        for (var i = 0; i < frames; i++)
            App.Step();
    }

    [Fact]
    public void The_frontmost_takes_the_tap()
    {
        Make<Button>("below", new(300, 500), new(200, 100));
        Make<Button>("above", new(360, 500), new(200, 100));
        Input.Click(new(330, 500));
        Input.Click(new(230, 500));
        Input.Click(new(50, 50));
        Run(8);
        Assert.Equal(["above", "below"], _ears.Heard);
    }

    [Fact]
    public void A_finger_that_leaves_does_not_click()
    {
        Make<Button>("button", new(300, 500), new(100, 100));
        Input.Down(new(300, 500));
        Input.Move(new(300, 700));
        Input.Up(new(300, 700));
        Run(6);
        Assert.Empty(_ears.Heard);
    }

    [Fact]
    public void A_finger_that_comes_back_clicks_after_all()
    {
        var button = Make<Button>("button", new(300, 500), new(100, 100));
        List<bool> pushes = [];
        button.Pushed += pushes.Add;
        Input.Down(new(300, 500));
        Run();
        foreach (var y in (int[])[700, 500])
        {
            Input.Move(new(300, y));
            Run();
        }
        Input.Up(new(300, 500));
        Run();
        Assert.Equal([true, false, true, false], pushes);
        Assert.Equal(["button"], _ears.Heard);
    }

    [Fact]
    public void A_button_that_goes_from_under_the_finger_comes_up_again()
    {
        var button = Make<Button>("button", new(300, 500), new(100, 100));
        List<bool> pushes = [];
        button.Pushed += pushes.Add;
        Input.Down(new(300, 500));
        Run();
        button.Object.SetActive(false);
        Assert.Equal([true, false], pushes);
        Input.Up(new(300, 500));
        Run();
        Assert.Empty(_ears.Heard);
    }

    [Fact]
    public void What_closes_under_the_finger_is_not_used_any_more()
    {
        var clicks = 0;
        var toggle = Make<Toggle>("toggle", new(300, 500), new(100, 100));
        Make<Image>("area", new(300, 700), new(100, 100)).Object.Touch().Clicked += () => clicks++;
        var popup = _canvas.Add(new CanvasGroup());
        foreach (var isClosing in (bool[])[true, false])
        {
            foreach (var y in (int[])[500, 700])
            {
                popup.IsInteractable = true;
                Input.Down(new(300, y));
                Run();
                popup.IsInteractable = !isClosing;
                Input.Up(new(300, y));
                Run();
            }
            Assert.Equal((!isClosing, isClosing ? 0 : 1), (toggle.IsOn, clicks));
        }
    }

    [Theory]
    [InlineData(12, true)]
    [InlineData(13, false)]
    public void A_finger_that_slips_a_little_still_clicks_and_further_on_it_drags(int way, bool clicks)
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        var cell = new SceneObject("cell", list.Content);
        cell.AddRect().Size = new(200, 5000);
        cell.Add<Button>();
        Run();
        Input.Down(new(300, 500));
        Run();
        Input.Move(new(300, 500 + way));
        Run();
        Input.Up(new(300, 500 + way));
        Run();
        Assert.Equal((clicks, clicks), (_ears.Heard.Contains("cell"), list.Location == 0));
    }

    [Fact]
    public void A_button_gives_way_under_the_finger_and_is_grey_when_deaf()
    {
        var button = Make<Button>("button", new(300, 500), new(100, 100));
        var image = button.Object.Add(new Image { Sprite = Assets.Sprite("up") });
        var icon = new SceneObject("icon", button.Object);
        (button.PressedSprite, button.Sinks) = (Assets.Sprite("down"), 4);
        Assert.Equal(("up", 0f, false), Look());
        Input.Down(new(300, 500));
        Run();
        Assert.Equal(("down", -4f, false), Look());
        Input.Up(new(300, 500));
        Run();
        Assert.Equal(("up", 0f, false), Look());
        button.IsInteractable = false;
        Assert.Equal(("up", 0f, true), Look());
        button.DisabledSprite = Assets.Sprite("off");
        button.IsInteractable = false;
        Assert.Equal(("off", 0f, false), Look());

        (string, float, bool) Look() => (image.Sprite!.Name, icon.Position2.Y, image.IsGrey);
    }

    [Fact]
    public void A_toggle_shows_whether_it_is_on_and_its_text_can_be_pressed_too()
    {
        var toggle = Make<Toggle>("toggle", new(300, 500), new(100, 100));
        var text = Make<Image>("text", new(450, 500), new(100, 100));
        var image = toggle.Object.Add(new Image { Sprite = Assets.Sprite("empty") });
        var mark = new SceneObject("tick", toggle.Object);
        (toggle.OnSprite, toggle.Mark, toggle.TakesText) = (Assets.Sprite("full"), "tick", true);
        Run();
        foreach (var isOn in (bool[])[true, false])
        {
            Input.Click(text.Object.WorldPosition2);
            Run();
            Assert.Equal((isOn, isOn, isOn ? "full" : "empty"), (toggle.IsOn, mark.ActiveSelf, image.Sprite!.Name));
        }
    }

    [Fact]
    public void A_list_without_inertia_stops_with_the_finger_and_one_that_is_held_ignores_the_wheel()
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        new SceneObject("cell", list.Content).AddRect().Size = new(200, 5000);
        list.HasInertia = false;
        Run();
        Drag(400, 560);
        Run(1);
        var end = list.Location;
        Run(30);
        Assert.Equal(end, list.Location);

        list.CanScroll = false;
        Input.Wheel(new(0, -1));
        Run();
        Assert.Equal(end, list.Location);
    }

    [Fact]
    public void What_stops_touches_hides_what_is_behind_it()
    {
        Make<Button>("button", new(300, 500), new(100, 100));
        var cover = Make<Image>("cover", new(300, 500), new(400, 400));
        cover.TakesTouches = true;
        Input.Click(new(300, 500));
        Run(6);
        Assert.Empty(_ears.Heard);
        cover.Object.SetActive(false);
        Input.Click(new(300, 500));
        Run(6);
        Assert.Equal(["button"], _ears.Heard);
    }

    static void Drag(int from, int to, bool letsGo = true)
    {
        Input.Down(new(300, from));
        Run(1);
        for (var y = from; y != to; )
        {
            y += 20 * Math.Sign(to - from);
            Input.Move(new(300, y));
            Run(1);
        }
        if (letsGo)
            Input.Up(new(300, to));
    }

    [Fact]
    public void A_list_that_is_let_go_glides_to_a_stop()
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        new SceneObject("cell", list.Content).AddRect().Size = new(200, 50_000);
        Run();
        Drag(400, 560);
        Run(240);
        var end = list.Location;
        Run(60);
        Assert.Equal(end, list.Location);
        Assert.InRange(end, 300, 1500);
    }

    [Fact]
    public void A_tap_on_a_gliding_list_stops_it_and_means_no_cell_until_it_seems_to_rest()
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        var cell = new SceneObject("cell", list.Content);
        cell.AddRect().Size = new(200, 5000);
        cell.Add<Button>();
        Run();
        Drag(400, 560);
        Run();
        var gone = list.Location;
        Input.Click(new(300, 500));
        Run(10);
        Assert.True(gone > 175, $"it glides on when it is let go, and not to {gone}");
        Assert.InRange(list.Location, gone, gone + 30);
        Assert.Empty(_ears.Heard);
        Input.Click(new(300, 500));
        Run();
        Assert.Equal(["cell"], _ears.Heard);

        Drag(400, 560);
        float before;
        do
        {
            before = list.Location;
            Run(1);
        } while (list.Location - before > 1); // a pixel a frame looks like rest
        Assert.True(list.IsMoving);
        Input.Click(new(300, 500));
        Run();
        Assert.Equal(["cell", "cell"], _ears.Heard);
    }

    [Theory]
    [InlineData(Movement.Elastic, -150, -50)]
    [InlineData(Movement.Clamped, 0, 0)]
    public void A_list_follows_past_its_end_ever_more_slowly_and_comes_back(
        Movement movement,
        float farthest,
        float nearest
    )
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        list.Movement = movement;
        new SceneObject("cell", list.Content).AddRect().Size = new(200, 500);
        Run();
        Drag(600, 400, letsGo: false);
        Assert.InRange(list.Location, farthest, nearest);
        Input.Up(new(300, 400));
        Run(120);
        Assert.Equal(0, list.Location);
    }

    [Fact]
    public void The_wheel_turns_the_list_around_one_that_has_no_way_to_go()
    {
        var outer = Make<ScrollView>("outer", new(300, 500), new(200, 400));
        var cell = new SceneObject("cell", outer.Content);
        cell.AddRect().Size = new(200, 5000);
        var inner = new SceneObject("inner", cell);
        inner.AddRect().Fill();
        inner.Add<ScrollView>();
        Run();
        Input.Move(new(300, 500));
        Input.Wheel(new(0, -1));
        Run();
        Assert.InRange(outer.Location, 50, 200);
    }

    [Fact]
    public void What_has_faded_out_takes_no_tap()
    {
        var button = Make<Button>("ghost", new(300, 500), new(200, 100));
        var fading = button.Object.Add(new Animator { Triggers = "hide:hidden show:shown" });
        foreach (var trigger in (string[])["hide", "show"])
        {
            fading.SetTrigger(trigger);
            Input.Click(new(300, 500));
            Run();
            Assert.Equal(trigger == "hide" ? [] : ["ghost"], _ears.Heard);
        }
    }

    [Fact]
    public void One_toggle_of_a_group_is_on()
    {
        var toggles = Enumerable
            .Range(0, 3)
            .Select(i => Make<Toggle>($"{i}", new(100 + i * 150, 300), new(100, 100)))
            .ToArray();
        foreach (var toggle in toggles)
            toggle.Group = "group";
        toggles[0].SetSilently(true);
        Assert.Empty(_ears.Heard);
        Input.Click(new(250, 300));
        Input.Click(new(250, 300)); // the one that is on stays on
        Run(8);
        Assert.Equal([false, true, false], toggles.Select(static toggle => toggle.IsOn));
        Assert.Equal(["0 False", "1 True"], _ears.Heard);

        toggles[1].Group = "";
        Input.Click(new(250, 300));
        Run();
        Assert.False(toggles[1].IsOn); // one without a group can be turned off
        Input.Click(new(250, 300));
        Run(8);
        Input.Click(new(400, 300));
        Run(8);
        Assert.Equal([false, true, true], toggles.Select(static toggle => toggle.IsOn)); // and a group leaves it alone
    }

    InputField MakeField()
    {
        var item = new SceneObject("field", _canvas);
        item.AddRect().Size = new(300, 60);
        item.WorldPosition2 = new(300, 300);
        item.Add(new Image());
        item.Add(new Label { Align = Align.Left });
        return item.Add(new InputField { MaxLength = 6, Placeholder = "name" });
    }

    [Fact]
    public void A_field_is_written_in_the_middle_and_copies_and_pastes_one_line()
    {
        var field = MakeField();
        field.Activate();
        Run(1);
        Type("ad");
        Press(new(Key.Left));
        Type("b");
        Clipboard.Text = "c\n";
        Press(new(Key.V, Control: true));
        Press(new(Key.Right));
        Type("e");
        Press(new(Key.C, Control: true));
        Assert.Equal(("abc de", "abc de"), (field.Text, Clipboard.Text));
        Press(new(Key.Enter));
        Assert.False(field.IsFocused);

        static void Type(string text)
        {
            Input.Type(text);
            Run(1);
        }

        static void Press(KeyPress key)
        {
            Input.Press(key);
            Run(1);
        }
    }

    [Fact]
    public void A_field_takes_letters_keys_and_an_end()
    {
        var field = MakeField();
        string? ended = null;
        field.EditEnded += text => ended = text;
        Assert.Equal("name", field.Get<Label>()!.Text);
        Input.Click(new(300, 300));
        Run();
        Input.Type("한글abcdef");
        Input.Press(Key.Backspace);
        Input.Press(Key.Home);
        Input.Press(Key.Delete);
        Run(6);
        Assert.Equal("글abc", field.Text);
        Input.Press(Key.End);
        Run();
        Input.Type("😀");
        Run();
        Input.Press(Key.Backspace); // takes the whole of it
        Run(6);
        Assert.Equal("글abc", field.Text);
        Assert.Null(ended);
        Input.Click(new(50, 50));
        Run(6);
        Assert.Equal("글abc", ended);
    }

    [Fact]
    public void A_syllable_in_the_making_belongs_to_its_field_however_the_work_there_ends()
    {
        var (name, address) = (MakeField(), MakeField());
        address.Object.WorldPosition2 = new(300, 600);
        var (changed, ended) = ("", "");
        name.Changed += text => changed = text;
        name.EditEnded += text => ended = text;
        Input.Click(new(300, 300));
        Run();
        Input.Type("홍길");
        Input.Compose("동");
        Run(1);
        Assert.Equal(("홍길동", "홍길동"), (name.Text, changed));
        Input.Click(new(300, 600));
        Run();
        Input.Type("동"); // some input methods send it once more
        Input.Compose("서");
        Run(1);
        Input.Press(Key.Tab);
        Input.Type("서");
        Input.Type("!");
        Run();
        Assert.Equal(("홍길동!", "홍길동", "서"), (name.Text, ended, address.Text));
    }

    [Fact]
    public void Input_that_was_cleared_swallows_nothing_for_the_sake_of_an_earlier_syllable()
    {
        var field = MakeField();
        field.Activate();
        Run(1);
        Input.Compose("가");
        Run(1);
        field.EndEdit();
        Input.Clear();
        field.Activate();
        Run(1);
        Input.Type("가");
        Run(1);
        Assert.Equal("가가", field.Text);
    }

    [Fact]
    public void A_full_field_shows_no_letters_that_it_will_not_keep()
    {
        var field = MakeField();
        field.Activate();
        Run(1);
        Input.Type("12345");
        Input.Compose("가");
        Run(1);
        Assert.Equal("12345가", field.Text);
        Input.Type("가");
        Input.Compose("나");
        Run(1);
        Assert.Equal(("12345가", "12345가"), (field.Text, field.Get<Label>()!.Text));
    }

    [Theory]
    [InlineData(false, "12ab34")]
    [InlineData(true, "123456")]
    public void A_field_has_room_for_so_many_letters_in_all_and_digits_alone_if_it_asks_for_a_number(
        bool isNumeric,
        string written
    )
    {
        var field = MakeField();
        field.IsNumeric = isNumeric;
        field.Activate();
        Run(1);
        foreach (var text in (string[])["12ab", "34cd", "5678"])
        {
            Input.Type(text);
            Run(1);
        }
        Assert.Equal(written, field.Text);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_bar_beside_a_list_shows_how_far_it_has_gone(bool isHorizontal)
    {
        var list = Make<ScrollView>("list", new(300, 500), new(400, 400));
        list.IsHorizontal = isHorizontal;
        new SceneObject("cell", list.Content).AddRect().Size = new(2000, 2000);
        var edge = new SceneObject("edge", list.Object);
        edge.AddRect().Fill();
        var bar = edge.Add<ScrollBar>();
        bar.Group.Alpha = 1;
        Run();
        Assert.Equal((4, 81), Thumb()); // a fifth of the cell is in sight
        list.Location = list.Range;
        Run();
        Assert.Equal((319, 396), Thumb());

        (float, float) Thumb()
        {
            var (thumb, room) = (bar.Group.Object.Rect!.InWorld, edge.Rect!.InWorld);
            return isHorizontal
                ? (MathF.Round(thumb.Min.X - room.Min.X), MathF.Round(thumb.Max.X - room.Min.X))
                : (MathF.Round(room.Max.Y - thumb.Max.Y), MathF.Round(room.Max.Y - thumb.Min.Y));
        }
    }

    [Fact]
    public void A_cell_takes_no_tap_where_its_list_has_ended()
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        var cell = new SceneObject("cell", list.Content);
        cell.AddRect().Size = new(200, 5000);
        cell.Add<Button>();
        Run();
        Input.Click(new(300, 290));
        Run();
        Assert.Empty(_ears.Heard);
        Input.Click(new(300, 310));
        Run();
        Assert.Equal(["cell"], _ears.Heard);
    }

    [Theory]
    [InlineData(31, 31, true)]
    [InlineData(29, 29, false)] // it would look like a stain
    [InlineData(-20, 0, false)]
    public void A_heading_has_lines_at_its_sides_if_there_is_room(float room, float length, bool shows)
    {
        var heading = Make<Label>("heading", new(300, 500), new(100, 40));
        (heading.Text, heading.Wraps) = ("Shop", false);
        var lines = heading.Object.Add(new SideLines { Gap = 10 });
        heading.Object.Rect!.Width = heading.PreferredSize.X + 2 * (lines.Gap + room);
        Run();
        Assert.Equal(
            [(length, shows), (length, shows)],
            heading.Object.Children.Select(static line => (MathF.Round(line.Rect!.Width), line.ActiveSelf))
        );
    }

    [Fact]
    public void A_list_ends_with_its_last_cell_that_shows()
    {
        var list = Make<ScrollView>("list", new(300, 500), new(200, 400));
        foreach (var height in (int[])[700, 5000])
            new SceneObject($"{height}", list.Content).AddRect().Size = new(200, height);
        list.Content.Find("5000")!.SetActive(false);
        Run();
        Assert.Equal(300, list.Range);
    }

    [Theory] // how full it is, and how wide a bar whose picture ends in two caps of 10
    [InlineData(0, false, 20)]
    [InlineData(0.01f, true, 20)]
    [InlineData(0.5f, true, 100)]
    public void A_gauge_shows_a_little_as_soon_as_there_is_any(float value, bool shows, float width)
    {
        var picture = new Sprite
        {
            Name = "bar",
            Size = new(30, 30),
            Slice = new(10, 10, 10, 10),
        };
        var bar = Make<Image>("bar", new(300, 500), new(200, 30));
        bar.Sprite = picture;
        var gauge = bar.Object.Add<Gauge>();
        gauge.Value = value;
        Run();
        Assert.Equal((shows, width), (bar.IsEnabled, bar.Object.Rect!.Width));
    }
}
