using KZMFramework;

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

    public float Width => Math.Max(LeastWidth, TXT_word.PreferredSize.X + Padding);

    /// <summary>Without a word there is no bubble.</summary>
    public void SetWord(string? word)
    {
        TXT_word.Text = word ?? "";
        if (word.IsNullOrEmpty())
            StopGlitter();
        Object.SetActive(!word.IsNullOrEmpty());
    }

    /// <summary>Keeps the bubble between the sides of the map, with its tail over the marker at x.</summary>
    public void RefreshMpsPos(float x)
    {
        var half = Width / 2;
        var shift = Math.Max(0, half + Edge - x) - Math.Max(0, x + half + Edge - Camera.Frame.X);
        TXT_word.Object.Rect.SetAnchoredPosX(shift);
        RT_MpsLeft.Width = Math.Max(LeastSide, half - TailWidth / 2 - shift);
        RT_MpsRight.Width = Math.Max(LeastSide, half - TailWidth / 2 + shift);
    }

    public void StartGlitter()
    {
        if (_glitter is null && Object.IsActive)
            _glitter = Run(Co_Glitter());
    }

    public void StopGlitter()
    {
        _glitter?.Stop();
        _glitter = null;
        CG_all.Alpha = 0;
    }

    protected override void OnDisable() => StopGlitter();

    IEnumerator Co_Glitter()
    {
        var (shown, hidden) = (new Delay(ShownSeconds), new Delay(HiddenSeconds));
        for (var isComing = true; ; isComing = !isComing)
        {
            var (from, to) = isComing ? (0f, 1f) : (1f, 0f);
            for (var elapsed = 0.0; elapsed < FadeSeconds; elapsed += 1.0 / Time.FramesPerSecond)
            {
                CG_all.Alpha = float.Lerp(from, to, (float)(elapsed / FadeSeconds));
                yield return null;
            }
            CG_all.Alpha = to;
            yield return (isComing ? shown : hidden).FromNow();
        }
    }
}
