using System.Numerics;

namespace Engine;

/// <summary>A line, or several, that the player writes. Enter presses the first button that follows it in its view, Tab leads to the next field.</summary>
[Control("Input", Prefix = "INP INF", With = "Image Text")]
public class InputField : Touchable
{
    const float BlinkSeconds = 1;

    Label _label = null!;
    SceneObject? _caret;
    Color _color;
    string _text = "";

    /// <summary>Letters in the making, which stand at the caret.</summary>
    string _composing = "";
    int _at,
        _activatedAt;

    /// <summary>The one that the keys write into.</summary>
    public static InputField? Focused { get; private set; }

    /// <summary>All that the player sees there, also letters in the making.</summary>
    public string Text
    {
        get => _text.Insert(_at, Composing);
        set
        {
            if (_composing.Length > 0)
                Input.TakeText(true); // the input method would go on with them
            (_text, _composing) = (value.Start(MaxLength), "");
            _at = Math.Min(_at, _text.Length);
            if (IsCreated)
                Show();
        }
    }

    /// <summary>Stands there, faded, while nothing is written.</summary>
    [Word("placeholder")]
    public string Placeholder
    {
        get;
        set
        {
            field = Layout.Translate(value);
            if (IsCreated)
                Show();
        }
    } = "";

    [Word("maxLength")]
    public int MaxLength { get; set; } = 1000;

    /// <summary>Enter begins a new line instead of ending the work.</summary>
    [Word("multiline")]
    public bool IsMultiline { get; set; }

    /// <summary>Takes the digits 0 to 9 and nothing else.</summary>
    [Word("numeric")]
    public bool IsNumeric { get; set; }

    /// <summary>Without it Enter only ends the work.</summary>
    [Word("submits")]
    public bool Submits { get; set; } = true;

    [Word("interactable")]
    public bool IsInteractable { get; set; } = true;

    public bool IsFocused => Focused == this;
    public event Action? EditStarted;
    public event Action<string>? Changed,
        EditEnded;

    protected internal override void OnCreate()
    {
        _label = Get<Label>()!;
        _label.Elides = !_label.Wraps;
        _label.IsPlain = true;
        _label.Breaks = LineBreaks.Written;
        _color = _label.Color;
        if (_text.Length == 0)
            _text = _label.Text;
        Show();
    }

    protected internal override void OnDisable() => EndEdit();

    protected internal override void OnClick() => Activate();

    public void Activate()
    {
        if (!IsInteractable || IsFocused)
            return;
        Focused?.EndEdit();
        Focused = this;
        Input.TakeText(true);
        (_at, _activatedAt) = (_text.Length, Time.Frame);
        EditStarted?.Invoke();
        Show();
    }

    public void EndEdit()
    {
        if (!IsFocused)
            return;
        (_text, _composing) = (Text, "");
        Focused = null;
        Input.TakeText(false);
        Show();
        EditEnded?.Invoke(_text);
    }

    // Late, so that whoever else listens for keys sees in time that they are for this field.
    protected internal override void OnLateFrame()
    {
        // The key that led from another field to this one was that field's.
        if (!IsFocused || _activatedAt == Time.Frame)
            return;
        var before = Text;
        _composing = Keyboard.Composing;
        foreach (var press in Keyboard.Pressed)
        {
            if (!IsFocused)
                break;
            Write(press.Text);
            Take(press);
        }
        if (Text != before)
            Changed?.Invoke(Text);
        // What was typed in the same frame came before the press.
        if (Pointer.WentDown && !IsUnderPointer())
            EndEdit();
        Show();
    }

    /// <summary>While its button is grey the player goes on writing.</summary>
    void Submit()
    {
        var view = GetInParents<IKzmClickEventable>() as Behaviour;
        var button = view
            ?.Object.Tree()
            .SkipWhile(item => item != Object)
            .Select(static item => item.Get<Button>())
            .FirstOrDefault(static button => button is { IsActiveAndEnabled: true });
        if (button is { IsInteractable: false })
            return;
        EndEdit();
        button?.Click();
    }

    /// <summary>To the field before or behind this one in its view, and round again at the ends.</summary>
    void GoOn(int way)
    {
        var view = GetInParents<IKzmClickEventable>() as Behaviour;
        var fields = view
            ?.Object.AllInChildren<InputField>()
            .Where(static field => field is { IsActiveAndEnabled: true, IsInteractable: true })
            .ToList();
        EndEdit();
        if (fields is { Count: > 1 })
            fields[(fields.IndexOf(this) + way + fields.Count) % fields.Count].Activate();
    }

    bool IsUnderPointer() => HitTest.At(Pointer.Position) is [var hit, ..] && hit.Object == Object;

    void Take(KeyPress press)
    {
        switch (press.Key)
        {
            case Key.Backspace when _at > 0:
                Cut(_at - Step(-1), _at);
                break;
            case Key.Delete when _at < _text.Length:
                Cut(_at, _at + Step(1));
                break;
            case Key.Left:
                _at -= Step(-1);
                break;
            case Key.Right:
                _at += Step(1);
                break;
            case Key.Home:
                _at = 0;
                break;
            case Key.End:
                _at = _text.Length;
                break;
            case Key.V when press.Control:
                Write(IsMultiline ? Clipboard.Text : Clipboard.Text.ReplaceLineEndings(" "));
                break;
            case Key.C when press.Control:
                Clipboard.Text = Text;
                break;
            case Key.Enter when IsMultiline && !press.Control:
                Write("\n");
                break;
            case Key.Enter when Submits:
                Submit();
                break;
            case Key.Tab:
                GoOn(press.Shift ? -1 : 1);
                break;
            case Key.Enter or Key.Escape:
                EndEdit();
                break;
        }
    }

    /// <summary>Length of the letter before or behind the caret; some take two places.</summary>
    int Step(int way)
    {
        var next = way < 0 ? _at - 1 : _at;
        if (next < 0 || next >= _text.Length)
            return 0;
        return char.IsSurrogate(_text[next]) ? 2 : 1;
    }

    /// <summary>The letters in the making, as far as they will stay.</summary>
    string Composing => Fitting(_composing);

    /// <summary>What the field takes of a text, and has room for.</summary>
    string Fitting(string text)
    {
        if (IsNumeric)
            text = string.Concat(text.Where(char.IsAsciiDigit));
        return text.Start(MaxLength - _text.Length);
    }

    void Write(string text)
    {
        text = Fitting(text);
        _text = _text.Insert(_at, text);
        _at += text.Length;
    }

    void Cut(int from, int to)
    {
        _text = _text.Remove(from, to - from);
        _at = from;
    }

    void Show()
    {
        var isEmpty = Text.Length == 0;
        var beforeCaret = _text[.._at] + Composing;
        if (IsFocused && !_label.Wraps)
            beforeCaret = VisibleEndOf(beforeCaret);
        _label.Text = isEmpty && !IsFocused ? Placeholder : beforeCaret + _text[_at..];
        _label.Color = isEmpty ? _color.WithAlpha(_color.A * 0.5f) : _color;
        if (IsFocused)
            ShowCaret(beforeCaret);
        else
            _caret?.SetActive(false);
    }

    /// <summary>A long line moves out to the left, so that the caret and the dots behind it stay in the field.</summary>
    string VisibleEndOf(string line)
    {
        while (line.Length > 1 && _label.RoomAfter(line) < _label.FontSize)
            line = line[(char.IsSurrogatePair(line, 0) ? 2 : 1)..];
        return line;
    }

    void ShowCaret(string before)
    {
        if (_caret is null)
        {
            _caret = new SceneObject("Caret", Object);
            _caret.Add(new Image { Color = _color });
            _caret.AddRect().Size = new(3, _label.FontSize * 1.1f);
        }
        _caret.SetActive(Time.Unscaled % BlinkSeconds < BlinkSeconds / 2);
        _caret.Position2 = _label.PlaceAfter(before);
        // Right beside the last letter it would read as a part of a Korean vowel.
        if (_at == _text.Length)
            _caret.Position2 += new Vector2(2, 0);
    }
}
