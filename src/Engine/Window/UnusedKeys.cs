using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Finds the keys that a Korean input method has no use for, such as a space or Enter, while a field is open on Linux. Under IBus
/// it takes every key, and gives those back in a way that the window library ignores. But X11's own event of each key comes
/// first, and then the input method says what is in the making: when nothing is, and nothing was, it had no use for the key.
/// </summary>
public sealed unsafe partial class UnusedKeys
{
    /// <summary>Keys that the input method has got; the answers to several can come at once.</summary>
    readonly Queue<KeyPress> _asked = [];
    string _composing = "";
    bool _hasAnswered;
    int _held;

    /// <summary>The input method gets this key.</summary>
    public void Ask(KeyPress press)
    {
        if (_hasAnswered)
            Forget();
        if (!Hangul.IsOther(_composing))
            _asked.Enqueue(press);
    }

    /// <summary>The input method has left a key to the window library, as in all other languages.</summary>
    public void Forget()
    {
        _asked.Clear();
        _hasAnswered = false;
    }

    /// <summary>The input method has written finished letters.</summary>
    public void Write(string text)
    {
        if (Hangul.IsOther(text))
            Forget();
    }

    /// <summary>The input method says what is in the making now. Gives the key that it had no use for, if this tells of one.</summary>
    public KeyPress? Answer(string composing)
    {
        var wasComposing = _composing.Length > 0;
        (_composing, _hasAnswered) = (composing, true);
        if (Hangul.IsOther(composing))
            Forget();
        if (!_asked.TryPeek(out var first))
            return null;

        var isBackspace = first.Key == Key.Backspace;
        if (composing.Length > 0 || (wasComposing && isBackspace))
        {
            _asked.Dequeue(); // it was of use
            return null;
        }
        // A key that ends a syllable is answered once more, and a letter will be in the making.
        var isLetter = first.Text is [var letter] && char.IsAsciiLetter(letter);
        return wasComposing || isLetter ? null : _asked.Dequeue();
    }

    // --- X11's events ---------------------------------------------------------

    [LibraryImport("libX11.so.6")]
    private static partial int XLookupString(byte* key, byte* text, int size, nint* symbol, void* state);

    /// <summary>Takes the window library's copy of a system event, before the input method gets it.</summary>
    internal void Ask(byte* message)
    {
        const int X11 = 2,
            Down = 2,
            Up = 3;
        var key = message + 8;
        if (message[4] != X11 || key[0] is not (Down or Up))
            return;
        var place = *(int*)(key + 84);
        if (key[0] == Up)
        {
            _held = 0;
            Sdl.SetHeld(control: false, alt: false);
            return;
        }

        var modifiers = *(int*)(key + 80);
        var shift = (modifiers & 1) != 0;
        var control = (modifiers & 4) != 0;
        var alt = (modifiers & 8) != 0;
        var windows = (modifiers & 0x40) != 0;
        // The input method keeps the press of Control too, and the library, not knowing of it, would have it write a letter for V.
        Sdl.SetHeld(control, alt);

        byte letter;
        nint symbol;
        var writes = XLookupString(key, &letter, 1, &symbol, null) == 1 && letter >= ' ' && letter != 127;
        var press = new KeyPress(
            KeyOf((int)symbol),
            IsRepeat: _held == place,
            control,
            shift,
            alt,
            Text: writes && !control && !alt ? $"{(char)letter}" : ""
        );
        _held = place;
        // Shift and space switch between Hangul and Latin letters.
        var isSwitch = windows || (shift && press.Text == " ");
        if (!isSwitch && (press.Key != Key.None || press.Text.Length > 0))
            Ask(press);
    }

    /// <summary>By X11's numbers; the keys that a field or the window knows.</summary>
    static Key KeyOf(int symbol) =>
        symbol switch
        {
            0xFF1B => Key.Escape,
            0xFF0D or 0xFF8D => Key.Enter,
            0xFF09 or 0xFE20 => Key.Tab, // the second one with Shift
            0xFF08 => Key.Backspace,
            0xFFFF => Key.Delete,
            0xFF51 => Key.Left,
            0xFF53 => Key.Right,
            0xFF50 => Key.Home,
            0xFF57 => Key.End,
            0xFFC8 => Key.F11,
            'c' or 'C' => Key.C,
            'v' or 'V' => Key.V,
            _ => Key.None,
        };
}
