namespace Zemvora2;

/// <summary>Fades the bar of its scroll view in when the view is touched or moved, and out when it has come to rest.</summary>
[Control("BarHandler", Key = "barFades")]
public sealed class KZMScrollBarHandler : Behaviour
{
    const int StillFrames = 2;

    ScrollView _scroll = null!;
    CanvasGroup? _bar;
    float _remainingWait,
        _lastLocation;
    int _stillFrames;
    bool _isTouched;

    /// <summary>Alpha a second.</summary>
    [Word("barFades")]
    public float AlphaChange { get; set; } = 5;
    public float MaxAlpha { get; set; } = 1;
    public float MinAlpha { get; set; }

    /// <summary>How long the bar stays under a finger that rests.</summary>
    public float WaitingTime { get; set; } = 0.2f;

    protected override void OnCreate()
    {
        _scroll = Get<ScrollView>()!;
        _scroll.Touched += OnTouched;
        _scroll.Steered += KeepShown;
        _bar = Get<ScrollBar>()?.Group;
        _bar?.Alpha = MinAlpha;
    }

    void OnTouched(bool isTouched)
    {
        _isTouched = isTouched;
        if (isTouched)
            KeepShown();
    }

    void KeepShown()
    {
        _stillFrames = StillFrames;
        _remainingWait = WaitingTime;
    }

    protected override void OnFrame() => UpdateDrag();

    void UpdateDrag()
    {
        if (_bar is null)
            return;
        var change = AlphaChange * Time.FrameSeconds;
        if (_remainingWait > 0)
            _bar.Alpha = Math.Min(_bar.Alpha + change, MaxAlpha);
        if (_bar.Alpha == MaxAlpha)
            CountDown();
        if (_remainingWait <= 0)
            _bar.Alpha = Math.Max(_bar.Alpha - change, MinAlpha);
        _lastLocation = _scroll.Location;
    }

    void CountDown()
    {
        if (_isTouched)
            _remainingWait -= Time.FrameSeconds;
        else if (_scroll.Location == _lastLocation && _stillFrames-- < StillFrames)
            _remainingWait = 0;
    }
}
