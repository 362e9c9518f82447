/*
 * Runs effects, effectors and animators on scene objects and checks where they are, which
 * animation they show and how often they call back. The constructor opens the gallery content, and
 * xUnit builds a new instance for each test case, so each starts with its own parent object. Time
 * passes through Wait, or by calling EndFrame on an effect by hand. The resource loader and
 * GameInfo are shared, so tests that create effects through the loader empty it at their end.
 */
using System.Numerics;

namespace Zemvora2.Tests;

public sealed class EffectObjectTests : GameTest
{
    /// <summary>
    /// Field initializers run before the constructors, so this object is made before the content is
    /// opened.
    /// </summary>
    readonly SceneObject _parent = new("Effects");

    public EffectObjectTests() => GalleryScene.OpenContent();

    T Make<T>()
        where T : Behaviour, new() => EffectResourceLoader.WithFigure<T>(new(typeof(T).Name, _parent));

    /// <summary>
    /// The condition never holds, so this runs for the whole time given.
    /// </summary>
    static void Wait(double seconds) => App.RunUntil(static () => false, seconds);

    [Fact]
    public void An_effect_goes_back_after_its_loops_and_is_used_again_unmirrored()
    {
        var (pool, ends) = (EffectResourceLoader.it, 0);
        var request = new EffectResourceLoader.Request("hint_effect", _parent, "Play", default, LoopCount: 2);
        var effect = pool.CreateEffect(request with { IsXFlip = true, Callback = () => ends++ });
        effect.EndFrame();
        // One of the two loops is over: no callback yet, and the pool has nothing to hand out.
        Assert.Equal((0, false), (ends, pool.GetFromPool(request)));
        effect.EndFrame();
        // The tuple is evaluated from left to right, so the scale is read after the pool has taken
        // the effect again for the request without the flip.
        Assert.Equal((1, true, Vector2.One), (ends, pool.GetFromPool(request), effect.Object.Scale));
        pool.DestroyAll();
    }

    [Theory]
    [InlineData("Laser_Control", 57.27f)]
    [InlineData("hint_effect", 0)]
    public void Only_a_laser_control_spins_and_publishes_its_angle(string path, float degrees)
    {
        // The angle is static and could hold a value from before; starting at 0 lets the second
        // row prove that nothing was written.
        GameInfo.EFFECT_DEGREE = 0;
        EffectResourceLoader.it.Create(new(path, _parent, "Play(main)", default, RotateDegree: 90));
        Wait(0.5);
        Assert.Equal(degrees, GameInfo.EFFECT_DEGREE, tolerance: 1.5);
        EffectResourceLoader.it.DestroyAll();
    }

    [Fact]
    public void A_curved_flight_swings_away_from_its_end_and_lands_exactly()
    {
        var (flyer, end, landed) = (_parent.Add<Effector>(), new Vector3(100, 50, -3), Vector3.Zero);
        IGBezier.it.PlayBezier6(flyer, new(1, Vector3.Zero, end), () => landed = _parent.Position);
        Wait(0.5);
        // The end lies at x = 100, yet halfway the object is more than 100 to the left of its
        // start.
        Assert.True(_parent.Position.X < -100);
        Wait(0.6);
        // The position is recorded inside the callback and compared without tolerance; had the
        // callback not run, landed would still be zero.
        Assert.Equal(end, landed);
    }

    /// <summary>
    /// After 1.23 s of a 1 s step, Loop is 0.23 into its second round, about x = 23, and PingPong
    /// is on its way back at about 77. Both lie within the tolerance of 4. Once falls back to 0,
    /// ClampForever holds 100.
    /// </summary>
    [Theory]
    [InlineData(WrapMode.Once, 0, 1, 0)]
    [InlineData(WrapMode.ClampForever, 100, 1, 0)]
    [InlineData(WrapMode.Loop, 20, 0, 1)]
    [InlineData(WrapMode.PingPong, 80, 0, 1)]
    public void A_step_wraps_as_it_is_told(WrapMode wrap, float x, int ends, int turns)
    {
        var step = new LCEffectEX
        {
            m_EffectType = EffectTypeEX.Move,
            m_LoopType = wrap,
            m_Velocity = new(new(0, 0, 1), new(1, 1, 1)),
            m_EffectTime = 1,
            m_EndValue = new(100, 0, 0),
        };
        var (ended, turned) = (0, 0);
        _parent.Add(
            new Effector
            {
                m_EffectTypes = [step],
                m_PlayOnAwake = true,
                callback = () => ended++,
                loopCallback = () => turned++,
            }
        );
        Wait(1.23);
        Assert.Equal(x, _parent.Position.X, tolerance: 4);
        Assert.Equal((ends, turns), (ended, turned));
    }

    [Theory]
    [InlineData(false, 200, 140)]
    [InlineData(true, 0, 0)] // with an event it stays
    public void A_custom_effect_flies_to_its_cell_and_goes_at_its_end(bool hasEvent, int left, int down)
    {
        var effect = EffectResourceLoader.WithFigure<CustomEffector>(new("ScoreType01", _parent));
        var start = Coordinate.ToPosition(9) + new Vector2(200, 140);
        effect.Play(start, 9, 0, "Play", hasEvent ? () => { } : null);
        Wait(0.2);
        // Without an event the effect has covered the whole offset of (200, 140) and is at its
        // cell; with one it is still at the start.
        Assert.Equal(start - new Vector2(left, down), effect.Object.Position2);
        Assert.True(App.RunUntil(() => !effect.isPlay, 5));
        Assert.False(effect.Object.ActiveSelf);
    }

    [Fact]
    public void Reserved_states_follow_each_other_at_the_ends_of_their_animations()
    {
        var (pot, popped) = (Make<MagicPotObstacleAnimation>(), 0);
        pot.SetDefaultAnimation(null);
        // Neither reservation is forced, so the second waits for the first, and its callback must
        // come exactly once.
        pot.ReserveAnimation(MagicPotObstacleAnimation.EAnimation.Ready_1, isForce: false);
        pot.ReserveAnimation(MagicPotObstacleAnimation.EAnimation.Create, isForce: false, () => popped++);
        Wait(3);
        Assert.Equal(("ani_Block_popcorn_5", 1), (pot.Get<Figure>()!.LastAnimation, popped));
    }

    [Fact]
    public void Animators_build_the_names_of_states_that_their_figures_have()
    {
        var (shelf, cannon, hive) = (
            Make<BookShelfAnimation>(),
            Make<CannonObjectAnimation>(),
            Make<HoneyCombAnimation>()
        );
        // Going out from 3 books leaves 2, which the idle name must show.
        shelf.PlayAnimation("book_out_3");
        shelf.StartIdleAnimation();
        cannon.SetInfo(1, "Left");
        cannon.PlayCannonAnimation(3, isIdle: false);
        hive.SetHoneyCombType(1);
        hive.StartHoneyCombIdleAnimation();

        // Children come in the order in which they were made: shelf, cannon, hive.
        var figures = _parent.Children.Select(static item => item.Get<Figure>()!).ToArray();
        Assert.Equal(
            ["book_idle_2", "left_lv3_shoot", "Honeybee_01_House_idle"],
            figures.Select(static figure => figure.LastAnimation)
        );
        // A name can be built as expected and still be missing from the figure, so each is looked
        // up too.
        Assert.All(figures, static figure => Assert.True(figure.Has(figure.LastAnimation)));
    }
}
