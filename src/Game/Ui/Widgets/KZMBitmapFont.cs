namespace Zemvora2;

/// <summary>Writes a short text with a picture for each character, named after the prefix and the character.</summary>
public sealed class KZMBitmapFont : Drawable
{
    readonly List<Sprite> _pictures = [];
    string _prefix = "", _text = "";
    float _width;

    public string prefix { get => _prefix; set { if (_prefix != value) { _prefix = value; Lay(); } } }
    public string text { get => _text; set { if (_text != value) { _text = value; Lay(); } } }
    /// <summary>Between two characters; less than 0 lets them overlap.</summary>
    public float letterSpacing { get; set; } = 1;
    /// <summary>Where the object lies in the row, 0 at its left end, 1 at its right.</summary>
    public float alignment { get; set; } = 0.5f;

    void Lay()
    {
        _pictures.Clear();
        _width = 0;
        foreach (var character in _text)
        {
            _pictures.Add(Assets.Sprite($"{_prefix}{character}"));
            _width += _pictures[^1].Size.X;
        }
    }

    protected override void Draw(Painter painter)
    {
        var x = -(_width + letterSpacing * (_pictures.Count - 1)) * alignment;
        foreach (var picture in _pictures)
        {
            painter.Picture(picture, new(x, -picture.Size.Y / 2), new(x + picture.Size.X, picture.Size.Y / 2), Color);
            x += picture.Size.X + letterSpacing;
        }
    }
}
