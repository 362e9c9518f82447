using ServerStatics;

namespace Zemvora2;

/// <summary>
/// A short text of pictures, one for each letter: the picture's name is the prefix and the letter, as in "damage_7".
/// It stands at its object's place, or in its rectangle's middle.
/// </summary>
[Control("Digits", Key = "prefix")]
public sealed class KZMBitmapFont : Drawable
{
    public enum EBitmapFontType
    {
        /// <summary>On the board; only this kind fades.</summary>
        SPRITE,
        IMAGE,
    }

    readonly List<(Sprite Sprite, float X)> _letters = [];

    /// <summary>None: every picture of the opened archives serves.</summary>
    Dictionary<string, Sprite>? _glyphs;

    public EBitmapFontType fontType { get; set; }

    /// <summary>Every layout gives it to the letters again, also after a fade.</summary>
    [Word("tint")]
    public Color tintColor
    {
        get;
        set => LayOutWith(out field, value);
    } = Color.White;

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
        set => LayOutWith(out field, value);
    } = 10;

    /// <summary>Before every letter.</summary>
    [Word("spacing")]
    public float letterSpacing
    {
        get;
        set => LayOutWith(out field, value);
    } = 1;

    [Word("align")]
    public Align alignment
    {
        get;
        set => LayOutWith(out field, value);
    } = Align.Right;

    public float GetTextWidth { get; private set; }
    public float TextHeight => _letters.Count == 0 ? 0 : _letters.Max(static letter => letter.Sprite.Size.Y);

    /// <summary>The ends of the text, in the world.</summary>
    public float leftPosX => Edge(0, -1);
    public float rightPosX => Edge(_letters.Count - 1, 1);

    /// <summary>Takes its glyphs from a folder, which in an archive is what the names of its pictures begin with.</summary>
    public void SetTextResources(string folder) =>
        SetGlyphs(
            Assets.PictureNames.Where(name => name.StartsWith(folder, StringComparison.Ordinal)).Select(Assets.Sprite)
        );

    /// <summary>Takes these glyphs from the archive of the stages; those that it lacks are left out.</summary>
    public void SetTextResources(string folder, IEnumerable<string> fileNames)
    {
        var archive = Statics.Instance.cdn_url.GetCdnDataPath("ingame");
        SetGlyphs(
            archive is null
                ? []
                : fileNames
                    .Select(name => AssetBundleManager.Instance.LoadResource<Sprite>(archive, folder, name, "png"))
                    .OfType<Sprite>()
        );
    }

    void SetGlyphs(IEnumerable<Sprite> sprites)
    {
        _glyphs = [];
        foreach (var sprite in sprites)
            if (!_glyphs.TryAdd(sprite.Name, sprite))
                Log.Info($"{sprite.Name} - same key error.");
        LayOut();
    }

    void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        LayOutWith(out field, value);
    }

    void LayOutWith<T>(out T field, T value)
    {
        field = value;
        LayOut();
    }

    void LayOut()
    {
        _letters.Clear();
        if (text.Length == 0)
            return;
        Color = tintColor;
        GetTextWidth = 0;
        foreach (var letter in text)
        {
            var sprite = _glyphs is null
                ? Assets.FindSprite(prefix + letter)
                : _glyphs.GetValueOrDefault(prefix + letter);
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

    public void Fade(float alpha, float seconds, Action? callback = null)
    {
        if (fontType == EBitmapFontType.IMAGE || _letters.Count == 0)
            callback?.Invoke();
        else
            this.FadeTo(alpha, seconds).OnDone(() => callback?.Invoke());
    }

    /// <summary>Shows it whole again after a fade.</summary>
    public void ResetRenderer() => Color = Color.White;
}
