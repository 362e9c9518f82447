namespace KzmSoundManager;

/// <summary>How a clip takes a channel.</summary>
public enum ESoundMethod
{
    /// <summary>One that sounds already is not started again.</summary>
    UNIQUE,

    /// <summary>It stops where it sounds and starts anew.</summary>
    OVERWRITE,

    /// <summary>It always sounds once more.</summary>
    OVERLAY,
    COUNT,
}

/// <summary>What a sound table says of all its sounds, of a group or of a clip. What it doesn't say comes from the level above.</summary>
public class SoundOption
{
    sealed record Values(
        ESoundMethod Method = ESoundMethod.OVERLAY,
        float Volume = 1,
        float Pan = 0,
        float Pitch = 1,
        bool Loop = false,
        bool Preloading = false,
        string? FolderPath = null,
        string? AssetBundleName = null
    );

    Values _defaults = new();

    public string Id { get; private set; } = "";
    public ESoundMethod Method { get; set; } = ESoundMethod.OVERLAY;
    public float Volume
    {
        get;
        set => field = Math.Clamp(value, 0, 1);
    } = 1;
    public float Pan
    {
        get;
        set => field = Math.Clamp(value, -1, 1);
    }
    public float Pitch
    {
        get;
        set => field = Math.Clamp(value, -3, 3);
    } = 1;
    public bool Loop { get; set; }
    public bool Preloading { get; set; }
    public string? FolderPath { get; set; }
    public string? AssetBundleName { get; set; }

    public virtual void Parse(JsonNode node, string id, SoundOption? parent)
    {
        var archiveName = Text("assetbundle_name") ?? parent?.AssetBundleName ?? _defaults.AssetBundleName;
        _defaults = new(
            MethodOf(Text("method")) ?? parent?.Method ?? _defaults.Method,
            Number("volume") ?? parent?.Volume ?? _defaults.Volume,
            Number("pan") ?? parent?.Pan ?? _defaults.Pan,
            Number("pitch") ?? parent?.Pitch ?? _defaults.Pitch,
            Flag("loop") ?? parent?.Loop ?? _defaults.Loop,
            Flag("preloading") ?? parent?.Preloading ?? _defaults.Preloading,
            Text("folder_path") ?? parent?.FolderPath ?? _defaults.FolderPath,
            archiveName
                ?.Replace("[STREAMING_ASSETS_PATH]", Device.ShippedFolder)
                .Replace("[PERSISTENT_DATA_PATH]", Device.DataFolder)
                .Replace("[TEMPORARY_CACHE_PATH]", Device.CacheFolder)
        );
        Id = id;
        SetDefault();

        string? Text(string key) => node.TryGet(key, out var value) ? value.Value : null;
        float? Number(string key) => node.TryGet(key, out var value) ? value.AsFloat : null;
        bool? Flag(string key) => node.TryGet(key, out var value) ? Zemvora2.JsonFields.IsTrue(value) : null;
    }

    static ESoundMethod? MethodOf(string? text) =>
        text switch
        {
            "unique" => ESoundMethod.UNIQUE,
            "overwrite" => ESoundMethod.OVERWRITE,
            "overlay" => ESoundMethod.OVERLAY,
            _ => null,
        };

    /// <summary>Back to what the table said.</summary>
    public void SetDefault() => (Method, Volume, Pan, Pitch, Loop, Preloading, FolderPath, AssetBundleName) = _defaults;
}

/// <summary>The options of a whole table.</summary>
public sealed class Master : SoundOption
{
    public Master(JsonNode table) => Parse(table);

    public void Parse(JsonNode table) => Parse(table, "", null);
}
