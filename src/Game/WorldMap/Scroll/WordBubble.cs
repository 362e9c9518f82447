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
        LeastSide = 22,
        Edge = 5,
        Tolerance = 0.5f,
        LeastScale = 0.8f;

    Step? _glitter;

    /// <summary>How far the middle of the bubble stands aside from its tail.</summary>
    public float Shift => TXT_word.Object.Rect!.Anchored.X * CG_all.Object.Scale.X;

    public float ShownWidth => Width * CG_all.Object.Scale.X;

    float Width => Math.Max(LeastWidth, TXT_word.PreferredSize.X + Padding);

    public bool IsShown => Object.IsActive && CG_all.Alpha > 0;

    /// <summary>What it covers, in the world.</summary>
    public Box Bubble => new(RT_MpsLeft.InWorld.Min, RT_MpsRight.InWorld.Max);

    /// <summary>Over a speaker below the edge of a bar, the word would hang there alone.</summary>
    bool IsInSight
    {
        get
        {
            if (WorldMapSceneMain.Instance is not { } map)
                return true;
            var (word, free) = (Object.Rect!.InWorld, map.Sight.Free);
            return word.Min.Y >= free.Min.Y && word.Max.Y <= free.Max.Y;
        }
    }

    /// <summary>Without a word there is no bubble.</summary>
    public void SetWord(string? word)
    {
        TXT_word.Text = word ?? "";
        if (word.IsNullOrEmpty())
            StopGlitter();
        Object.SetActive(!word.IsNullOrEmpty());
    }

    /// <summary>The tail points at the speaker: below the bubble, or at its left (-1) or right (1).</summary>
    public void PointAtSpeaker(int side)
    {
        IMG_tailLeft.SetActive(side < 0);
        IMG_tailBelow.SetActive(side == 0);
        IMG_noTailBelow.SetActive(side != 0);
        IMG_tailRight.SetActive(side > 0);
    }

    /// <summary>
    /// Keeps the bubble between these places, measured from its tail. Where they are close it gets a little smaller; false when that is not enough.
    /// </summary>
    public bool StayWithin(float left, float right)
    {
        var half = Width / 2;
        var scale = Math.Clamp((right - left - 2 * Edge) / Width, LeastScale, 1);
        CG_all.Object.SetScale(scale);
        (left, right) = ((left + Edge) / scale, (right - Edge) / scale);

        var most = half - TailWidth / 2 - LeastSide;
        var shift = Math.Max(0, left + half) - Math.Max(0, half - right);
        shift = Math.Clamp(shift, -most, most);
        TXT_word.Object.Rect.SetAnchoredPosX(shift);
        RT_MpsLeft.Width = Math.Max(LeastSide, half - TailWidth / 2 - shift);
        RT_MpsRight.Width = Math.Max(LeastSide, half - TailWidth / 2 + shift);
        return shift - half >= left - Tolerance && shift + half <= right + Tolerance;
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
            while (isComing && !IsInSight)
                yield return null;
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
