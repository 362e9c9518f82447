namespace KzmSoundManager;

/// <summary>Clips that are switched off, stopped and made louder together.</summary>
public sealed class SoundGroup : SoundOption
{
    readonly Dictionary<string, SoundClip> _clips = [];

    public SoundGroup(string archivePath, JsonNode node, string groupId, Master master) =>
        Parse(archivePath, node, groupId, master);

    public string GroupId => Id;
    public IReadOnlyDictionary<string, SoundClip> Clips => _clips;

    /// <summary>Clips that it has already take the new options; those that the node doesn't name stay as they are.</summary>
    public void Parse(string archivePath, JsonNode node, string groupId, Master master)
    {
        Parse(node, groupId, master);
        foreach (var (clipId, entry) in node["clip_set"].Members)
        {
            if (_clips.TryGetValue(clipId, out var clip))
                clip.Parse(archivePath, entry, clipId, this);
            else
                _clips[clipId] = new(archivePath, entry, clipId, this);
        }
    }
}
