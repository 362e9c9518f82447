using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;

namespace Bench;

/// <summary>The least that a program of the same library does: a window of the game's size, cleared as often as the game fills its own until its screenshot.</summary>
sealed class EmptyWindow : Game
{
    public const string Option = "--empty-window";

    const int Pictures = 2,
        Width = 595,
        Height = 1056;

    readonly string _file;
    int _drawn;

    EmptyWindow(string file)
    {
        _file = file;
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
        _ = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            PreferredBackBufferWidth = Width,
            PreferredBackBufferHeight = Height,
            PreferredDepthStencilFormat = DepthFormat.None,
        };
    }

    /// <summary>Makes the file once a picture has been drawn and read back, and ends.</summary>
    public static void Show(string file)
    {
        using var window = new EmptyWindow(file);
        window.Run();
    }

    protected override void Draw(GameTime time)
    {
        GraphicsDevice.Clear(Color.Black);
        if (++_drawn != Pictures)
            return;
        GraphicsDevice.GetBackBufferData(new uint[GraphicsDevice.Viewport.Width * GraphicsDevice.Viewport.Height]);
        File.Create(_file).Dispose();
        Exit();
    }
}
