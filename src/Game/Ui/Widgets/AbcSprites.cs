namespace Zemvora2;

/// <summary>Shows one picture of a set, picked by number or label, or plays them one after another.</summary>
[Control("Frames", Prefix = "ABC", Key = "set", With = "Image")]
public sealed class AbcSprites : Behaviour
{
    Image? _image;
    int _wantedFrame = -1;
    string? _wantedLabel;
    Step? _playback;

    /// <summary>It has been switched on once; until then it only notes what is asked for.</summary>
    bool _ready;

    /// <summary>Pictures a second.</summary>
    [Word("frameRate")]
    public int frameRate { get; set; } = 10;

    [Word("frames")]
    public Sprite[] abcSprites { get; set; } = [];

    /// <summary>Leaves the size alone; else each picture brings its own.</summary>
    [Word("maintainSize")]
    public bool maintainSize { get; set; }

    [Word("set")]
    public string Set
    {
        set => abcSprites = Assets.Find<SpriteSet>(value)?.Sprites.ToArray() ?? [];
    }

    /// <summary>Takes all pictures whose names begin so as its set.</summary>
    [Word("framesNamed")]
    public string FramesNamed
    {
        set =>
            abcSprites = [
                .. Assets
                    .PictureNames.Where(name => name.StartsWith(value, StringComparison.Ordinal))
                    .Order()
                    .Select(Assets.Sprite),
            ];
    }

    [Word("frame")]
    public int FirstFrame
    {
        set => GotoAndStop(value);
    }

    public Image CurrentImage => _image ??= Object.GetOrAdd<Image>();

    public Rect rectTransform => Object.AddRect();

    /// <summary>The number last shown.</summary>
    public int currentLabel { get; private set; }

    /// <summary>A number outside the set changes nothing.</summary>
    public void GotoAndStop(int inLabel)
    {
        _wantedFrame = inLabel;
        if (!_ready || (uint)inLabel >= abcSprites.Length)
            return;
        currentLabel = inLabel;
        Show(abcSprites[inLabel]);
    }

    /// <summary>Shows the first picture with that name or label.</summary>
    public void GotoAndStop(string inLabel)
    {
        _wantedLabel = inLabel;
        if (_ready && Array.Find(abcSprites, sprite => Carries(sprite, inLabel)) is { } found)
            Show(found);
    }

    /// <summary>Plays the whole set; at its end it starts again, stays, or hides the object.</summary>
    public void GotoAndPlay(bool isLoop, bool isHide) => StartPlayback(Co_Play(isLoop, isHide));

    /// <summary>Goes through the whole set once and shows only the pictures of that label.</summary>
    public void GotoAndPlay(string inLabel) => StartPlayback(Co_ShowInTurn(inLabel));

    public void SetNativeSize() => CurrentImage.SetNativeSize();

    void StartPlayback(IEnumerator playback)
    {
        if (abcSprites.Length == 0)
        {
            KzmDebug.LogError("abc sprite is null!");
            return;
        }
        if (!IsActiveAndEnabled)
            return;
        _playback?.Stop();
        _playback = Run(playback);
    }

    IEnumerator Co_Play(bool isLoop, bool isHide)
    {
        do
        {
            for (var pass = Co_ShowInTurn(label: null); pass.MoveNext(); )
                yield return null;
        } while (isLoop);
        if (isHide)
            Object.SetActive(false);
    }

    IEnumerator Co_ShowInTurn(string? label)
    {
        var frames = Math.Ceiling((double)Time.FramesPerSecond / Math.Max(1, frameRate));
        foreach (var sprite in abcSprites)
        {
            if (label is null || LabelOf(sprite) == label)
                Show(sprite);
            for (var i = 0; i < frames; i++)
                yield return null;
        }
    }

    // What was asked for while the object was off holds when it comes on.
    protected override void OnEnable()
    {
        _ready = true;
        if (_wantedFrame >= 0)
            GotoAndStop(_wantedFrame);
        else if (_wantedLabel is not null)
            GotoAndStop(_wantedLabel);
        (_wantedFrame, _wantedLabel) = (-1, null);
    }

    void Show(Sprite sprite)
    {
        CurrentImage.Sprite = sprite;
        if (!maintainSize)
            CurrentImage.SetNativeSize();
    }

    static bool Carries(Sprite sprite, string nameOrLabel) =>
        sprite.Name == nameOrLabel || (sprite.Name.Contains("::") && LabelOf(sprite) == nameOrLabel);

    /// <summary>"wood" of "goal_icons::wood_0001" and of "wood_0001".</summary>
    static string LabelOf(Sprite sprite)
    {
        var mark = sprite.Name.IndexOf("::", StringComparison.Ordinal);
        var start = mark > 0 ? mark + 2 : 0;
        var end = sprite.Name.LastIndexOf('_');
        return end < start ? sprite.Name : sprite.Name[start..end];
    }
}
