/*
 * Checks the helpers that work on scene objects: searches, rectangles, meshes, cameras, the
 * juggler, coroutines and singletons. The tests build small trees under one shared root object and
 * compare what the helpers find or compute. Those about time move the game on with App.Step or
 * Pass, because nothing added to the juggler or the coroutine manager has its effect before then.
 */
using Corvialta;
using KZMFramework;
using Zemvora2.Util;

namespace Zemvora2.Tests;

public sealed class SceneHelperTests : GameTest
{
    sealed class View : UIMono;

    sealed class Ticker(Action tick) : IAnimatable
    {
        public void AdvanceTime(float seconds) => tick();
    }

    sealed class Hidden
    {
        Hidden() { }
    }

    readonly SceneObject _root = new("root");

    [Fact]
    public void Searches_go_depth_first_and_can_leave_views_alone()
    {
        // btn_ok carries a View and holds one Button, while a second Button lies directly under
        // the root. Which of the two a search returns shows whether it went into the view.
        var view = new SceneObject("btn_ok", _root).Add<View>();
        var deep = new SceneObject("Button", view.Object);
        var near = new SceneObject("Button", _root);
        _ = new SceneObject("btn_cancel", _root);

        Assert.Same(deep, _root.GetChildWith("Button"));
        // The KZMExtension search does not enter an object that carries a view, so it passes over
        // the deeper Button that the plain search finds first.
        Assert.Same(near, KZMExtension.GetChildWith(_root, "Button"));
        Assert.Same(deep, _root.FindFirstChild("button", ignoreCase: true));
        Assert.Same(near, _root.FindFirstChild("Button", ignoreCase: false));
        // The search covers what lies below the object; the object itself does not count as a
        // match.
        Assert.Null(_root.FindDeepObject("root"));
        Assert.Same(deep, _root.Get<SceneObject>("btn_ok/Button"));
        Assert.Same(view, _root.FindComponent<View>("btn_ok"));
        Assert.Equal(["ok", "cancel"], _root.GetChildNames("btn_", removesPart: true));
        // btn_ok is missing because it carries a view, and the prefix is cut off here without
        // being asked for.
        Assert.Equal(["cancel"], KZMExtension.GetChildNames(_root, "btn_"));
    }

    [Fact]
    public void A_stretched_rectangle_keeps_its_distances_and_a_mesh_its_pivot()
    {
        _root.AddRect().Size = new(200, 100);
        var rect = new SceneObject("inner", _root).AddRect();
        // Stretched to a parent 200 wide, the width is what the two offsets leave: 200 - 10 - 30 =
        // 160.
        rect.SetAnchorTypeX(RectTransformExtension.EAnchorTypeX.STRETCH).SetOffsetLeft(10).SetOffsetRight(30);
        Assert.Equal((160, 10, 30), (rect.Width, rect.GetLeft(), rect.GetRight()));

        // With the pivot at the bottom, a 2 by 4 texture spans x from -1 to 1 and y from 0 to 4.
        // The top corners come first, left before right.
        Assert.Equal(
            [new(-1, 4, 0), new(1, 4, 0), new(-1, 0, 0), new(1, 0, 0)],
            new PixelTexture("quad", 2, 4).CreateMesh(ExtensionMethod.MESH_PIVOT.BOTTOM).Vertices
        );
    }

    [Fact]
    public void One_camera_alone_sees_the_world_and_its_own_canvases()
    {
        var camera = new SceneObject("camera", _root).Add<Camera>();
        new SceneObject("world", _root).Add(new SpriteView());
        new SceneObject("own", _root).Add(new Canvas { Camera = camera }).Object.Add(new Image());
        // This canvas has no camera, so a list drawn through one must leave it out, though its
        // image is as visible as the others.
        new SceneObject("overlay", _root).Add(new Canvas()).Object.Add(new Image());
        var list = new DrawList { Through = camera };
        list.Make(Camera.Frame);
        Assert.Equal(["world", "own"], list.Names);
    }

    [Fact]
    public void The_juggler_goes_round_by_round_and_reaches_what_is_added_on_the_way()
    {
        // The POST ticker is added first but has to run last. The NOW ticker adds another NOW
        // ticker during its own round, and that one still gets its turn in the same step.
        var turns = "";
        var late = new Ticker(() => turns += "late ");
        MonoJuggler.it.Add(new Ticker(() => turns += "post "), MonoJuggler.EUpdateType.POST);
        MonoJuggler.it.Add(
            new Ticker(() => MonoJuggler.it.Add(late, MonoJuggler.EUpdateType.NOW)),
            MonoJuggler.EUpdateType.NOW
        );
        App.Step();
        Assert.Equal("late post ", turns);
    }

    [Fact]
    public void A_sequence_can_be_followed_by_an_action_and_a_call_can_be_put_off()
    {
        var told = "";
        // Nobody gives the signal, so the sequence ends by its limit of 0.1 and writes "done "
        // before the call put off by 0.2. Both must stay silent until time passes.
        DelayedCall.Do(0.2, () => told += "later");
        _root
            .Add<CoroutineManager>()
            .Run(
                new CoroutineAction
                {
                    MainAction = () => new WaitForSignal().Wait(0.1f),
                    FinishAction = () => told += "done ",
                }
            );
        Assert.Equal("", told);
        Pass(0.3);
        Assert.Equal("done later", told);
    }

    [Fact]
    public void A_singleton_is_of_a_class_that_nobody_else_can_make()
    {
        // Hidden has only a private constructor, so it qualifies. View has the public one that C#
        // supplies by default, and asking for its singleton throws.
        Assert.Same(Singleton<Hidden>.Instance, Singleton<Hidden>.Instance);
        Assert.Throws<InvalidOperationException>(static () => Singleton<View>.Instance);
    }
}
