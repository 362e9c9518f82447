using Microsoft.Xna.Framework.Audio;

namespace Engine;

/// <summary>
/// Plays one sound at a time. Whether it plays follows from the game's clock alone, so that a machine without a sound card,
/// or a run without a window, times everything alike in silence.
/// </summary>
public sealed class SoundChannel : Behaviour
{
    /// <summary>What plays at once adds up, so each sound leaves this much room for the others.</summary>
    public const float Share = 0.75f;

    /// <summary>A sound with one channel comes out of both loudspeakers at this part of its amplitude, one with two as it is.</summary>
    public const float ShareOfOneChannel = 0.596f;

    /// <summary>Seconds by which a sound may come out of the loudspeakers later than the clock says.</summary>
    const double MostDelay = 0.2;

    enum State
    {
        Free,
        Playing,
        Paused,
    }

    State _state;
    double _start,
        _position; // when the sound began, or will; how far it was when it last paused or changed its speed
    float _volume = 1,
        _pan,
        _pitch = 1;
    bool _muted,
        _loops,
        _isAway,
        _waits;
    SoundEffectInstance? _voice;

    public AudioClip? Clip { get; set; }

    /// <summary>0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            Tune();
        }
    }

    /// <summary>-1 left, 1 right.</summary>
    public float Pan
    {
        get => _pan;
        set
        {
            _pan = Math.Clamp(value, -1, 1);
            Tune();
        }
    }

    /// <summary>Speed of the sound, and with it its height: 2 is an octave up. It sounds from 0.5 to 2.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            if (_pitch == value)
                return;
            if (_state == State.Playing)
                (_position, _start) = (Position, Math.Max(_start, Time.Unscaled));
            _pitch = value;
            Tune();
        }
    }

    public bool Loops
    {
        get => _loops;
        set
        {
            _loops = value;
            Tune();
        }
    }

    /// <summary>Silent, but going on.</summary>
    public bool IsMuted
    {
        get => _muted;
        set
        {
            _muted = value;
            Tune();
        }
    }

    public bool IsPlaying => _state == State.Playing && (_loops || Elapsed < Length);
    public bool IsPaused => _state == State.Paused;

    /// <summary>Seconds from the sound's beginning.</summary>
    public double Position =>
        _state == State.Paused ? _position
        : Length <= 0 ? 0
        : _loops ? Elapsed % Length
        : Math.Min(Elapsed, Length);

    double Length => Clip?.Seconds ?? 0;
    double Elapsed => _position + Math.Max(0, Time.Unscaled - _start) * Speed;
    float Speed => Math.Clamp(MathF.Abs(_pitch), 0.5f, 2);

    /// <summary>From the beginning, after a delay in seconds.</summary>
    public void Play(double delay = 0)
    {
        End();
        (_state, _position, _start) = (State.Playing, 0, Time.Unscaled + delay);
        _waits = delay > 0;
        if (!_waits)
            Sound();
    }

    public void Stop()
    {
        End();
        _state = State.Free;
        if (Clip is { IsPacked: true } tune)
            LoadedSounds.Unload(tune);
    }

    public void Pause()
    {
        if (!IsPlaying)
            return;
        _position = Position;
        _state = State.Paused;
        _voice?.Pause();
    }

    public void Resume()
    {
        if (_state != State.Paused)
            return;
        (_state, _start) = (State.Playing, Time.Unscaled);
        if (_voice is null)
            Sound();
        else if (!_isAway)
            GoOn();
    }

    protected internal override void OnFrame()
    {
        if (_state != State.Playing || Time.Unscaled < _start)
            return;
        if (_waits)
            Sound();
        else if (!_loops && Elapsed > Length + MostDelay)
            End(); // an output that stands still would play it when it goes on
        else if (_loops && _voice is { State: SoundState.Stopped })
            _voice.Play(); // it lost its output, and begins anew as soon as there is one
    }

    /// <summary>The clock stands still meanwhile, and so does the sound.</summary>
    protected internal override void OnAway(bool away)
    {
        _isAway = away;
        if (away)
            _voice?.Pause();
        else if (_state == State.Playing)
            GoOn();
    }

    protected internal override void OnDestroy() => Stop();

    void Sound()
    {
        _waits = false;
        if (Clip is null)
            return;
        var canBegin = SoundOutput.IsOpen && !LoadedSounds.IsUnpacking(Clip);
        // What loops is asked for again in the next frame, and so is what is still being unpacked; any other sound would come too late.
        _waits = !canBegin && (_loops || Clip.IsPacked);
        if (!canBegin || LoadedSounds.Load(Clip) is not { } effect)
            return;
        _voice = effect.CreateInstance();
        Tune();
        _voice.Play();
        if (_isAway)
            _voice.Pause();
    }

    /// <summary>Only what was cut short: the framework would begin anew what has ended.</summary>
    void GoOn()
    {
        if (_voice is { State: SoundState.Paused })
            _voice.Resume();
    }

    void End()
    {
        _voice?.Dispose();
        _voice = null;
    }

    void Tune()
    {
        if (_voice is null)
            return;
        _voice.Volume = _muted ? 0 : _volume;
        _voice.Pan = _pan;
        _voice.Pitch = MathF.Log2(Speed);
        _voice.IsLooped = _loops;
    }
}
