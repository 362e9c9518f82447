using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using Rectangle = Microsoft.Xna.Framework.Rectangle;

namespace Engine;

/// <summary>
/// The window library's own event stream. The state that it offers at each frame loses a click that is over before the frame
/// comes; the stream has them all, in order.
/// </summary>
static unsafe partial class Sdl
{
    const string Library = "SDL2";

    /// <summary>The keys that copy and paste with C and V: Control, and Command on a Mac.</summary>
    static readonly int _control = OperatingSystem.IsMacOS() ? 0xCC0 : 0xC0;

    /// <summary>From window pixels to the design frame; changes with the window's size.</summary>
    public static Letterbox Window { get; set; } = new(Camera.Frame);

    /// <summary>The window was minimised (true) or is back (false).</summary>
    public static Action<bool>? Away { get; set; }

    /// <summary>The window has become the one that takes the keys (true), or another has (false).</summary>
    public static Action<bool>? Focus { get; set; }

    /// <summary>What the window showed may be lost: it was covered, hidden, moved or resized.</summary>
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

    [LibraryImport(Library)]
    private static partial byte** SDL_GetPreferredLocales();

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

    public static void ShowMessage(string title, string message)
    {
        const uint Error = 0x10;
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
        if (*(uint*)e == 0x200)
            Uncovered?.Invoke();
        switch (*(uint*)e)
        {
            case 0x102: // the system is short of memory
                LowMemory?.Invoke();
                break;
            case 0x200 when e[12] is 7 or 9: // window minimised, restored
                Away?.Invoke(e[12] == 7);
                break;
            case 0x200 when e[12] is 12 or 13: // focus gained, lost
                Focus?.Invoke(e[12] == 12);
                break;
            case 0x300: // key down
                var modifiers = *(ushort*)(e + 24);
                var press = new KeyPress(
                    KeyOf(*(int*)(e + 20)),
                    e[13] != 0,
                    (modifiers & _control) != 0,
                    (modifiers & 3) != 0,
                    (modifiers & 0x300) != 0
                );
                if (press.Key != Key.None && TakeKey?.Invoke(press) != true)
                    Input.Press(press);
                break;
            case 0x302:
                Input.Compose(Text(e + 12));
                break;
            case 0x303:
                Input.Type(Text(e + 12));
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
                Input.Wheel(new Vector2(*(float*)(e + 28), *(float*)(e + 32)) * (*(int*)(e + 24) == 1 ? -1 : 1));
                break;
        }
    }

    static Vector2 Place(byte* e) => Window.ToFrame(new(*(int*)(e + 20), *(int*)(e + 24)));

    static string Text(byte* start) =>
        Encoding.UTF8.GetString(MemoryMarshal.CreateReadOnlySpanFromNullTerminated(start));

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
