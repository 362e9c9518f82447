using System.Numerics;

namespace Engine.Tests;

public sealed class ChangedPartsTests : IDisposable
{
    static readonly Vector2 _window = new(640, 1136);

    readonly SceneObject _stage = new("stage");
    readonly DrawList _list = new();
    readonly ChangedParts _changes = new();
    readonly AtlasPage _page = new("page", 100, 100, static () => []);

    public void Dispose()
    {
        _stage.Destroy();
        App.Step();
    }

    /// <summary>Twenty units wide and high, in a window with a pixel to the unit.</summary>
    SpriteView View(float x, float y) =>
        new SceneObject("view", _stage) { Position2 = new(x, y) }.Add(
            new SpriteView
            {
                Sprite = new()
                {
                    Name = "picture",
                    Size = new(20),
                    Page = _page,
                    Source = new(0, 0, 20, 20),
                },
            }
        );

    /// <summary>The places that changed since the last call: left, top, width and height, from the window's upper left corner.</summary>
    string Changes(Vector2? window = null)
    {
        _list.Make(window ?? _window);
        _changes.Find(_list.Painter, window ?? _window);
        return string.Join(
            "; ",
            _changes
                .Parts.ToArray()
                .OrderBy(static part => part.Min.X)
                .Select(static part => $"{part.Min.X},{part.Min.Y} {part.Max.X - part.Min.X}x{part.Max.Y - part.Min.Y}")
        );
    }

    [Fact]
    public void Only_what_differs_is_drawn_again()
    {
        var (first, _, third) = (View(100, 1036), View(200, 1036), View(300, 1036));
        Assert.Equal("0,0 640x1136", Changes());
        Assert.Equal("", Changes());

        first.Object.Position2 += new Vector2(5, 0);
        third.Alpha = 0.5f;
        Assert.Equal("90,90 25x20; 290,90 20x20", Changes());

        first.Object.Position2 += new Vector2(300, 0);
        Assert.Equal("95,90 20x20; 395,90 20x20", Changes());

        var late = View(500, 1036);
        late.SortingOrder = -1; // behind all others, so that each of them is now the next in the list
        Assert.Equal("490,90 20x20", Changes());

        late.Object.Destroy();
        App.Step();
        Assert.Equal("490,90 20x20", Changes());
        Assert.Equal("", Changes());
    }

    [Fact]
    public void A_new_size_of_the_window_or_a_lost_picture_changes_everything()
    {
        View(100, 100);
        Changes();
        Assert.Equal("0,0 800x600", Changes(new(800, 600)));
        Assert.Equal("", Changes(new(800, 600)));
        _changes.Forget();
        Assert.Equal("0,0 800x600", Changes(new(800, 600)));
        Assert.Equal("", Changes(new(800, 600)));
    }

    [Fact]
    public void Many_changes_join_into_a_few_parts_that_hold_them_all()
    {
        var views = Enumerable.Range(0, 40).Select(i => View(20 + i % 8 * 80, 20 + i / 8 * 200)).ToList();
        Changes();
        foreach (var view in views)
            view.Alpha = 0.5f;
        Changes();
        Assert.InRange(_changes.Parts.Length, 1, 8);
        var parts = _changes.Parts.ToArray();
        foreach (var view in views)
        {
            var middle = new Vector2(view.Object.Position2.X, _window.Y - view.Object.Position2.Y);
            var room = new Clip(middle - new Vector2(10), middle + new Vector2(10));
            Assert.Contains(parts, part => part.With(room) == part);
        }
    }
}
