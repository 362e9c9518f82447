using System.Numerics;
using static Engine.FigureData;

namespace Engine.Tests;

public class FigureTests
{
    static readonly FigureData Runner = new()
    {
        Name = "runner",
        Parts =
        [
            new("body", -1, "body_picture", "", 0, 5, 0, 2, 2, 0, 1, true),
            new("face", 0, "", "smiler", 10, 0, 0, 1, 1, 0, 0.5f, true),
        ],
        Animations =
        [
            new(
                "run",
                0.35f,
                1,
                [new(0, Channel.X, [new(0, 0, Eases.Linear), new(0.35f, 70, Eases.Linear)])],
                [new(0.1f, MomentKind.Event, -1, "frameEvent")]
            ),
            new("blink", 0.1f, 1, [], [new(0, MomentKind.Picture, 0, "shut"), new(0.05f, MomentKind.Hide, 0, "")]),
            new(
                "laugh",
                0.2f,
                1,
                [],
                [new(0.1f, MomentKind.Sound, -1, "haha@voices"), new(0.1f, MomentKind.Play, 1, "grin")]
            ),
            new("wink", 0.1f, 1, [], [new(0.03f, MomentKind.Picture, 0, "shut"), new(0.06f, MomentKind.Hide, 0, "")]),
        ],
    };

    static readonly FigureData Smiler = new()
    {
        Name = "smiler",
        Parts = [new("mouth", -1, "mouth", "", 0, 0, 0, 1, 1, 0, 1, true)],
        Animations = [new("smile", 0.2f, 0, [], [])],
    };

    static (Figure Figure, List<string> Events) Make(string source)
    {
        var events = new List<string>();
        var figure = new SceneObject(source).Add(new Figure { Source = source });
        var start = 0;
        figure.Event += (_, name) => events.Add($"{Time.Frame - start} {name}");
        start = Time.Frame;
        return (figure, events);
    }

    static void Frames(int count)
    {
        for (; count > 0; count--)
            App.Step();
    }

    [Theory]
    [InlineData("runner", "run", null, 1f, "6 frameEvent, 21 loopComplete, 21 complete")]
    [InlineData("runner", "run", 2, 1f, "6 frameEvent, 21 loopComplete, 27 frameEvent, 42 loopComplete, 42 complete")]
    [InlineData("runner", "run", 1, 2f, "3 frameEvent, 11 loopComplete, 11 complete")]
    [InlineData("runner", "run", 1, 0f, "")]
    [InlineData("runner", "misspelt", null, 1f, "30 frameEvent, 30 loopComplete, 30 complete")]
    [InlineData("misspelt", "run", null, 1f, "30 frameEvent, 30 loopComplete, 30 complete")]
    public void Plays_report_their_moments_and_their_end(
        string source,
        string animation,
        int? plays,
        float speed,
        string expected
    )
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, events) = Make(source);
        figure.Speed = speed;
        figure.Play(animation, plays);
        Frames(50);
        Assert.Equal(expected, string.Join(", ", events));
        Assert.Equal(speed == 0, figure.IsPlaying);
        figure.Object.Destroy();
    }

    [Fact]
    public void A_listener_may_start_the_next_animation()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, events) = Make("runner");
        figure.Event += (self, name) =>
        {
            if (name == "loopComplete" && self.LastAnimation == "run")
                self.Play("blink");
        };
        figure.Play("run");
        Frames(40);
        Assert.Equal(["6 frameEvent", "21 loopComplete", "27 loopComplete", "27 complete"], events);
        figure.Object.Destroy();
    }

    [Fact]
    public void Parts_move_change_their_picture_and_hide()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, _) = Make("runner");
        var body = figure.Slot("body")!;
        figure.Play("run");
        Frames(30);
        Assert.Equal(new Vector2(70, 5), body.Object.Position2);
        Assert.Equal(new Vector2(90, 5), figure.Slot("face")!.Object.WorldPosition2);

        figure.Play("blink"); // its first picture shows at once
        Assert.Equal(
            ("shut", true, 0f),
            (body.Object.GetInChildren<SpriteView>()!.Sprite!.Name, body.Object.IsActive, body.Object.Position2.X)
        );
        Frames(6);
        Assert.False(body.Object.IsActive);
        figure.Object.Destroy();
    }

    [Fact]
    public void Each_round_begins_with_the_first_pictures()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, _) = Make("runner");
        var body = figure.Slot("body")!;
        figure.Play("wink", 0);
        List<string> seen = [];
        for (var frame = 0; frame < 12; frame++)
        {
            Frames(1);
            seen.Add(body.Object.IsActive ? body.Object.GetInChildren<SpriteView>()!.Sprite!.Name : "hidden");
        }
        string[] round = ["body_picture", "shut", "shut", "hidden", "hidden"];
        Assert.Equal([.. round, "body_picture", .. round, "body_picture"], seen);
        figure.Object.Destroy();
    }

    [Fact]
    public void A_figure_asks_for_its_sounds_starts_its_child_and_goes_on_in_a_pause_if_it_may()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, _) = Make("runner");
        List<string> sounds = [];
        Figure.SoundAsked += sounds.Add;
        var child = figure.Slot("face")!.Child!;
        (figure.Speed, figure.IsRealTime, Time.Scale) = (2, true, 0);
        figure.Play("laugh");
        child.Play("smile");
        Frames(3); // a tenth of a second at this speed
        Time.Scale = 1;
        Figure.SoundAsked -= sounds.Add;
        Assert.Equal(["haha@voices"], sounds);
        Assert.Equal(("grin", 2f), (child.LastAnimation, child.Speed));
        figure.Object.Destroy();
    }

    [Fact]
    public void A_still_shows_one_moment_without_its_events_and_none_beyond_the_end()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, events) = Make("runner");
        figure.ShowStill("run", 0.175);
        figure.ShowStill("run", 0.35);
        Frames(30);
        Assert.Equal((35, false), (MathF.Round(figure.Slot("body")!.Object.Position2.X), figure.IsPlaying));
        figure.ShowStill("blink", 0.05);
        Assert.False(figure.Slot("body")!.Object.IsActive);
        Assert.Empty(events);
        figure.Object.Destroy();
    }

    [Fact]
    public void Slots_take_colours_pictures_and_other_objects()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var (figure, _) = Make("runner");
        var (body, face) = (figure.Slot("body")!, figure.Slot("face")!);
        Assert.Equal("smile", face.Child!.LastAnimation);

        figure.Color = new Color(1, 0.5f, 1, 0.8f);
        body.Color = new Color(0.5f, 1, 1);
        Assert.Equal(new Color(0.5f, 0.5f, 1, 0.4f), face.Child.Color);

        body.Picture = Assets.Sprite("hat");
        figure.Play("blink");
        Frames(1);
        Assert.Equal("hat", body.Object.GetInChildren<SpriteView>()!.Sprite!.Name);

        var number = new SceneObject("number") { Position2 = new(5, 5) };
        face.Display = number;
        Assert.Equal((face.Object, Vector2.Zero, false), (number.Parent, number.Position2, face.Child.Object.IsActive));
        Assert.Equal(0.4f, face.Object.Get<CanvasGroup>()!.Alpha); // it is as faint as its slot from the start
        figure.Color = Color.White;
        Assert.Equal(0.5f, face.Object.Get<CanvasGroup>()!.Alpha);
        face.Display = null;
        Assert.Equal((false, true), (number.ActiveSelf, face.Child.Object.ActiveSelf));
        figure.Object.Destroy();
    }

    [Fact]
    public void A_running_figure_allocates_nothing()
    {
        using var archive = new TestArchive(Runner, Smiler);
        var figure = new SceneObject("runner").Add(new Figure { Source = "runner" });
        figure.Play("run", 0);
        Frames(60);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++)
            App.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        figure.Object.Destroy();
    }
}
