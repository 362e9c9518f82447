namespace Zemvora2;

/// <summary>How a clip takes a channel.</summary>
public enum ESoundMethod
{
    /// <summary>One that sounds already is not started again.</summary>
    UNIQUE,

    /// <summary>It stops where it sounds and starts anew.</summary>
    OVERWRITE,

    /// <summary>It always sounds once more.</summary>
    OVERLAY,
}

/// <summary>What can be said of the whole table, a group or a clip. What isn't said comes from the level above.</summary>
public sealed record SoundOption(ESoundMethod Method, float Volume, float Pan, float Pitch, bool Loop)
{
    public static readonly SoundOption Default = new(ESoundMethod.OVERLAY, 1, 0, 1, false);

    public static SoundOption Parse(JsonNode node, SoundOption above) =>
        new(
            node["method"].Value switch
            {
                "unique" => ESoundMethod.UNIQUE,
                "overwrite" => ESoundMethod.OVERWRITE,
                "overlay" => ESoundMethod.OVERLAY,
                _ => above.Method,
            },
            node.TryGet("volume", out var volume) ? Math.Clamp(volume.AsFloat, 0, 1) : above.Volume,
            node.TryGet("pan", out var pan) ? Math.Clamp(pan.AsFloat, -1, 1) : above.Pan,
            node.TryGet("pitch", out var pitch) ? Math.Clamp(pitch.AsFloat, -3, 3) : above.Pitch,
            node.TryGet("loop", out var loop) ? loop.AsBool : above.Loop
        );
}

public sealed class SoundClip(string id, string groupId)
{
    AudioClip? _audio;

    public string Id { get; } = id;
    public string GroupId { get; } = groupId;
    public SoundOption Options { get; set; } = SoundOption.Default;

    /// <summary>Its name in the archive; the clip's own if the table gives none.</summary>
    public string FileName { get; set; } = "";
    public string ArchivePath { get; set; } = "";

    /// <summary>Read from its archive when first needed.</summary>
    public AudioClip? Audio => _audio ??= Assets.Open(ArchivePath)?.Load<AudioClip>(FileName);
}

/// <summary>All sounds by group and id, with their options. A second table adds to the first and replaces what has the same name.</summary>
public sealed class SoundTable
{
    sealed record Group(SoundOption Options, Dictionary<string, SoundClip> Clips);

    readonly Dictionary<string, Group> _groups = [];
    SoundOption _master = SoundOption.Default;

    public IEnumerable<string> Groups => _groups.Keys;

    public IEnumerable<SoundClip> ClipsOf(string groupId) =>
        _groups.TryGetValue(groupId, out var group) ? group.Clips.Values : [];

    /// <summary>A clip's id may carry its group behind an "@".</summary>
    public SoundClip? Find(string clipId, string groupId) =>
        _groups.TryGetValue(groupId, out var group) ? group.Clips.GetValueOrDefault(clipId.Split('@')[0]) : null;

    public float VolumeOf(SoundClip clip) =>
        clip.Options.Volume * _groups[clip.GroupId].Options.Volume * _master.Volume;

    public void Parse(string archivePath, JsonNode table)
    {
        _master = SoundOption.Parse(table, _master);
        foreach (var (groupId, node) in table["group_set"].Members)
        {
            var group = _groups[groupId] = new(
                SoundOption.Parse(node, _master),
                _groups.TryGetValue(groupId, out var known) ? known.Clips : []
            );
            foreach (var (clipId, entry) in node["clip_set"].Members)
            {
                if (!group.Clips.TryGetValue(clipId, out var clip))
                    clip = group.Clips[clipId] = new(clipId, groupId);
                (clip.Options, clip.FileName, clip.ArchivePath) = (
                    SoundOption.Parse(entry, group.Options),
                    entry.TryGet("file_name", out var file) ? file.Value : clipId,
                    archivePath
                );
            }
        }
    }
}
