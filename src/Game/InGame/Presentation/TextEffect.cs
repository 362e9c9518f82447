namespace Zemvora2;

/// <summary>A number that pops up over the board, rises and fades.</summary>
public sealed class TextEffect : Behaviour
{
    const double ScaleSeconds = 0.1,
        RiseSeconds = 0.2;

    /// <summary>From here on a gain is worth a second look.</summary>
    const int LargeGain = 1000;
    const double SecondsOfLargeGain = 0.4;
    const float Rise = 15,
        FadedAlpha = 0.5f;

    KZMBitmapFont _font = null!;

    public int SortingOrder { get; init; }

    /// <summary>Where it popped up.</summary>
    public Vector2 Place { get; set; }

    protected override void OnCreate() =>
        _font = Object.Add(
            new KZMBitmapFont
            {
                letterSpacing = -5,
                alignment = Align.Center,
                SortingOrder = SortingOrder,
            }
        );

    /// <summary>digits: what the pictures' names begin with.</summary>
    public void Show(int value, string digits, float scale, float largestScale)
    {
        Object.SetActive(true);
        (_font.prefix, _font.text, _font.tintColor) = (digits, Math.Abs(value).ToString(), Color.White);
        Object.Position2 = Place;
        Object.SetScale(scale);
        Tween
            .Sequence(Object)
            .Append(Object.ScaleTo(largestScale, ScaleSeconds))
            .Append(Object.ScaleTo(scale, ScaleSeconds))
            .Interval(value >= LargeGain ? SecondsOfLargeGain : 0)
            .Append(Object.MoveTo(Place + new Vector2(0, Rise), RiseSeconds))
            .Join(_font.FadeTo(FadedAlpha, RiseSeconds))
            .OnDone(() => Object.SetActive(false));
    }
}
