namespace Zemvora2;

/// <summary>The points of a special block, moved by a figure: in its slot "text", or as up to three digits of a sheet.</summary>
public sealed class ScoreTexture : ClipListener
{
    const int DigitCount = 10;

    KZMBitmapFont? _targetText;

    /// <summary>The digits 0 to 9, for a figure that has a slot for each place.</summary>
    public IReadOnlyList<Sprite> Sheet { get; set; } = [];
    public bool isPlay { get; private set; }
    public ECharacterType Type { get; private set; }

    /// <summary>The figure shows the number a little smaller.</summary>
    public Vector2 Room => _targetText is null ? Vector2.Zero : new(_targetText.GetTextWidth, _targetText.TextHeight);

    public void SetTexture(ECharacterType inType, string inValue, string inAnimName)
    {
        Type = inType;
        if (_targetText is null && Animator?.Slot("text") is { } slot)
        {
            _targetText = new SceneObject("Digits", Object).Add(TextEffect.NewFont());
            slot.Display = _targetText.Object;
        }
        _targetText?.prefix = TextEffect.PrefixOf(inType);
        _targetText?.text = inValue;
        if (Sheet.Count == DigitCount && int.TryParse(inValue, out var value))
            inAnimName = ShowDigits(Math.Abs(value));
        SetStateName(inAnimName);
    }

    /// <summary>Answers with the state that shows so many places.</summary>
    string ShowDigits(int value)
    {
        var (places, group) = value switch
        {
            > 99 => (3, 20),
            > 9 => (2, 10),
            _ => (1, 1),
        };
        for (var place = 1; place <= places; place++, value /= DigitCount)
            Animator?.Slot($"score_{group}_{place}")?.Picture = Sheet[value % DigitCount];
        return $"Blivpoint_{group}";
    }

    public void SetStateName(string stateName)
    {
        isPlay = true;
        Object.SetActive(true);
        Animator?.Play(stateName);
    }

    public void EndFrame()
    {
        isPlay = false;
        Object.SetActive(false);
        Animator?.Stop();
    }

    public void SetSprite(Sprite inSprite) => GetInChildren<SpriteView>()?.Sprite = inSprite;

    protected override void OnClipEvent(string name)
    {
        if (name == nameof(EndFrame))
            EndFrame();
    }
}
