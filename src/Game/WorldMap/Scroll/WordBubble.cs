namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>What a player has written for their friends, over their marker. It comes and goes.</summary>
public sealed partial class WordBubble : KzmUI
{
    const double FadeSeconds = 0.25,
        ShownSeconds = 1.75,
        HiddenSeconds = ShownSeconds / 2;
    const float TailWidth = 14,
        LeastWidth = 80,
        Padding = 26,
        LeastSide = 20,
        Edge = 5;

    Step? _glitter;

    /// <summary>Empty hides it. x: where the marker stands on the map, whose sides the bubble doesn't leave.</summary>
    public void Show(string word, float x)
    {
        Object.SetActive(!word.IsNullOrEmpty());
        _glitter?.Stop();
        if (!Object.IsActive)
            return;
        TXT_word.Text = word;
        var half = Math.Max(LeastWidth, TXT_word.PreferredSize.X + Padding) / 2;
        var shift = Math.Max(0, half + Edge - x) - Math.Max(0, x + half + Edge - Camera.Frame.X);
        TXT_word.Object.Rect!.Anchored = TXT_word.Object.Rect.Anchored with { X = shift };
        RT_MpsLeft.Width = Math.Max(LeastSide, half - TailWidth / 2 - shift);
        RT_MpsRight.Width = Math.Max(LeastSide, half - TailWidth / 2 + shift);
        _glitter = Run(Co_Glitter());
    }

    public void Hide() => Object.SetActive(false);

    IEnumerator Co_Glitter()
    {
        for (CG_all.Alpha = 0; ; )
        {
            yield return Fade(1);
            yield return Wait.Seconds(ShownSeconds);
            yield return Fade(0);
            yield return Wait.Seconds(HiddenSeconds);
        }
    }

    Tween Fade(float alpha) =>
        Tween.Value(Object, () => CG_all.Alpha, now => CG_all.Alpha = now, alpha, FadeSeconds).Ease(Eases.Linear);
}
