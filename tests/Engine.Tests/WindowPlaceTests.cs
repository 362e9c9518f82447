using Microsoft.Xna.Framework;
using Vector2 = System.Numerics.Vector2;

namespace Engine.Tests;

public sealed class WindowPlaceTests
{
    /// <summary>A main monitor with a bar below, and another one to its left.</summary>
    static readonly Rectangle[] _screens = [new(0, 0, 1920, 1040), new(-1280, 0, 1280, 1024)];

    [Theory]
    [InlineData("100 40 500 900", "100 40 500 900")] // where it was
    [InlineData("-700 60 500 900", "-700 60 500 900")] // also on the other monitor
    [InlineData("-1 -1 1920 1020", "-1 -1 1920 1020")] // maximised, so without its border
    [InlineData("1700 40 500 900", "710 70 500 900")] // beyond an edge
    [InlineData("2500 40 500 900", "710 70 500 900")] // on a monitor that is gone
    [InlineData("100 40 900 1600", "702 63 515 914")] // higher than the screen
    public void A_window_comes_back_where_all_of_it_shows(string last, string now) =>
        Assert.Equal(Read(now), WindowPlace.Fit(Read(last), _screens));

    [Fact]
    public void A_first_window_is_filled_to_the_last_pixel_and_still_is_on_a_smaller_screen()
    {
        var screens = (
            from size in new Point[]
            {
                new(1280, 720),
                new(1366, 768),
                new(1920, 1080),
                new(2560, 1440),
                new(3840, 2160),
            }
            from bar in Enumerable.Range(0, 60)
            select new Rectangle(0, bar, size.X, size.Y - bar)
        ).ToArray();
        foreach (var screen in screens)
        foreach (var enlargement in new[] { 1, 1.25f, 1.5f, 1.75f, 2, 2.5f, 3 })
        {
            var first = WindowPlace.First(screen, enlargement);
            AssertFilled(first);
            foreach (var other in screens)
                AssertFilled(WindowPlace.Fit(first, [other]));
        }

        static void AssertFilled(Rectangle window)
        {
            var size = new Vector2(window.Width, window.Height);
            Assert.Equal(new Clip(Vector2.Zero, size), new Letterbox(size).Pixels);
        }
    }

    static Rectangle Read(string place) =>
        place.Split(' ').Select(int.Parse).ToArray() is [var x, var y, var width, var height]
            ? new(x, y, width, height)
            : throw new ArgumentException(place);
}
