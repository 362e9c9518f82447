using Microsoft.Xna.Framework;
using Vector2 = System.Numerics.Vector2;

namespace Engine;

/// <summary>Finds the window a place in which all of it can be seen.</summary>
public static class WindowPlace
{
    /// <summary>The window's own title bar needs room, too.</summary>
    const float MostOfScreen = 0.88f;

    /// <summary>A maximised window has no border, but its place allows for one, so it may begin this far before the screen.</summary>
    const int MostBorder = 8;

    /// <summary>At first the window is as high as there is room, in the middle.</summary>
    /// <param name="enlargement">How much larger than designed it may be.</param>
    public static Rectangle First(Rectangle screen, float enlargement) => InMiddle(screen, Camera.Frame * enlargement);

    /// <summary>A window stays where it fits. Else it goes to the middle of the screen that shows most of it, and is made smaller if it has to.</summary>
    /// <param name="screens">Their free parts; the first one takes what none shows.</param>
    public static Rectangle Fit(Rectangle window, IReadOnlyList<Rectangle> screens)
    {
        var screen = screens.MaxBy(screen => AreaOf(Rectangle.Intersect(screen, window)));
        var (left, top) = (screen.X - MostBorder, screen.Y - MostBorder);
        if (new Rectangle(left, top, screen.Right - left, screen.Bottom - top).Contains(window))
            return window with { Height = HeightWithoutLine(window.Width, window.Height) };
        return InMiddle(screen, new(window.Width, window.Height));
    }

    static Rectangle InMiddle(Rectangle screen, Vector2 size)
    {
        var scale = MathF.Min(1, MostOfScreen * MathF.Min(screen.Width / size.X, screen.Height / size.Y));
        var width = (int)MathF.Round(size.X * scale);
        var height = HeightWithoutLine(width, (int)MathF.Round(size.Y * scale));
        return new(screen.X + (screen.Width - width) / 2, screen.Y + (screen.Height - height) / 2, width, height);
    }

    /// <summary>A window that misses the frame's shape by a pixel or two would end in a black line.</summary>
    static int HeightWithoutLine(int width, int height)
    {
        var ofFrame = (int)MathF.Round(width * Camera.Frame.Y / Camera.Frame.X);
        return Math.Abs(height - ofFrame) <= 2 ? ofFrame : height;
    }

    static long AreaOf(Rectangle place) => (long)place.Width * place.Height;
}
