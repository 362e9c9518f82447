using System.Numerics;

namespace Engine;

/// <summary>
/// Tells a trackpad from a wheel, which turns by whole notches. A Mac's trackpad counts ten points of the fingers' way as one
/// notch, in many small parts, and the content has to stay beneath the fingers.
/// </summary>
public sealed class Scrolling(bool isMac)
{
    const float TrackpadShare = 1 / 7f;

    /// <summary>Parts of one movement follow each other sooner than this.</summary>
    const uint PauseMilliseconds = 300;

    uint _last;
    bool _isTrackpad;

    public Vector2 NotchesOf(Vector2 turned, uint milliseconds)
    {
        var hasParts = turned.X % 1 != 0 || turned.Y % 1 != 0;
        var goesOn = milliseconds - _last < PauseMilliseconds;
        _last = milliseconds;
        _isTrackpad = isMac && (hasParts || (_isTrackpad && goesOn));
        return _isTrackpad ? turned * TrackpadShare : turned;
    }
}
