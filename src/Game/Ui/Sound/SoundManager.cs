namespace Zemvora2;

/// <summary>The groups of sounds that can be switched off.</summary>
public static class ESoundGroup
{
    public const string BGM = "bgm",
        SFX_UI = "ui",
        SFX_INGAME = "ingame";

    /// <summary>It has no switch of its own, and is silent whenever the sounds of the board are.</summary>
    public const string NO_GROUP = "no_group";
}

/// <summary>
/// Plays every sound of the game by clip and group. A group that is switched off plays nothing; music that was asked for
/// meanwhile begins when it is switched on again.
/// </summary>
public sealed class SoundManager : KzmSoundManager.KzmSoundManager
{
    static SoundManager? _instance;

    (string Clip, string Group)? _waitingMusic;

    public static SoundManager Instance
    {
        get
        {
            if (_instance.Exists())
                return _instance;
            var holder = new SceneObject("SoundManager");
            SceneManager.Keep(holder);
            return _instance = holder.Add<SoundManager>();
        }
    }

    public override string optionDataPath => Device.DataFolder + "/SoundOptions.dat";

    /// <summary>Setting it gives all that sounds now that pitch.</summary>
    public float PitchMagnification
    {
        get;
        set
        {
            field = value;
            foreach (var slot in _slots)
                slot.Channel.Pitch = value;
        }
    } = 1;

    // Scenes that don't come through the title have sounds too.
    protected override void OnCreate() => Initialize(CHANNEL_COUNT);

    public override SoundChannel? Play(string clipId, string groupId, float delay = 0)
    {
        if (groupId == ESoundGroup.NO_GROUP && GetGroupMute(ESoundGroup.SFX_INGAME))
            return null;
        if (groupId == ESoundGroup.BGM && _mutedGroups.Contains(groupId))
            CacheMuteBGM(clipId, groupId);
        return base.Play(clipId, groupId, delay);
    }

    /// <summary>Remembers a tune for when the music is switched on again, unless it runs in silence already.</summary>
    public void CacheMuteBGM(string clipId, string groupId)
    {
        if (GetSoundClip(clipId, groupId) is not { } clip || _slots.Exists(slot => slot.Mark == clip))
            return;
        _waitingMusic = (clipId, groupId);
        _log.VerboseFormat("[CacheMuteBGM] clipId:{0}, groupId:{1}", clipId, groupId);
    }

    /// <summary>Without saveToLocal it silences what sounds now, for the time of an advert, and lets new sounds through.</summary>
    public void SetMuteBGM(bool mute, bool saveToLocal)
    {
        _log.VerboseFormat("[SetMuteBGM] mute:{0}", mute);
        Mute(ESoundGroup.BGM, mute, saveToLocal);
        if (mute || _waitingMusic is not var (clip, group))
            return;
        _waitingMusic = null;
        Play(clip, group);
        _log.Verbose("[CacheMuteBGM] clipId:None, groupId:None");
    }

    public void SetMuteSFX(bool mute, bool saveToLocal)
    {
        _log.VerboseFormat("[SetMuteSFX] mute:{0}", mute);
        Mute(ESoundGroup.SFX_UI, mute, saveToLocal);
        Mute(ESoundGroup.SFX_INGAME, mute, saveToLocal);
    }

    void Mute(string groupId, bool mute, bool saveToLocal)
    {
        SetGroupMute(groupId, mute, saveToLocal);
        UpdatePlayingGroupMute(groupId, mute);
    }
}
