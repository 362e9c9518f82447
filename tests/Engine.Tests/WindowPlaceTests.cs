using Microsoft.Xna.Framework;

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
    [InlineData("100 40 900 1600", "702 62 515 915")] // higher than the screen
    public void A_window_comes_back_where_all_of_it_shows(string last, string now) =>
        Assert.Equal(Read(now), WindowPlace.Fit(Read(last), _screens));

    static Rectangle Read(string place) =>
        place.Split(' ').Select(int.Parse).ToArray() is [var x, var y, var width, var height]
            ? new(x, y, width, height)
            : throw new ArgumentException(place);
}
