namespace Zemvora2;

/// <summary>The groups of sounds that can be switched off.</summary>
public static class ESoundGroup
{
    public const string BGM = "bgm", SFX_UI = "ui", SFX_INGAME = "ingame";
}

/// <summary>Plays sounds by their id and group.</summary>
public sealed class SoundManager
{
    public static SoundManager Instance { get; } = new();

    public void Play(string clipId, string groupId, float delay = 0) { }
    public void StopGroup(string groupId) { }
    public void StopClip(string clipId, string groupId) { }
    public void SetMuteBGM(bool mute, bool saveToLocal) { }
    public void SetMuteSFX(bool mute, bool saveToLocal) { }
}
