namespace Zemvora2;

/// <summary>Plays sounds by their id and group.</summary>
public sealed class SoundManager
{
    public static SoundManager Instance { get; } = new();

    public void Play(string id, string group, float delay = 0) { }
    public void StopGroup(string group) { }
}
