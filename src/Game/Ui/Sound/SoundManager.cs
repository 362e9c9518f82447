using KZMFramework;

namespace Zemvora2;

/// <summary>The groups of sounds that can be switched off.</summary>
public static class ESoundGroup
{
    public const string BGM = "bgm",
        SFX_UI = "ui",
        SFX_INGAME = "ingame";
}

/// <summary>
/// Plays every sound of the game by clip and group. A group that is switched off plays nothing; music that was asked for
/// meanwhile begins when it is switched on again.
/// </summary>
public sealed class SoundManager : Behaviour
{
    const int ChannelCount = 32;

    static SoundManager? _instance;

    readonly SoundTable _table = new();
    readonly SoundChannel[] _channels = new SoundChannel[ChannelCount];

    /// <summary>What was last started on each channel.</summary>
    readonly SoundClip?[] _marks = new SoundClip?[ChannelCount];
    readonly HashSet<string> _muted = [];
    JsonNode _options = JsonNode.Object();
    (string Clip, string Group) _waitingMusic;

    static string OptionFile => Device.DataFolder + "/SoundOptions.dat";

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

    public SoundTable Table => _table;

    protected override void OnCreate()
    {
        for (var i = 0; i < ChannelCount; i++)
            _channels[i] = Object.Add<SoundChannel>();
        if (!File.Exists(OptionFile) || !FileHelper.TryReadAllBytes(OptionFile, out var bytes))
            return;
        if (JsonBinary.TryRead(bytes, out var options) && options.IsObject)
            _options = options;
        else
            Log.Warning($"{OptionFile} can't be read; all sounds are on");
    }

    /// <summary>Adds the sounds of an archive, which holds their table under that name.</summary>
    public void LoadTable(string archivePath, string name)
    {
        if (Assets.Open(archivePath)?.Load<string>(name) is { } text && JsonNode.TryParse(text, out var table))
            Parse(archivePath, table);
        else
            Log.Error($"The archive {archivePath} has no sound table {name}");
    }

    public void Parse(string archivePath, JsonNode table)
    {
        _table.Parse(archivePath, table);
        foreach (var group in _table.Groups)
            if (GetGroupMute(group))
                _muted.Add(group);
    }

    /// <summary>Reads a group's sounds ahead, so that the first of them needs no waiting.</summary>
    public void LoadGroupAudioSources(string groupId)
    {
        foreach (var clip in _table.ClipsOf(groupId))
            _ = clip.Audio;
    }

    // --- playing -----------------------------------------------------------

    /// <summary>The channel on which it plays; none when its group is off, nobody knows it or all channels are busy.</summary>
    public SoundChannel? Play(string clipId, string groupId, float delay = 0)
    {
        var clip = _table.Find(clipId, groupId);
        if (groupId == ESoundGroup.BGM && _muted.Contains(groupId) && clip is not null && !_marks.Contains(clip))
            _waitingMusic = (clipId, groupId);
        if (GetGroupMute(groupId))
            return null;
        if (clip is null)
        {
            KzmDebug.LogWarning($"Cannot find soundclip [{clipId}] of group [{groupId}]");
            if (_table.Groups.Contains(groupId))
                Log.Error($"There is no sound {clipId}@{groupId}");
            return null;
        }
        for (var i = 0; i < ChannelCount; i++)
        {
            if (_marks[i] != clip || !_channels[i].IsPlaying)
                continue;
            if (clip.Options.Method == ESoundMethod.UNIQUE)
                return null;
            if (clip.Options.Method == ESoundMethod.OVERWRITE)
                _channels[i].Stop();
        }
        var free = Array.FindIndex(_channels, static channel => !channel.IsPlaying && !channel.IsPaused);
        if (free < 0)
            return null;
        _marks[free] = clip;
        var channel = _channels[free];
        channel.Clip = clip.Audio;
        channel.IsMuted = false;
        (channel.Volume, channel.Pan, channel.Pitch, channel.Loops) = (
            _table.VolumeOf(clip),
            clip.Options.Pan,
            clip.Options.Pitch,
            clip.Options.Loop
        );
        channel.Play(delay);
        return channel;
    }

    /// <summary>Plays what is written "clip@group".</summary>
    public SoundChannel? PlayWithClipAtGroup(string clipAtGroup) =>
        clipAtGroup.Split('@') is [var clip, var group] ? Play(clip, group) : null;

    public void StopGroup(string groupId) => Stop(clip => clip.GroupId == groupId);

    public void StopClip(string clipId, string groupId) => Stop(clip => clip.GroupId == groupId && clip.Id == clipId);

    void Stop(Func<SoundClip, bool> wanted)
    {
        for (var i = 0; i < ChannelCount; i++)
        {
            if (_marks[i] is not { } clip || !wanted(clip))
                continue;
            _channels[i].Stop();
            _marks[i] = null;
        }
    }

    // --- switching off -------------------------------------------------------

    /// <summary>Without saveToLocal it silences what sounds now, for the time of an advert, and lets new sounds through.</summary>
    public void SetMuteBGM(bool mute, bool saveToLocal)
    {
        SetGroupMute(ESoundGroup.BGM, mute, saveToLocal);
        if (mute || _waitingMusic.Clip is null)
            return;
        var (clip, group) = _waitingMusic;
        _waitingMusic = default;
        Play(clip, group);
    }

    public void SetMuteSFX(bool mute, bool saveToLocal)
    {
        SetGroupMute(ESoundGroup.SFX_UI, mute, saveToLocal);
        SetGroupMute(ESoundGroup.SFX_INGAME, mute, saveToLocal);
    }

    public bool GetGroupMute(string groupId) => _options["[mute]" + groupId].AsBool;

    void SetGroupMute(string groupId, bool mute, bool save)
    {
        if (mute)
            _muted.Add(groupId);
        else
            _muted.Remove(groupId);
        if (save)
        {
            _options["[mute]" + groupId] = mute ? "True" : "False";
            FileHelper.WriteAllBytes(OptionFile, JsonBinary.Write(_options));
        }
        for (var i = 0; i < ChannelCount; i++)
        {
            if (_marks[i]?.GroupId != groupId)
                continue;
            _channels[i].IsMuted = mute;
            if (!mute || _channels[i].Loops)
                continue;
            _channels[i].Stop();
            _marks[i] = null;
        }
    }
}
