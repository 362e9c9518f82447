using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>Where the window is and how much of the screen it fills, which the next start remembers.</summary>
public sealed partial class GameWindow
{
    const string PlaceKey = "window";

    /// <summary>How the stored place ends when the window was not just as large as its own place.</summary>
    const int Full = 1,
        Maximised = 2;

    /// <summary>Some systems enlarge a window this much before they call it maximised, so a place counts only once the window stays there.</summary>
    const double SecondsUntilItStays = 0.3;

    bool _isMaximised,
        _beganMaximised;

    /// <summary>Where the window is, or was before it filled the screen.</summary>
    Rectangle _outline;
    double _outlineChangedAt;

    /// <summary>Its own place, to which it also goes back from being maximised.</summary>
    Rectangle _place;

    /// <summary>Where the window was when the program last ended.</summary>
    public static string LastPlace => Prefs.GetText(PlaceKey);

    /// <summary>Gives the window its place and size, before its graphics start.</summary>
    /// <param name="lastPlace">What <see cref="LastPlace"/> was.</param>
    public void PlaceAt(string lastPlace)
    {
        var numbers = lastPlace
            .Split(' ')
            .Select(static text => int.TryParse(text, out var number) ? number : 0)
            .ToArray();
        _outline = _place = Remembered(numbers);
        _isMaximised = _beganMaximised = numbers is [.., Maximised];
        var fills = numbers is [.., Full];
        (_graphics.PreferredBackBufferWidth, _graphics.PreferredBackBufferHeight) = (_place.Width, _place.Height);
        _graphics.IsFullScreen = fills;
        var screen = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        _firstSize = fills || _isMaximised ? new(screen.Width, screen.Height) : new(_place.Width, _place.Height);
        ChoosePages(_firstSize);
    }

    /// <summary>Where the window was, if the screens still have room for it.</summary>
    static Rectangle Remembered(int[] numbers)
    {
        var display = GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        var screens = Sdl.Screens is [_, ..] free ? free : [new(0, 0, display.Width, display.Height)];
        return numbers is [var x, var y, >= 100 and var width, >= 100 and var height, _]
            ? WindowPlace.Fit(new(x, y, width, height), screens)
            : WindowPlace.First(screens[0], Sdl.Enlargement);
    }

    void NotePlace()
    {
        // A screen can also be filled in a way of the system's own, as by the green button of a Mac.
        var isAsWideAsScreen = Window.ClientBounds.Width >= GraphicsAdapter.DefaultAdapter.CurrentDisplayMode.Width;
        _isMaximised = isAsWideAsScreen || Sdl.IsMaximised(Window.Handle);
        var outline = new Rectangle(Window.Position - Sdl.WithinFrame(Window.Handle), Window.ClientBounds.Size);
        if (outline != _outline)
            (_outline, _outlineChangedAt) = (outline, Time.Unscaled);
        var stays = Time.Unscaled - _outlineChangedAt > SecondsUntilItStays;
        if (!_isMaximised && stays && !(_beganMaximised && IsNearPlace(outline)))
            _place = outline;
    }

    /// <summary>Some systems forget the frame's border when a window that began maximised goes back. Each start would shift it a little further.</summary>
    bool IsNearPlace(Rectangle outline)
    {
        const float MostBorder = 8;
        var shift = (outline.Location - _place.Location).ToVector2();
        return outline.Size == _place.Size && shift.Length() <= MostBorder;
    }

    void SwitchFull()
    {
        _switchesFull = false;
        (_graphics.PreferredBackBufferWidth, _graphics.PreferredBackBufferHeight) = (_outline.Width, _outline.Height);
        _graphics.ToggleFullScreen();
        if (!_graphics.IsFullScreen)
            Window.Position = _outline.Location; // else some systems add the size of the frame each time
    }

    void StorePlace() =>
        Prefs.SetText(
            PlaceKey,
            FormattableString.Invariant($"{_place.X} {_place.Y} {_place.Width} {_place.Height} {Extent}")
        );

    int Extent =>
        _graphics.IsFullScreen ? Full
        : _isMaximised ? Maximised
        : 0;
}
