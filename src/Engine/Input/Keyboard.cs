namespace Engine;

public enum Key
{
    None,
    Escape,
    Enter,
    Tab,
    Backspace,
    Delete,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Space,
    F1,
    F2,
    F3,
    F4,
    F5,
    F11,
    F12,
    A,
    C,
    V,
    X,
    Z,
    D1,
    D2,
}

/// <summary>
/// A key that went down, or was held long enough to repeat; or finished letters, which mostly come without their key, since an
/// input method may have put them together.
/// </summary>
public readonly record struct KeyPress(
    Key Key,
    bool IsRepeat = false,
    bool Control = false,
    bool Shift = false,
    bool Alt = false,
    string Text = ""
);

/// <summary>The keys and the text of the current frame, in the order in which they came. Escape is the back key.</summary>
public static class Keyboard
{
    internal static readonly List<KeyPress> PressedKeys = [];

    public static IReadOnlyList<KeyPress> Pressed => PressedKeys;

    /// <summary>Letters that are still being put together, as in Hangul; they show at the caret.</summary>
    public static string Composing { get; internal set; } = "";

    public static bool WentDown(Key key)
    {
        foreach (var press in PressedKeys)
            if (press.Key == key && !press.IsRepeat)
                return true;
        return false;
    }
}
