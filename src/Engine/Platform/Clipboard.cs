namespace Engine;

/// <summary>The machine's clipboard; without a window one of its own.</summary>
public static class Clipboard
{
    static string _text = "";

    public static string Text
    {
        get => App.IsHeadless ? _text : Sdl.Clipboard;
        set
        {
            if (App.IsHeadless)
                _text = value;
            else
                Sdl.Clipboard = value;
        }
    }
}
