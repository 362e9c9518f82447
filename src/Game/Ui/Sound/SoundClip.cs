using Zemvora2;

namespace KzmSoundManager;

/// <summary>One sound of the table, and where its audio is.</summary>
public sealed class SoundClip : SoundOption
{
    AudioClip? _audio;

    public SoundClip(string archivePath, JsonNode node, string clipId, SoundGroup group) =>
        Parse(archivePath, node, clipId, group);

    public string GroupId { get; private set; } = "";

    /// <summary>Its name in the archive; a clip without one is silent.</summary>
    public string? FileName { get; private set; }
    public string? Extension { get; private set; }
    public string AssetBundlePath { get; private set; } = "";

    /// <summary>Read from its archive when first needed.</summary>
    public AudioClip? AudioClip => _audio ?? PreloadForce();

    public void Parse(string archivePath, JsonNode node, string clipId, SoundGroup group)
    {
        Parse(node, clipId, group);
        GroupId = group.GroupId;
        FileName = node.TryGet("file_name", out var file) ? file.Value : null;
        Extension = node.TryGet("extension", out var extension) ? extension.Value : null;
        AssetBundlePath = archivePath;
    }

    public AudioClip? PreloadForce() =>
        _audio = FileName is null
            ? null
            : AssetBundleManager.Instance.LoadResource<AudioClip>(AssetBundlePath, FileName);

    public void Preload()
    {
        if (Preloading && _audio is null)
            PreloadForce();
    }

    public void RemoveAudioClip() => _audio = null;
}
