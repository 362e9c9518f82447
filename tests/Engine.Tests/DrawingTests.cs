using System.Numerics;

namespace Engine.Tests;

public sealed class DrawingTests : IDisposable
{
    readonly SceneObject _stage = new("stage");
    readonly DrawList _list = new();

    public void Dispose()
    {
        _stage.Destroy();
        App.Step();
        Camera.Main = null;
    }

    SpriteView View(string name, SceneObject? parent = null) =>
        new SceneObject(name, parent ?? _stage) { Position2 = Camera.Frame / 2 }.Add(
            new SpriteView { Sprite = Assets.Sprite("missing") }
        );

    string Order()
    {
        _list.Make(new(640, 1136));
        return string.Join(' ', _list.Names);
    }

    [Fact]
    public void Draws_by_camera_layer_order_depth_and_tree()
    {
        var popups = new SceneObject("camera", _stage).Add(new Camera { Order = 1 });
        var canvas = new SceneObject("canvas", _stage).Add(new Canvas { Camera = popups }).Object;
        View("on-canvas", canvas);
        View("near").Object.Depth = -2;
        View("first");
        View("second");
        View("far").Object.Depth = 10;
        View("later").SortingOrder = 1;
        View("layer").SortingLayer = "InGame";
        View("earlier").SortingOrder = -1;
        View("overlay", new SceneObject("overlay", _stage).Add(new Canvas()).Object);
        View("hidden").Alpha = 0;
        View("off").IsEnabled = false;
        View("away").Object.SetActive(false);
        View("gone").Object.Destroy();
        var faded = View("faded");
        faded.Object.Add(new CanvasGroup { Alpha = 0 });
        View("below-faded", faded.Object);
        Assert.Equal("earlier far first second near later layer on-canvas overlay", Order().Replace("faded ", ""));
    }

    sealed class Broken : Drawable
    {
        protected override void Draw(Painter painter) => throw new InvalidOperationException("as it should");
    }

    [Fact]
    public void What_can_not_be_drawn_costs_only_itself()
    {
        View("behind");
        var broken = new SceneObject("broken", _stage).Add<Broken>();
        View("before");
        Order();
        var corners = _list.Corners;
        Assert.False(broken.IsEnabled);
        Assert.Equal("behind before", Order());
        Assert.Equal(corners, _list.Corners);
    }

    [Fact]
    public void Canvas_of_another_layer_takes_its_things_along_and_order_counts_from_it()
    {
        var back = new SceneObject("back", _stage).Add(new Canvas { SortingLayer = "Popup", SortingOrder = 50 }).Object;
        var front = new SceneObject("front", _stage)
            .Add(new Canvas { SortingLayer = "Popup", SortingOrder = 100 })
            .Object;
        View("d", front);
        View("a", back);
        View("c", back).SortingOrder = 1;
        View("b", back);
        Assert.Equal("a b c d", Order());
    }

    [Fact]
    public void Canvas_lies_where_its_camera_looks()
    {
        var camera = new SceneObject("camera", _stage) { Position2 = new(320, 568) }.Add(
            new Camera { HalfHeight = 511.2f }
        );
        var canvas = new SceneObject("canvas", _stage).Add(new Canvas { Camera = camera });
        var corner = new SceneObject("corner", canvas.Object);
        corner.AddRect().AnchorMin = corner.Rect!.AnchorMax = Vector2.Zero;
        Assert.True(Vector2.Distance(new(32, 56.8f), corner.WorldPosition2) < 0.01f, $"{corner.WorldPosition2}");
        Assert.True(Vector2.Distance(Vector2.Zero, camera.ToFrame(corner.WorldPosition2)) < 0.01f);
        Assert.True(Vector2.Distance(corner.WorldPosition2, canvas.ToWorld(Vector2.Zero)) < 0.01f);
    }

    [Theory]
    [InlineData(640, 1136, 0, 1136, 0, 0)] // the window's upper left corner
    [InlineData(1280, 1136, 320, 0, 0, 1136)] // bars at the sides
    [InlineData(640, 2272, 640, 568, 640, 1136)] // bars above and below
    [InlineData(1280, 2272, 640, 1136, 320, 568)] // twice as large
    public void Window_pixels_map_to_the_frame(
        float width,
        float height,
        float x,
        float y,
        float frameX,
        float frameY
    ) => Assert.Equal(new Vector2(frameX, frameY), new Letterbox(new(width, height)).ToFrame(new(x, y)));

    [Fact]
    public void The_frame_shows_only_in_pixels_that_it_fills()
    {
        var pixels = new Letterbox(new(1920, 1080)).Pixels; // the frame is 608.45 of them wide
        Assert.Equal((655, 1263), (pixels.Min.X, pixels.Max.X));
    }

    [Theory]
    [InlineData(640, 1136, false)]
    [InlineData(640, 1400, false)]
    [InlineData(1280, 1136, true)]
    [InlineData(5120, 1440, true)]
    public void Pictures_at_the_sides_show_where_the_window_is_wider(float width, float height, bool shows)
    {
        var picture = new Sprite
        {
            Name = "side",
            Size = new(520, 568),
            Page = new AtlasPage("page", 1040, 1136, static () => []),
            Source = new(0, 0, 1040, 1136),
        };
        new SceneObject("sides", _stage).Add(new Sides { Left = picture, Right = picture });
        _list.Make(new(width, height));
        Assert.Equal(shows, _list.Corners > 0);
    }

    [Fact]
    public void A_text_is_drawn_once_and_again_for_its_shadow_and_its_outline()
    {
        var label = new SceneObject("text", _stage) { Position2 = Camera.Frame / 2 }.Add(new Label { Text = "ab" });
        label.Object.AddRect().Size = new(200, 40);
        List<int> corners = [Corners()];
        label.ShadowColor = Color.Black;
        corners.Add(Corners());
        (label.OutlineWidth, label.OutlineColor) = (2, Color.Black);
        corners.Add(Corners());
        Assert.Equal([8, 16, 24], corners);

        int Corners()
        {
            _list.Make(new(640, 1136));
            return _list.Corners;
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void A_picture_fills_its_rectangle_unless_it_keeps_its_shape(bool keepsAspect, bool isAtTheEdge)
    {
        // A wide picture in a square, of which only the uppermost strip is in sight.
        var strip = new SceneObject("strip", _stage) { Position2 = Camera.Frame / 2 };
        strip.AddRect().Size = new(100, 20);
        strip.Add<Mask>();
        var picture = new SceneObject("picture", strip);
        picture.AddRect().Size = new(100, 100);
        picture.Position2 = new(0, -40);
        picture.Add(
            new Image
            {
                Sprite = new() { Name = "wide", Size = new(40, 20) },
                KeepsAspect = keepsAspect,
            }
        );
        Order();
        Assert.Equal(isAtTheEdge, _list.Corners > 0);
    }

    [Fact]
    public void Scene_at_rest_allocates_nothing()
    {
        for (var i = 0; i < 50; i++)
        {
            View($"{i}").Object.Depth = -i % 7;
            var text = new SceneObject("text", _stage)
                .Add(
                    new Label
                    {
                        Text = $"점수 {i}",
                        OutlineWidth = 2,
                        OutlineColor = Color.Black,
                    }
                )
                .Object;
            text.AddRect().Size = new(200, 40);
        }

        // What a frame allocates shows in every round; warming up and the runtime's own work show only in some.
        Assert.Contains(0, Enumerable.Range(0, 10).Select(_ => BytesOfRound()));

        long BytesOfRound()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
                Frame();
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }

        void Frame()
        {
            App.Step();
            _list.Make(new(640, 1136));
        }
    }
}
