using Microsoft.Xna.Framework;

namespace Engine;

/// <summary>Finds the window a place in which all of it can be seen.</summary>
public static class WindowPlace
{
    /// <summary>The window's own title bar needs room, too.</summary>
    public const float MostOfScreen = 0.88f;

    /// <summary>A maximised window has no border, but its place allows for one, so it may begin this far before the screen.</summary>
    const int MostBorder = 8;

    /// <summary>A window stays where it fits. Else it goes to the middle of the screen that shows most of it, and is made smaller if it has to.</summary>
    /// <param name="screens">Their free parts; the first one takes what none shows.</param>
    public static Rectangle Fit(Rectangle window, IReadOnlyList<Rectangle> screens)
    {
        var screen = screens.MaxBy(screen => AreaOf(Rectangle.Intersect(screen, window)));
        var (left, top) = (screen.X - MostBorder, screen.Y - MostBorder);
        if (new Rectangle(left, top, screen.Right - left, screen.Bottom - top).Contains(window))
            return window;
        var scale = Math.Min(
            1,
            MostOfScreen * Math.Min((float)screen.Width / window.Width, (float)screen.Height / window.Height)
        );
        var (width, height) = ((int)MathF.Round(window.Width * scale), (int)MathF.Round(window.Height * scale));
        return new(screen.X + (screen.Width - width) / 2, screen.Y + (screen.Height - height) / 2, width, height);
    }

    static long AreaOf(Rectangle place) => (long)place.Width * place.Height;
}
