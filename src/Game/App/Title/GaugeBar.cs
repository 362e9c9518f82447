using System.Numerics;

namespace Zemvora2;

/// <summary>A bar in its frame that fills from the left or from below, at once or at an even pace. A new one is full.</summary>
public sealed partial class GaugeBar : KzmUI
{
    public enum EScrollDirection
    {
        Vertical,
        Horizontal,
    }

    Action<float>? _triggerCallback,
        _endCallback;
    bool _animating;
    float _startRatio,
        _endRatio,
        _elapsedTime;

    [Word("direction")]
    public EScrollDirection Direction { get; set; } = EScrollDirection.Horizontal;

    /// <summary>Seconds that an animated change takes.</summary>
    [Word("duration")]
    public float Duration { get; set; } = 1;

    /// <summary>How much shorter than the frame the full bar is.</summary>
    [Word("gaugeMargin")]
    public Vector2 Margin { get; set; } = new(16, 16);

    [Word("gaugeScale")]
    public float Scale { get; set; } = 1;

    [Word("initsItself")]
    public bool InitsItself { get; set; } = true;

    public float InnerGaugeMinWidth { get; set; }
    public float InnerGaugeMaxWidth { get; set; }

    bool IsVertical => Direction == EScrollDirection.Vertical;
    Rect Bar => _gaugeInner.Object.Rect!;
    float Length => IsVertical ? Bar.Height : Bar.Width;

    protected override void OnCreate()
    {
        if (InitsItself)
            Init();
    }

    public void Init()
    {
        var room = (Object.Rect!.Size - Margin) * Scale;
        InnerGaugeMinWidth = 0;
        InnerGaugeMaxWidth = IsVertical ? room.Y : room.X;
        Bar.Pivot = Bar.AnchorMin = Bar.AnchorMax = IsVertical ? new(0.5f, 0) : new(0, 0.5f);
        Bar.Anchored = IsVertical ? new(0, Margin.Y / 2) : new(Margin.X / 2, 0);
        SetGauge(1, animated: false);
    }

    /// <summary>The trigger hears every ratio of an animation, the end callback the last one.</summary>
    public void SetGauge(
        float ratio,
        bool animated,
        string? text = null,
        Action<float>? triggerCallback = null,
        Action<float>? endCallback = null
    )
    {
        _gaugeBarText.Text = text ?? "";
        _endRatio = Math.Clamp(ratio, 0, 1);
        _endCallback = endCallback;
        _triggerCallback = animated ? triggerCallback : null;
        _animating = animated;
        _elapsedTime = 0;
        _startRatio = InnerGaugeMaxWidth > 0 ? Length / InnerGaugeMaxWidth : 0;
        if (!animated)
            Finish();
    }

    /// <summary>Stops an animation where it is; no callback hears of that.</summary>
    public void Reset()
    {
        _animating = false;
        _triggerCallback = _endCallback = null;
    }

    public void UpdateGauge(float ratio)
    {
        var length = float.Lerp(InnerGaugeMinWidth, InnerGaugeMaxWidth, Math.Clamp(ratio, 0, 1));
        if (IsVertical)
            Bar.Height = length;
        else
            Bar.Width = length;
        _triggerCallback?.Invoke(ratio);
    }

    protected override void OnFrame()
    {
        if (!_animating)
            return;
        _elapsedTime += Time.FrameSeconds;
        if (_elapsedTime < Duration)
            UpdateGauge(float.Lerp(_startRatio, _endRatio, _elapsedTime / Duration));
        else
            Finish();
    }

    void Finish()
    {
        UpdateGauge(_endRatio);
        var endCallback = _endCallback;
        Reset(); // first, as the callback may set the gauge anew
        endCallback?.Invoke(_endRatio);
    }
}
