using System.Numerics;
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Graphics;
using SkiaSharp;
using Vector2 = System.Numerics.Vector2;

namespace Engine;

/// <summary>The program's window: runs the frames at their pace and shows them.</summary>
public sealed partial class GameWindow : Game
{
    /// <summary>The surface takes the window's size only with its first picture, so that has nothing in it.</summary>
    const int BlankPictures = 1;

    /// <summary>A picture that stays the same is shown again this often, whatever else the system may do to the window.</summary>
    const double MostSecondsUnshown = 1;

    /// <summary>Pictures are kept at twice their design size; a window up to this scale needs only half of that.</summary>
    const float LargestScaleForHalf = 1.1f;

    const int MostMillisecondsToClose = 5_000;

    readonly GraphicsDeviceManager _graphics;
    readonly DrawList _list = new();
    readonly ChangedParts _changes = new();
    readonly Pacer _pacer = new();
    Renderer _renderer = null!;
    bool _hasBegun,
        _isAway,
        _wasAway,
        _hasFocus,
        _hadFocus,
        _isLowOnMemory,
        _isPictureLost,
        _switchesFull;
    long _drawn;
    double _shownAt;
    Vector2 _firstSize;

    public GameWindow(string title)
    {
        Sdl.LetScreenSleep();
        Sdl.KeepDesktopEffects();
        App.IsHeadless = false;
        DriverMemory.GoesBackWhenFreed();
        Window.Title = title;
        Window.AllowUserResizing = true;
        IsMouseVisible = true;
        IsFixedTimeStep = false;
        InactiveSleepTime = TimeSpan.Zero;
        _graphics = new(this)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            HardwareModeSwitch = false,
            PreferredDepthStencilFormat = DepthFormat.None,
        };
        // Each picture fills the whole window: clearing it first would be wasted.
        _graphics.PreparingDeviceSettings += static (_, settings) =>
            settings.GraphicsDeviceInformation.PresentationParameters.RenderTargetUsage =
                RenderTargetUsage.PreserveContents;
    }

    /// <summary>Where no display answers, the library silently makes a window that nobody can see.</summary>
    public static bool IsOffScreen => Sdl.VideoDriver is "offscreen" or "dummy";

    /// <summary>Saves what the window shows once this many seconds have been played. Then it ends, unless it is hurried.</summary>
    public (string File, double Seconds)? Screenshot { get; set; }

    /// <summary>Nobody watches: the frames run as fast as they can, and only a screenshot is drawn.</summary>
    public bool IsHurried { get; set; }

    /// <summary>A PNG file whose picture stands in the title bar and among the running programs.</summary>
    public string? Icon { private get; set; }

    /// <summary>Does the slow part of opening now, and not in <see cref="Game.Run()"/>. It touches nothing of the scene.</summary>
    public void StartGraphics() => ((IGraphicsDeviceManager)_graphics).CreateDevice();

    /// <summary>Begins to read the pixels of what the scene shows now, on workers, while the window is still opening. So it may ask nothing of the window.</summary>
    public void ReadAhead()
    {
        _list.Make(_firstSize);
        PageTextures.ReadAhead(_list.Painter);
    }

    /// <summary>The last picture of the whole window.</summary>
    public SKBitmap TakePicture()
    {
        var (width, height) = (
            GraphicsDevice.PresentationParameters.BackBufferWidth,
            GraphicsDevice.PresentationParameters.BackBufferHeight
        );
        var pixels = new uint[width * height];
        GraphicsDevice.GetBackBufferData(pixels);
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Opaque));
        System.Runtime.InteropServices.MemoryMarshal.AsBytes(pixels.AsSpan()).CopyTo(bitmap.GetPixelSpan());
        return bitmap;
    }

    protected override void Initialize()
    {
        _renderer = new Renderer(GraphicsDevice);
        Camera.DrawInto = _renderer.DrawInto;
        Window.Position = _place.Location; // while it fills the screen, the place that it goes back to
        Sdl.Away = away => _isAway = away;
        Sdl.Focus = hasFocus => _hasFocus = hasFocus;
        Sdl.Uncovered = () => _isPictureLost = true;
        Sdl.LowMemory = () => _isLowOnMemory = true;
        Sdl.TakeKey = TakeKey;
        Sdl.Listen();
        Sdl.TakeText(InputField.Focused is not null);
        base.Initialize(); // gives the window the size to which it goes back from being maximised
        if (_isMaximised)
            Sdl.Maximise(Window.Handle);
    }

    /// <summary>May be set from any thread; the window then closes as by its own button, even while it is minimised.</summary>
    public bool IsAskedToClose { get; set; }

    protected override void Update(GameTime time)
    {
        // The player sees something before the frames begin their work.
        if (_drawn <= BlankPictures)
            return;
        if (!_hasBegun)
            Begin();
        if (!_graphics.IsFullScreen)
            NotePlace();
        if (_switchesFull)
            SwitchFull();
        Sdl.Window = new(Size);
        // Who closes a laptop is away as with a minimised window, and back one frame later.
        var hasSlept = Time.Clock.NoticeSleep();
        var isAway = _isAway || hasSlept;
        if (isAway != _wasAway)
            App.SetAway(_wasAway = isAway);
        if (hasSlept)
        {
            Time.Clock.WakeUp();
            _isPictureLost = true;
        }
        if (_hasFocus != _hadFocus)
            Broker.Publish(new App.WindowFocus(_hadFocus = _hasFocus));
        if (Interlocked.Exchange(ref _isLowOnMemory, false))
            Broker.Publish(new App.LowMemory());
        // Minimised, the game stands still as on a phone that was put away.
        var steps =
            isAway ? 0
            : IsHurried ? 1
            : _pacer.Steps(time.ElapsedGameTime.TotalSeconds);
        for (var step = 0; step < steps && !App.IsQuitting; step++)
            App.Step();
        if (App.IsQuitting || IsAskedToClose)
            Exit();
        if (steps == 0)
            Thread.Sleep(isAway ? 50 : _pacer.SpareMilliseconds);
        if (steps == 0 || IsHurried && Screenshot is null || !HasNews())
            SuppressDraw();
    }

    /// <summary>What can wait until there is a picture.</summary>
    void Begin()
    {
        _hasBegun = true;
        if (Icon is not null)
            WindowIcon.Show(Window.Handle, Icon);
        SoundOutput.Start();
    }

    /// <summary>Whether the window has to be filled anew: what it shows has changed, or the system may have lost it.</summary>
    bool HasNews()
    {
        // While the computer sleeps, some graphics drivers lose even what was drawn into textures: nothing of the last picture is used again.
        if (Interlocked.Exchange(ref _isPictureLost, false))
            _changes.Forget();
        MakePicture();
        var isOld = Time.Unscaled - _shownAt > MostSecondsUnshown;
        if (_changes.Parts.IsEmpty && !isOld && Screenshot is null)
            return false;
        _shownAt = Time.Unscaled;
        return true;
    }

    void MakePicture()
    {
        ChoosePages(Size);
        _list.Make(Size);
        _renderer.Prepare(_list.Painter, IsHurried);
        _changes.Find(_list.Painter, Size);
    }

    protected override void Draw(GameTime time)
    {
        if (++_drawn <= BlankPictures)
        {
            // The driver fills this one while it gets ready for the next; new textures would wait for that.
            MakePicture();
            GraphicsDevice.Clear(Microsoft.Xna.Framework.Color.Black);
            _renderer.Rehearse(_list.Painter, _changes);
            return;
        }
        _renderer.Draw(_list.Painter, _changes);
        if (Screenshot is not { } wanted || Time.Unscaled < wanted.Seconds)
            return;
        using (var picture = TakePicture())
        using (var file = File.Create(wanted.File))
            picture.Encode(file, SKEncodedImageFormat.Png, 100);
        Screenshot = null;
        if (!IsHurried)
            Exit();
    }

    static void ChoosePages(Vector2 size) => AtlasPage.IsHalfEnough = new Letterbox(size).Scale <= LargestScaleForHalf;

    Vector2 Size =>
        new(
            GraphicsDevice.PresentationParameters.BackBufferWidth,
            GraphicsDevice.PresentationParameters.BackBufferHeight
        );

    bool TakeKey(KeyPress press)
    {
        if (press.Key != Key.F11 && press is not { Key: Key.Enter, Alt: true })
            return false;
        if (!press.IsRepeat)
            _switchesFull = true;
        return true;
    }

    protected override void OnExiting(object sender, ExitingEventArgs args)
    {
        App.Quit();
        // Where nobody watches, the player hasn't chosen the place.
        if (!IsHurried)
            StorePlace();
        Prefs.Save();
        Sdl.Hide(Window.Handle); // the rest takes its time
        base.OnExiting(sender, args);
    }

    protected override void Dispose(bool disposing)
    {
        if (disposing)
        {
            Camera.DrawInto = null;
            _renderer?.Dispose();
        }
        // A sound server that hangs would keep the program from ending.
        using var wayOut = new Timer(
            static _ => SoundOutput.Abandon(),
            null,
            MostMillisecondsToClose,
            Timeout.Infinite
        );
        SoundOutput.Stop();
        base.Dispose(disposing);
    }
}
