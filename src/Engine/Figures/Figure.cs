using static Engine.FigureData;

namespace Engine;

/// <summary>
/// Plays an animated figure: pictures and child figures in slots, moved by named animations.
/// The game's rules wait for its ends, so every name plays: an unknown one lasts half a second.
/// </summary>
[Control("Figure")]
public sealed class Figure : Behaviour, ITinted
{
    /// <summary>Seconds that an animation lasts which the content lacks.</summary>
    public const double UnknownSeconds = 0.5;

    /// <summary>What is this close to its time happens now: sixtieths of a second don't add up exactly.</summary>
    const double Tolerance = 1e-4;

    static readonly HashSet<string> _missed = [];

    string _source = "",
        _layer = "Default";
    FigureData? _data;

    /// <summary>Its parts in the scene. Without a window they are made when somebody asks for them: for the rules the times are enough.</summary>
    FigureSlot[]? _slots;
    Animation? _animation;
    double _elapsed,
        _shownTime;
    int _playsLeft,
        _nextMoment,
        _run,
        _order;
    float _speed = 1;
    Color _color = Color.White;

    /// <summary>Which figure of the content it shows.</summary>
    [Word("figure")]
    public string Source
    {
        get => _source;
        set
        {
            if (_source == value)
                return;
            (_source, _data) = (value, null);
            if (_slots is null)
                return;
            foreach (var slot in _slots)
                slot.Object.Destroy();
            _slots = null;
            Build();
        }
    }

    public FigureData? Data => _data ??= Assets.Find<FigureData>(_source);

    /// <summary>What it plays from the beginning.</summary>
    [Word("play")]
    public string FirstPlay
    {
        set => Play(value);
    }
    public string LastAnimation { get; private set; } = "";
    public bool IsPlaying { get; private set; }

    /// <summary>It plays on while the time of play stands still.</summary>
    public bool IsRealTime { get; set; }

    /// <summary>How fast it plays, child figures included; 0 stands still.</summary>
    public float Speed
    {
        get => _speed;
        set
        {
            _speed = value;
            foreach (var slot in _slots ?? [])
                if (slot.Child is { } child)
                    child.Speed = value;
        }
    }

    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            Tint();
        }
    }
    public string SortingLayer
    {
        get => _layer;
        set
        {
            _layer = value;
            Sort();
        }
    }
    public int SortingOrder
    {
        get => _order;
        set
        {
            _order = value;
            Sort();
        }
    }

    /// <summary>After each run of an animation ("loopComplete"), after the last one ("complete") and at marked moments ("frameEvent" and others).</summary>
    public event Action<Figure, string>? Event;

    /// <summary>A marked moment asks for a sound, written clip@group.</summary>
    public static event Action<string>? SoundAsked;

    public IReadOnlyList<FigureSlot> Slots => _slots ?? Build();

    public FigureSlot? Slot(string name)
    {
        foreach (var slot in _slots ?? Build())
            if (slot.Name == name)
                return slot;
        return null;
    }

    public bool Has(string animation) => Data?.Find(animation) is not null;

    /// <summary>Plays from the start; plays 0 goes on for ever, none takes the animation's own number.</summary>
    public void Play(string animation, int? plays = null)
    {
        if (_slots is null && !App.IsHeadless)
            Build();
        _animation = Data?.Find(animation);
        if (Data is null && _source.Length > 0 && Assets.FigureNames.Any())
            Log.Error($"There is no figure {_source}");
        else if (_animation is null && _missed.Add(_source + ":" + animation))
            Log.Warning($"The figure {_source} has no animation {animation}");
        (LastAnimation, IsPlaying, _elapsed, _nextMoment) = (animation, true, 0, 0);
        _playsLeft = plays ?? _animation?.Plays ?? 1;
        _run++;
        foreach (var slot in _slots ?? [])
            slot.Reset();
        ShowFirstPictures();
        Pose(0);
    }

    /// <summary>Else the parts would look as they are built until the next frame.</summary>
    void ShowFirstPictures()
    {
        foreach (var moment in _animation?.Moments ?? [])
            if (moment.Time <= Tolerance && moment.Kind != MomentKind.Play)
                Show(moment);
    }

    public void Stop() => IsPlaying = false;

    /// <summary>How far its animation has come.</summary>
    public double ShownSeconds => _shownTime;

    /// <summary>Rests on one moment of an animation, without its events and sounds. A moment beyond its end changes nothing.</summary>
    public void ShowStill(string animation, double seconds)
    {
        if (Data?.Find(animation) is not { } found || seconds >= found.Seconds)
            return;
        Play(animation);
        Stop();
        foreach (var moment in found.Moments)
            if (moment.Time <= seconds + Tolerance)
                Show(moment);
        Pose(seconds);
    }

    protected internal override void OnCreate()
    {
        if (_slots is null && !App.IsHeadless)
            Build();
    }

    protected internal override void OnFrame()
    {
        if (!IsPlaying || _speed <= 0)
            return;
        var run = _run;
        _elapsed += (IsRealTime ? Time.FrameSeconds : Time.Delta) * _speed;
        while (true)
        {
            var length = Math.Max(Time.FrameSeconds, _animation?.Seconds ?? UnknownSeconds);
            var isOver = _elapsed >= length - Tolerance;
            Pose(isOver ? length : _elapsed);
            if (!Happen(isOver ? length : _elapsed, run))
                return;
            if (!isOver)
                return;

            if (_playsLeft > 0 && --_playsLeft == 0)
                IsPlaying = false;
            _elapsed = Math.Max(0, _elapsed - length);
            _nextMoment = 0;
            if (!Raise("loopComplete", run))
                return;
            if (!IsPlaying)
            {
                Raise("complete", run);
                return;
            }
            foreach (var slot in _slots ?? [])
                slot.ResetLook();
        }
    }

    FigureSlot[] Build()
    {
        // Without a figure of that name a picture of that name serves, or the stand-in that shows it.
        Part[] parts = Data?.Parts ?? (_source == "" ? [] : [new Part("", -1, _source, "", 0, 0, 0, 1, 1, 0, 1, true)]);
        _slots = new FigureSlot[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            _slots[i] = new FigureSlot(parts[i], this, parts[i].Parent < 0 ? null : _slots[parts[i].Parent]);
        Sort();
        Tint();
        foreach (var slot in _slots)
            if (slot.Child is { } child && child.FirstAnimation is { } first)
                child.Play(first);
        if (_animation is null)
            return _slots;
        foreach (var moment in _animation.Moments)
            if (moment.Time <= _shownTime + Tolerance)
                Show(moment);
        Pose(_shownTime);
        return _slots;
    }

    string? FirstAnimation => Data is { Animations: [var first, ..] } ? first.Name : null;

    void Pose(double time)
    {
        _shownTime = time;
        if (_slots is null)
            return;
        if (_animation is not null)
        {
            foreach (var track in _animation.Tracks)
                _slots[track.Part].Set(track.Channel, track.ValueAt((float)time));
            foreach (var slot in _slots)
                slot.Place();
        }
        Tint();
    }

    /// <summary>False when a listener started something else meanwhile.</summary>
    bool Happen(double time, int run)
    {
        if (_animation is null)
            return time < UnknownSeconds || Raise("frameEvent", run);
        for (
            var moments = _animation.Moments;
            _nextMoment < moments.Length && moments[_nextMoment].Time <= time + Tolerance;

        )
        {
            var moment = moments[_nextMoment++];
            if (moment.Kind == MomentKind.Sound)
                SoundAsked?.Invoke(moment.Text);
            else if (moment.Kind != MomentKind.Event)
                Show(moment);
            else if (!Raise(moment.Text, run))
                return false;
        }
        return true;
    }

    /// <summary>What changes in a part, if anything does.</summary>
    void Show(in Moment moment)
    {
        if (_slots is null || moment.Part < 0)
            return;
        var slot = _slots[moment.Part];
        switch (moment.Kind)
        {
            case MomentKind.Picture:
                slot.Show(moment.Text);
                break;
            case MomentKind.Play:
                slot.Child?.Play(moment.Text);
                break;
            case MomentKind.Show or MomentKind.Hide:
                slot.Object.SetActive(moment.Kind == MomentKind.Show);
                break;
        }
    }

    bool Raise(string name, int run)
    {
        Event?.Invoke(this, name);
        return run == _run && IsAlive;
    }

    internal void Tint()
    {
        if (_slots is null)
            return;
        foreach (var slot in _slots)
            slot.Tint(_color);
    }

    void Sort()
    {
        if (_slots is null)
            return;
        foreach (var slot in _slots)
            slot.Sort(_layer, _order);
    }
}
