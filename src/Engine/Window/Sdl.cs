using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Point = Microsoft.Xna.Framework.Point;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Engine;

/// <summary>
/// The window library's own event stream. The state that it offers at each frame loses a click that is over before the frame
/// comes; the stream has them all, in order.
/// </summary>
static unsafe partial class Sdl
{
    const string Library = "SDL2";
    const uint SystemEvent = 0x201;

    /// <summary>The keys that copy and paste with C and V: Control, and Command on a Mac.</summary>
    static readonly int _control = OperatingSystem.IsMacOS() ? 0xCC0 : 0xC0;

    static readonly Scrolling _scrolling = new(OperatingSystem.IsMacOS());

    /// <summary>There while a field is open on Linux.</summary>
    static UnusedKeys? _unusedKeys;

    /// <summary>From window pixels to the design frame; changes with the window's size.</summary>
    public static Letterbox Window { get; set; } = new(Camera.Frame);

    /// <summary>The window was minimised (true) or is back (false).</summary>
    public static Action<bool>? Away { get; set; }

    /// <summary>The window has become the one that takes the keys (true), or another has (false).</summary>
    public static Action<bool>? Focus { get; set; }

    /// <summary>What the window showed may be lost: it was covered, hidden or resized.</summary>
    public static Action? Uncovered { get; set; }

    /// <summary>The system asks for memory back. It may do so on any thread.</summary>
    public static Action? LowMemory { get; set; }

    /// <summary>Takes keys that are meant for the window itself, such as F11.</summary>
    public static Func<KeyPress, bool>? TakeKey { get; set; }

    static Sdl() =>
        NativeLibrary.SetDllImportResolver(
            typeof(Sdl).Assembly,
            static (name, assembly, path) =>
                name != Library
                    ? 0
                    : NativeLibrary.Load(
                        OperatingSystem.IsWindows() ? "SDL2.dll"
                            : OperatingSystem.IsMacOS() ? "libSDL2-2.0.0.dylib"
                            : "libSDL2-2.0.so.0",
                        assembly,
                        path
                    )
        );

    [LibraryImport(Library)]
    private static partial void SDL_AddEventWatch(delegate* unmanaged[Cdecl]<void*, byte*, int> watch, void* data);

    [LibraryImport(Library)]
    private static partial void SDL_free(void* memory);

    [LibraryImport(Library)]
    private static partial byte* SDL_GetClipboardText();

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_SetClipboardText(string text);

    [LibraryImport(Library)]
    private static partial void SDL_StartTextInput();

    [LibraryImport(Library)]
    private static partial void SDL_StopTextInput();

    [LibraryImport(Library)]
    private static partial byte SDL_EventState(uint kind, int state);

    [LibraryImport(Library)]
    private static partial int SDL_GetModState();

    [LibraryImport(Library)]
    private static partial void SDL_SetModState(int modifiers);

    [LibraryImport(Library)]
    private static partial nint SDL_CreateRGBSurfaceWithFormatFrom(
        void* pixels,
        int width,
        int height,
        int depth,
        int pitch,
        uint format
    );

    [LibraryImport(Library)]
    private static partial void SDL_SetWindowIcon(nint window, nint surface);

    [LibraryImport(Library)]
    private static partial void SDL_FreeSurface(nint surface);

    [LibraryImport(Library)]
    private static partial byte* SDL_GetCurrentVideoDriver();

    [LibraryImport(Library)]
    private static partial int SDL_GetDisplayDPI(int display, float* diagonal, float* across, float* down);

    [LibraryImport(Library)]
    private static partial int SDL_GetNumVideoDisplays();

    [LibraryImport(Library)]
    private static partial int SDL_GetDisplayUsableBounds(int display, Rectangle* bounds);

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_ShowSimpleMessageBox(uint kind, string title, string message, nint window);

    [LibraryImport("user32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBoxW(nint window, string message, string title, uint kind);

    [LibraryImport(Library)]
    private static partial byte** SDL_GetPreferredLocales();

    [LibraryImport(Library, StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SDL_SetHint(string name, string value);

    [LibraryImport(Library)]
    private static partial void SDL_EnableScreenSaver();

    [LibraryImport(Library)]
    private static partial uint SDL_GetWindowFlags(nint window);

    [LibraryImport(Library)]
    private static partial void SDL_MaximizeWindow(nint window);

    [LibraryImport(Library)]
    private static partial void SDL_HideWindow(nint window);

    [LibraryImport(Library)]
    private static partial int SDL_GetWindowBordersSize(nint window, int* top, int* left, int* bottom, int* right);

    /// <summary>The framework keeps the screen on for as long as the program runs, even minimised.</summary>
    public static void LetScreenSleep() => SDL_EnableScreenSaver();

    /// <summary>Else some Linux desktops switch the effects of all windows off while the game is open. Has to come before the window that is shown.</summary>
    public static void KeepDesktopEffects() => SDL_SetHint("SDL_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR", "0");

    public static bool IsMaximised(nint window) => (SDL_GetWindowFlags(window) & 0x80) != 0;

    public static void Maximise(nint window) => SDL_MaximizeWindow(window);

    public static void Hide(nint window) => SDL_HideWindow(window);

    /// <summary>How far a window lies within its frame, where a new window's place is that of the frame.</summary>
    public static Point WithinFrame(nint window)
    {
        int top,
            left;
        return OperatingSystem.IsLinux() && SDL_GetWindowBordersSize(window, &top, &left, null, null) == 0
            ? new(left, top)
            : Point.Zero;
    }

    public static string VideoDriver => Text(SDL_GetCurrentVideoDriver());

    /// <summary>The monitors without their bars, in one space; the main one first.</summary>
    public static Rectangle[] Screens
    {
        get
        {
            var screens = new List<Rectangle>();
            for (var display = 0; display < SDL_GetNumVideoDisplays(); display++)
            {
                Rectangle bounds;
                if (SDL_GetDisplayUsableBounds(display, &bounds) == 0)
                    screens.Add(bounds);
            }
            return [.. screens];
        }
    }

    /// <summary>How much larger than usual the player has Windows show everything; the other systems see to that themselves.</summary>
    public static float Enlargement
    {
        get
        {
            const float Usual = 96;
            float dots;
            return OperatingSystem.IsWindows() && SDL_GetDisplayDPI(0, &dots, null, null) == 0
                ? Math.Max(1, dots / Usual)
                : 1;
        }
    }

    /// <summary>The language that the player's system speaks, as in "ko"; none when it doesn't tell.</summary>
    public static string SystemLanguage
    {
        get
        {
            var locales = SDL_GetPreferredLocales();
            try
            {
                return locales is null || *locales is null ? "" : Text(*locales);
            }
            finally
            {
                SDL_free(locales);
            }
        }
    }

    /// <summary>Windows shows it by itself: there players may have started the program without this library.</summary>
    public static void ShowMessage(string title, string message)
    {
        const uint Error = 0x10; // the same number for both
        if (OperatingSystem.IsWindows())
            MessageBoxW(0, message, title, Error);
        else
            SDL_ShowSimpleMessageBox(Error, title, message, 0);
    }

    public static void Listen() => SDL_AddEventWatch(&OnEvent, null);

    public static string Clipboard
    {
        get
        {
            var text = SDL_GetClipboardText();
            try
            {
                return Marshal.PtrToStringUTF8((nint)text) ?? "";
            }
            finally
            {
                SDL_free(text);
            }
        }
        set => SDL_SetClipboardText(value);
    }

    /// <summary>
    /// Has keys make text, or no longer. The system's input method works only meanwhile, since it keeps keys to itself that the
    /// game wants, and each time it begins with nothing in the making.
    /// </summary>
    public static void TakeText(bool isOn)
    {
        SDL_StopTextInput();
        if (isOn)
            SDL_StartTextInput();
        if (!OperatingSystem.IsLinux())
            return;
        SDL_EventState(SystemEvent, isOn ? 1 : 0);
        _unusedKeys = isOn ? new() : null;
    }

    /// <summary>Tells the library which of the keys are held that change the meaning of others.</summary>
    public static void SetHeld(bool control, bool alt)
    {
        const int Control = 0xC0,
            LeftControl = 0x40,
            LeftAlt = 0x100;
        var others = SDL_GetModState() & ~(Control | LeftAlt);
        SDL_SetModState(others | (control ? LeftControl : 0) | (alt ? LeftAlt : 0));
    }

    /// <summary>Takes square pictures, RGBA with straight alpha.</summary>
    public static void SetIcon(nint window, byte[] pixels, int size)
    {
        const uint Rgba32 = 0x16762004;
        fixed (byte* start = pixels)
        {
            var surface = SDL_CreateRGBSurfaceWithFormatFrom(start, size, size, 32, size * 4, Rgba32);
            SDL_SetWindowIcon(window, surface);
            SDL_FreeSurface(surface);
        }
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnEvent(void* data, byte* e)
    {
        try
        {
            Read(e);
        }
        catch (Exception error)
        {
            Log.Exception(error, "An input event failed");
        }
        return 0;
    }

    // Numbers and places of fields as the library's headers lay them out.
    static void Read(byte* e)
    {
        if (*(uint*)e == 0x200 && e[12] is not (4 or 10 or 11)) // the window was moved, the mouse came, it left
            Uncovered?.Invoke();
        switch (*(uint*)e)
        {
            case 0x102: // the system is short of memory
                LowMemory?.Invoke();
                break;
            // Window shown, minimised, restored. Out of a Mac's Dock it comes back as shown only.
            case 0x200 when e[12] is 1 or 7 or 9:
                Away?.Invoke(e[12] == 7);
                break;
            case 0x200 when e[12] is 12 or 13: // focus gained, lost
                Focus?.Invoke(e[12] == 12);
                break;
            case 0x300: // key down
                var modifiers = *(ushort*)(e + 24);
                var press = new KeyPress(
                    KeyOf(LatinOf(*(int*)(e + 20), *(int*)(e + 16))),
                    e[13] != 0,
                    (modifiers & _control) != 0,
                    (modifiers & 3) != 0,
                    (modifiers & 0x300) != 0
                );
                if (press.Key == Key.None)
                    break;
                _unusedKeys?.Forget();
                Press(press);
                break;
            case SystemEvent:
                _unusedKeys?.Ask(*(byte**)(e + 8));
                break;
            case 0x302:
                var composing = Text(e + 12);
                Input.Compose(composing);
                if (_unusedKeys?.Answer(composing) is { } unused)
                    Press(unused);
                break;
            case 0x303:
                var text = Text(e + 12);
                Input.Type(text);
                _unusedKeys?.Write(text);
                break;
            case 0x400:
                Input.Move(Place(e));
                break;
            case 0x401 when e[16] == 1:
                Input.Down(Place(e));
                break;
            case 0x402 when e[16] == 1:
                Input.Up(Place(e));
                break;
            case 0x403:
                Input.Wheel(_scrolling.NotchesOf(new(*(float*)(e + 28), *(float*)(e + 32)), *(uint*)(e + 4)));
                break;
        }
    }

    static void Press(KeyPress press)
    {
        if (TakeKey?.Invoke(press) != true)
            Input.Press(press);
    }

    static Vector2 Place(byte* e) => Window.ToFrame(new(*(int*)(e + 20), *(int*)(e + 24)));

    static string Text(byte* start) =>
        Encoding.UTF8.GetString(MemoryMarshal.CreateReadOnlySpanFromNullTerminated(start));

    /// <summary>Where a keyboard writes another script, as a Mac's does for Hangul, its letter keys count as the Latin ones in their places.</summary>
    static int LatinOf(int code, int place)
    {
        var isOtherScript = code is > 127 and < 0x40000000;
        return isOtherScript && place is >= 4 and < 30 ? 'a' + place - 4 : code;
    }

    static Key KeyOf(int code) =>
        code switch
        {
            27 => Key.Escape,
            13 or 0x40000058 => Key.Enter,
            9 => Key.Tab,
            8 => Key.Backspace,
            127 => Key.Delete,
            32 => Key.Space,
            0x4000004F => Key.Right,
            0x40000050 => Key.Left,
            0x40000051 => Key.Down,
            0x40000052 => Key.Up,
            0x4000004A => Key.Home,
            0x4000004D => Key.End,
            0x4000004B => Key.PageUp,
            0x4000004E => Key.PageDown,
            >= 0x4000003A and <= 0x4000003E => Key.F1 + (code - 0x4000003A),
            0x40000044 => Key.F11,
            0x40000045 => Key.F12,
            '1' => Key.D1,
            '2' => Key.D2,
            'a' => Key.A,
            'c' => Key.C,
            'v' => Key.V,
            'x' => Key.X,
            'z' => Key.Z,
            _ => Key.None,
        };
}
