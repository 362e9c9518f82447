using Zemvora2;

namespace KzmSoundManager;

// The groups and clips of the sound tables: their audio and their volumes.
public abstract partial class KzmSoundManager
{
    readonly Dictionary<string, SoundGroup> _groups = [];

    /// <summary>None until the first table is read.</summary>
    public Master? MasterOptions
    {
        get;
        set => field = value ?? field;
    }

    public IEnumerable<SoundClip> AllClips => _groups.Values.SelectMany(static group => group.Clips.Values);

    /// <summary>Adds the sounds of an archive, which holds their table under that name.</summary>
    public void LoadTable(string archivePath, string name)
    {
        if (JsonNode.TryParse(AssetBundleManager.Instance.LoadResource<string>(archivePath, name), out var table))
            Parse(archivePath, table);
        else
            Log.Error($"The archive {archivePath} has no sound table {name}");
    }

    /// <summary>A second table adds to the first and replaces the options of what has the same name.</summary>
    public virtual void Parse(string archivePath, JsonNode table)
    {
        MasterOptions ??= new(table);
        MasterOptions.Parse(table);
        foreach (var (groupId, node) in table["group_set"].Members)
        {
            if (_groups.TryGetValue(groupId, out var group))
                group.Parse(archivePath, node, groupId, MasterOptions);
            else
                _groups[groupId] = new(archivePath, node, groupId, MasterOptions);
            SetGroupMute(groupId, GetGroupMute(groupId), localCached: true);
        }
    }

    public SoundGroup? GetSoundGroup(string groupId) => _groups.GetValueOrDefault(groupId);

    /// <summary>A clip's id may carry its group behind an "@".</summary>
    public SoundClip? GetSoundClip(string clipId, string groupId) =>
        GetSoundGroup(groupId)?.Clips.GetValueOrDefault(clipId.Split('@')[0]);

    // --- audio -------------------------------------------------------------

    /// <summary>Reads a group's sounds ahead, so that the first of them needs no waiting.</summary>
    public void LoadGroupAudioSources(string groupId)
    {
        if (GetSoundGroup(groupId) is { } group)
            LoadClipAudioSources(group);
        else
            KzmDebug.Log($"[KzmSoundManager] {groupId} group id가 존재하지 않습니다.");
    }

    public void LoadClipAudioSources(SoundGroup group)
    {
        foreach (var clip in group.Clips.Values)
            clip.PreloadForce();
    }

    public void LoadAllAudioSources()
    {
        foreach (var group in _groups.Values)
            LoadClipAudioSources(group);
    }

    public void ClearGroupAudioSources(string groupId)
    {
        StopGroup(groupId);
        foreach (var clip in GetSoundGroup(groupId)?.Clips.Values ?? [])
            clip.RemoveAudioClip();
    }

    public void RemoveAllAudioClips()
    {
        foreach (var slot in _slots)
        {
            slot.Channel.Stop();
            slot.Channel.Clip = null;
        }
        foreach (var clip in AllClips)
            clip.RemoveAudioClip();
    }

    // --- volumes: what sounds follows in the next frame ----------------------

    public float MasterVolume
    {
        get => MasterOptions?.Volume ?? 1;
        set => SetVolume(MasterOptions, value);
    }

    public void SetGroupVolume(float volume, string groupId) => SetVolume(GetSoundGroup(groupId), volume);

    public void SetClipVolume(float volume, string clipId, string groupId) =>
        SetVolume(GetSoundClip(clipId, groupId), volume);

    void SetVolume(SoundOption? level, float volume)
    {
        if (level is null)
            return;
        level.Volume = volume;
        _isDirty = true;
    }

    public void SetDefaultGroup(string groupId)
    {
        GetSoundGroup(groupId)?.SetDefault();
        _isDirty = true;
    }

    public void SetDefaultClip(string clipId, string groupId) => GetSoundClip(clipId, groupId)?.SetDefault();
}
