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
        Text,
        Composing,
    }

    readonly record struct Event(Kind Kind, Vector2 Place = default, KeyPress Key = default, string Text = "");

    static readonly ConcurrentQueue<Event> _queue = new();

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

    public static void Type(string text) => _queue.Enqueue(new(Kind.Text, Text: text));

    public static void Compose(string text) => _queue.Enqueue(new(Kind.Composing, Text: text));

    /// <summary>Forgets what waits; a button that is held counts as let go.</summary>
    public static void Clear()
    {
        _queue.Clear();
        if (Pointer.IsDown)
            Up(Pointer.Position);
    }

    /// <summary>Brings the next events into the frame. What follows a press or a release of the pointer waits for the next one.</summary>
    internal static void Advance()
    {
        (Pointer.WentDown, Pointer.WentUp, Pointer.Wheel) = (false, false, Vector2.Zero);
        if (!Pointer.IsDown)
            Pointer.IsTaken = false;
        Keyboard.PressedKeys.Clear();
        Keyboard.Text = "";
        while (!Pointer.WentDown && !Pointer.WentUp && _queue.TryDequeue(out var next))
            Take(next);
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
                Keyboard.PressedKeys.Add(next.Key);
                break;
            case Kind.Text:
                Keyboard.Text += next.Text;
                Keyboard.Composing = "";
                break;
            case Kind.Composing:
                Keyboard.Composing = next.Text;
                break;
        }
    }
}
