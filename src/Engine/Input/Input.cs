using System.Collections.Concurrent;
using System.Numerics;

namespace Engine;

/// <summary>
/// The queue between whoever makes input, the window or a test, and the frames that see it.
/// Places are in the units of the design frame, origin lower left.
/// </summary>
public static class Input
{
    enum Kind
    {
        Move,
        Down,
        Up,
        Wheel,
        Key,
        Composing,
    }

    readonly record struct Event(Kind Kind, Vector2 Place = default, KeyPress Key = default, string Text = "");

    static readonly ConcurrentQueue<Event> _queue = new();

    /// <summary>Letters that were taken while they still were in the making. Some input methods then write them once more.</summary>
    static string? _taken;

    /// <summary>The letters that were last in the making, and how many keys of the frame came before them.</summary>
    static string _made = "";
    static int _madeAt;

    public static void Move(Vector2 place) => _queue.Enqueue(new(Kind.Move, place));

    public static void Down(Vector2 place) => _queue.Enqueue(new(Kind.Down, place));

    public static void Up(Vector2 place) => _queue.Enqueue(new(Kind.Up, place));

    public static void Click(Vector2 place)
    {
        Down(place);
        Up(place);
    }

    public static void Wheel(Vector2 notches) => _queue.Enqueue(new(Kind.Wheel, notches));

    public static void Press(Key key) => Press(new KeyPress(key));

    public static void Press(KeyPress key) => _queue.Enqueue(new(Kind.Key, Key: key));

    public static void Type(string text) => Press(new KeyPress(Key.None, Text: text));

    public static void Compose(string text) => _queue.Enqueue(new(Kind.Composing, Text: text));

    /// <summary>Has keys make text for a field, or no longer. Letters that were in the making belong to the field before.</summary>
    internal static void TakeText(bool isOn)
    {
        if (!App.IsHeadless)
            Sdl.TakeText(isOn);
        TakeComposing();
    }

    /// <summary>Forgets what waits and what is in the making; a button that is held counts as let go.</summary>
    public static void Clear()
    {
        _queue.Clear();
        (_taken, Keyboard.Composing) = (null, "");
        if (Pointer.IsDown)
            Up(Pointer.Position);
    }

    /// <summary>
    /// Brings the next events into the frame. What follows a press or a release of the pointer waits for the next one, and so does
    /// what follows Tab, since it is for another field.
    /// </summary>
    internal static void Advance()
    {
        (Pointer.WentDown, Pointer.WentUp, Pointer.Wheel) = (false, false, Vector2.Zero);
        if (!Pointer.IsDown)
            Pointer.IsTaken = false;
        Keyboard.PressedKeys.Clear();
        (_made, _madeAt) = (Keyboard.Composing, 0);
        while (!IsFrameOver() && _queue.TryDequeue(out var next))
            Take(next);

        static bool IsFrameOver() => Pointer.WentDown || Pointer.WentUp || Keyboard.WentDown(Key.Tab);
    }

    static void Take(in Event next)
    {
        switch (next.Kind)
        {
            case Kind.Move:
                Pointer.Position = next.Place;
                break;
            case Kind.Down when !Pointer.IsDown:
                (Pointer.Position, Pointer.WentDown, Pointer.IsDown, Pointer.IsTaken) = (next.Place, true, true, false);
                break;
            case Kind.Up when Pointer.IsDown:
                (Pointer.Position, Pointer.WentUp, Pointer.IsDown) = (next.Place, true, false);
                break;
            case Kind.Wheel:
                Pointer.Wheel += next.Place;
                break;
            case Kind.Key:
                Take(next.Key);
                break;
            case Kind.Composing:
                Keyboard.Composing = next.Text;
                if (next.Text.Length == 0)
                    break;
                _taken = null;
                if (next.Text != _made)
                    (_made, _madeAt) = (next.Text, Keyboard.PressedKeys.Count);
                break;
        }
    }

    static void Take(KeyPress press)
    {
        // It takes back a part of the letters in the making. Only a Mac tells of it all the same.
        if (press.Key == Key.Backspace && Keyboard.Composing.Length > 0)
            return;
        if (press.Text == _taken)
        {
            _taken = null;
            return;
        }

        if (press.Text.Length > 0)
            Keyboard.Composing = "";
        if (Finishes(press.Text))
        {
            // Linux and a Mac can tell of a space or an arrow key first, and then of the letters that it ended.
            Keyboard.PressedKeys.Insert(_madeAt, press);
            _made = "";
        }
        else
            Keyboard.PressedKeys.Add(press);
    }

    /// <summary>
    /// Whether these letters were in the making before. A word can still change when it ends, as "gôgle" into "google"; a key alone
    /// writes only one letter.
    /// </summary>
    static bool Finishes(string letters) => _made.Length > 0 && (letters == _made || letters.Length > 1);

    static void TakeComposing()
    {
        if (Keyboard.Composing.Length > 0)
            (_taken, Keyboard.Composing) = (Keyboard.Composing, "");
    }
}
