/*
 * Lists the clips as "id@group" and plays the chosen one by handing that same text to the sound
 * manager. The toggles mute music and effects without saving the choice locally, and the music
 * group is stopped when the page is destroyed.
 */
namespace Zemvora2;

/// <summary>Every sound there is.</summary>
public sealed partial class GallerySounds : KzmUI
{
    protected override void OnCreate()
    {
        var sounds = SoundManager.Instance;
        _sounds.Chosen += Play;
        _sounds.Show([.. sounds.AllClips.Select(static clip => $"{clip.Id}@{clip.GroupId}")]);
    }

    /// <summary>A tune takes the place of the one before, as in the game.</summary>
    static void Play(string sound)
    {
        // The group is read from the end of the text, so choosing an effect leaves the running
        // tune alone.
        if (sound.EndsWith($"@{ESoundGroup.BGM}"))
            SoundManager.Instance.StopGroup(ESoundGroup.BGM);
        SoundManager.Instance.PlayWithClipAtGroup(sound);
    }

    public override void OnToggleEvent(Toggle toggle)
    {
        if (toggle == TOG_BGM)
            SoundManager.Instance.SetMuteBGM(!toggle.IsOn, saveToLocal: false);
        else
            SoundManager.Instance.SetMuteSFX(!toggle.IsOn, saveToLocal: false);
    }

    protected override void OnDestroy() => SoundManager.Instance.StopGroup(ESoundGroup.BGM);
}
