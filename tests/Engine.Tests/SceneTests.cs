using System.Collections;
using System.Numerics;

namespace Engine.Tests;

public sealed class SceneTests
{
    sealed class Probe : Behaviour
    {
        public readonly List<string> Heard = [];

        protected override void OnCreate() => Heard.Add("create");

        protected override void OnEnable() => Heard.Add("enable");

        protected override void OnStart() => Heard.Add("start");

        protected override void OnFrame() => Heard.Add("frame");

        protected override void OnDisable() => Heard.Add("disable");

        protected override void OnDestroy() => Heard.Add("destroy");
    }

    [Fact]
    public void Behaviours_hear_their_life_in_order()
    {
        var parent = new SceneObject("parent");
        parent.SetActive(false);
        var probe = new SceneObject("child", parent).Add<Probe>();
        Assert.Empty(probe.Heard);
        parent.SetActive(true);
        App.Step();
        parent.Destroy();
        Assert.False(probe.Exists());
        App.Step();
        Assert.Equal(["create", "enable", "start", "frame", "disable", "destroy"], probe.Heard);
    }

    [Fact]
    public void Steps_give_back_what_they_took_however_they_end()
    {
        var log = new List<string>();
        var owner = new SceneObject("owner").Add<Probe>();
        var stopped = owner.Run(Outer());
        Assert.Equal(["in"], log);
        stopped.Stop();
        Assert.Equal(["in", "inner out", "outer out"], log);

        var failed = owner.Run(Fails());
        var waiting = owner.Run(WaitsFor(failed));
        App.Step();
        App.Step();
        App.Step();
        Assert.NotNull(waiting.Error);
        owner.Object.Destroy();

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
            }
            finally
            {
                log.Add("outer out");
            }
        }
        IEnumerator Inner()
        {
            try
            {
                log.Add("in");
                yield return Wait.Seconds(100);
            }
            finally
            {
                log.Add("inner out");
            }
        }
        IEnumerator Fails()
        {
            yield return null;
            throw new InvalidOperationException("as it should");
        }
        IEnumerator WaitsFor(Step other)
        {
            yield return other;
        }
    }

    [Fact]
    public void A_sequence_that_stops_itself_gives_back_once_and_last()
    {
        var log = new List<string>();
        var owner = new SceneObject("owner").Add<Probe>();
        owner.Run(Outer());
        App.Step();
        App.Step();
        Assert.Equal(["stopped", "inner out", "outer out"], log);
        owner.Object.Destroy();

        IEnumerator Outer()
        {
            try
            {
                yield return Inner();
            }
            finally
            {
                log.Add("outer out");
            }
        }
        IEnumerator Inner()
        {
            yield return null;
            try
            {
                owner.StopSteps();
                log.Add("stopped");
            }
            finally
            {
                log.Add("inner out");
            }
        }
    }

    sealed class Broken : Behaviour
    {
        protected override void OnDisable() => throw new InvalidOperationException("as it should");
    }

    [Fact]
    public void What_fails_at_its_end_is_gone_all_the_same()
    {
        var scene = SceneManager.Current;
        var broken = new SceneObject("broken").Add<Broken>().Object;
        broken.Destroy();
        App.Step();
        Assert.DoesNotContain(broken, scene.Roots);
    }

    [Fact]
    public void Tween_ends_exactly_after_its_frames()
    {
        var item = new SceneObject("moving");
        var ended = 0;
        var start = Time.Frame;
        item.MoveTo(new Vector2(565, 0.1f), 0.5).Ease(Eases.OutBack).OnDone(() => ended = Time.Frame);
        App.RunUntil(() => ended > 0, 2);
        Assert.Equal(new Vector2(565, 0.1f), item.Position2);
        Assert.Equal(30, ended - start);
        item.Destroy();
    }

    [Fact]
    public void A_tween_with_a_delay_starts_from_where_its_object_is_by_then()
    {
        var item = new SceneObject("late");
        var way = new List<float>();
        item.MoveTo(new Vector2(20, 0), 0.2).Ease(Eases.Linear).Delay(0.1).OnUpdate(_ => way.Add(item.Position2.X));
        App.Step();
        item.Position2 = new(10, 0);
        App.RunUntil(() => way.Contains(20), 1);
        Assert.InRange(way[0], 10, 12);
        item.Destroy();
    }

    [Fact]
    public void A_sequence_plays_its_parts_in_turn_and_waits_for_their_delays()
    {
        var item = new SceneObject("sequence");
        var start = Time.Frame;
        var log = new List<string>();
        void Note(string what) => log.Add($"{Time.Frame - start} {what}");
        Tween
            .Sequence(item)
            .Append(item.MoveTo(new Vector2(10, 0), 0.1).Delay(0.2).OnDone(() => Note("moved")))
            .Join(item.ScaleTo(2, 0.05).OnDone(() => Note("scaled")))
            .Insert(0.15, item.RotateTo(90, 0.05).OnDone(() => Note("turned")))
            .Interval(0.1)
            .Call(() => Note("called"))
            .OnDone(() => Note("done"));
        App.RunUntil(() => log.Count == 5, 2);
        Assert.Equal(["3 scaled", "12 turned", "18 moved", "24 called", "24 done"], log);
        Assert.Equal(new Vector2(10, 0), item.Position2);
        item.Destroy();
    }

    [Fact]
    public void A_curve_leads_from_where_its_object_is_through_all_points()
    {
        var item = new SceneObject("thrown") { Position2 = new(10, 0) };
        List<Vector2> way = [];
        item.MoveAlong([new(20, 30), new(40, 0)], 0.2).Ease(Eases.Linear).OnUpdate(_ => way.Add(item.Position2));
        App.RunUntil(() => way.Count == 12, 1);
        Assert.InRange(Vector2.Distance(new(10, 0), way[0]), 0.1f, 6);
        Assert.InRange(Vector2.Distance(new(20, 30), way[5]), 0, 0.1f);
        Assert.Equal(new(40, 0), way[^1]);
        item.Destroy();
    }

    [Fact]
    public void In_a_pause_real_seconds_go_on_and_those_of_play_stand_still()
    {
        var owner = new SceneObject("owner").Add<Probe>();
        var log = new List<string>();
        Time.Scale = 0;
        owner.Run(Say("play", Wait.Seconds(0.1)));
        owner.Run(Say("delay", new Delay(0.1).FromNow()));
        owner.Run(Say("real", Wait.RealSeconds(0.1)));
        App.RunUntil(static () => false, 0.2);
        Time.Scale = 1;
        Assert.Equal(["real"], log);
        App.RunUntil(static () => false, 0.2);
        Assert.Equal(["real", "play", "delay"], log);
        owner.Object.Destroy();

        IEnumerator Say(string what, IWait wait)
        {
            yield return wait;
            log.Add(what);
        }
    }

    [Theory]
    [InlineData("nothing", "10, done")]
    [InlineData("kill", "5")]
    [InlineData("complete", "10, done")]
    [InlineData("kill all", "5")]
    [InlineData("complete all", "10, done")]
    [InlineData("kill above", "5")]
    [InlineData("destroy", "5")]
    [InlineData("pause", "5")]
    [InlineData("pause play only", "10, done")]
    public void A_tween_that_is_half_way_ends(string how, string end)
    {
        var parent = new SceneObject("parent");
        var item = new SceneObject("item", parent);
        var isDone = false;
        var tween = item.MoveTo(new Vector2(10, 0), 0.2).Ease(Eases.Linear).OnDone(() => isDone = true);
        if (how == "pause play only")
            tween.RealTime();
        for (var frame = 0; frame < 6; frame++)
            App.Step();
        Action act = how switch
        {
            "kill" => () => tween.Kill(),
            "complete" => () => tween.Kill(complete: true),
            "kill all" => () => Tween.KillAll(item),
            "complete all" => () => Tween.KillAll(item, complete: true),
            "kill above" => () => Tween.KillTree(parent),
            "destroy" => item.Destroy,
            "pause" or "pause play only" => () => Time.Scale = 0,
            _ => () => { },
        };
        act();
        for (var frame = 0; frame < 10; frame++)
            App.Step();
        Time.Scale = 1;
        Assert.Equal(end, $"{item.Position2.X:0.##}{(isDone ? ", done" : "")}");
        parent.Destroy();
    }

    [Fact]
    public void Rectangles_follow_their_parent()
    {
        var frame = new SceneObject("frame");
        frame.AddRect().Size = new(640, 1136);
        var bar = new SceneObject("bar", frame);
        bar.AddRect().Fill(left: 10, bottom: 1000, right: 30);
        Assert.Equal(new Vector2(600, 136), bar.Rect!.Size);
        Assert.Equal(new Vector2(10 - 320, 1000 - 568), bar.ToWorld(bar.Rect.Min));
        frame.Rect!.Width = 740;
        Assert.Equal(700, bar.Rect.Width);
        frame.Destroy();
    }

    [Fact]
    public void A_move_reaches_everything_below_however_often_its_place_was_asked()
    {
        var top = new SceneObject("top");
        top.SetScale(2);
        var middle = new SceneObject("middle", top);
        var leaf = new SceneObject("leaf", middle) { Position2 = new(1, 0) };
        Assert.Equal(new(2, 0), leaf.ToWorld(Vector2.Zero));
        middle.Position2 = new(0, 5);
        Assert.Equal(new(2, 10), leaf.ToWorld(Vector2.Zero));
        top.Position2 = new(100, 0);
        leaf.Position2 = new(3, 0);
        Assert.Equal(new(106, 10), leaf.ToWorld(Vector2.Zero));
        top.Destroy();
    }

    [Fact]
    public void Moving_to_another_parent_keeps_the_place()
    {
        var a = new SceneObject("a") { Position = new(100, 50, -3), Rotation = 90 };
        a.SetScale(2);
        var b = new SceneObject("b") { Position = new(7, 8, 9) };
        b.SetParent(a);
        Assert.Equal(7, b.WorldPosition.X, 3);
        Assert.Equal(8, b.WorldPosition.Y, 3);
        Assert.Equal(9, b.WorldPosition.Z, 3);
        Assert.Equal(0.5f, b.Scale.X, 3);
        a.Destroy();
    }
}
