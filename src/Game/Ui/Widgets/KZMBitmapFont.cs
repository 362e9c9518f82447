namespace Zemvora2;

/// <summary>
/// A short text of pictures, one for each letter: the picture's name is the prefix and the letter, as in "damage_7".
/// It stands at its object's place, or in its rectangle's middle.
/// </summary>
[Control("Digits", Key = "prefix")]
[Word("tint", nameof(Color))]
public sealed class KZMBitmapFont : Drawable
{
    readonly List<(Sprite Sprite, float X)> _letters = [];

    [Word("prefix")]
    public string prefix
    {
        get;
        set => Set(ref field, value);
    } = "";

    [Word("digits")]
    public string text
    {
        get;
        set => Set(ref field, value);
    } = "";

    /// <summary>Room for a letter without a picture.</summary>
    [Word("space")]
    public float spaceBarSpace
    {
        get;
        set => Set(ref field, value);
    } = 10;

    /// <summary>Before every letter.</summary>
    [Word("spacing")]
    public float letterSpacing
    {
        get;
        set => Set(ref field, value);
    } = 1;

    [Word("align")]
    public Align alignment
    {
        get;
        set => Set(ref field, value);
    } = Align.Right;

    public float GetTextWidth { get; private set; }

    /// <summary>The ends of the text, in the world.</summary>
    public float leftPosX => Edge(0, -1);
    public float rightPosX => Edge(_letters.Count - 1, 1);

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        LayOut();
    }

    void LayOut()
    {
        _letters.Clear();
        if (text.Length == 0)
            return;
        GetTextWidth = 0;
        foreach (var letter in text)
        {
            var sprite = Assets.FindSprite(prefix + letter);
            var width = sprite?.Size.X ?? spaceBarSpace;
            if (sprite is not null)
                _letters.Add((sprite, GetTextWidth + letterSpacing + width / 2));
            GetTextWidth += letterSpacing + width;
        }
        var shift = alignment switch
        {
            Align.Left => 0,
            Align.Center => GetTextWidth / 2,
            _ => GetTextWidth,
        };
        for (var i = 0; i < _letters.Count; i++)
            _letters[i] = (_letters[i].Sprite, _letters[i].X - shift);
    }

    float Edge(int letter, float side) =>
        (uint)letter >= _letters.Count
            ? 0
            : Object.ToWorld(new(_letters[letter].X + side * _letters[letter].Sprite.Size.X / 2, 0)).X;

    protected override void Draw(Painter painter)
    {
        foreach (var (sprite, x) in _letters)
        {
            var half = sprite.Size / 2;
            painter.Picture(sprite, new(x - half.X, -half.Y), new(x + half.X, half.Y), Color);
        }
    }

    public void Fade(float alpha, float seconds, Action? callback = null) =>
        this.FadeTo(alpha, seconds).OnDone(() => callback?.Invoke());

    /// <summary>Shows it whole again after a fade.</summary>
    public void ResetRenderer() => Color = Color.White;
}
