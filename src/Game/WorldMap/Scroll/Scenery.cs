using Zemvora2.ClientDatas;

namespace Zemvora2.WorldMap.WorldMapScroll;

/// <summary>A place on the map that each episode fills with a picture of its own: <c>scenery_WORLD_EPISODE_ROLE</c>.</summary>
[Control("Scenery")]
public sealed class Scenery : Behaviour
{
    /// <summary>The colour that shows through the land. It is stretched; all others keep their size.</summary>
    const string Ground = "ground";

    [Word("role")]
    public string Role { get; set; } = "";

    public bool IsThing => Role != Ground && Object.Get<Image>() is { IsEnabled: true };

    public static string NameOf(Episode episode) => $"EPISODE_NAME_{ThemeOf(episode)}".Locale();

    static string ThemeOf(Episode episode) => $"{episode.Season.WorldType}_{Episode.LandOf(episode.EpisodeId)}";

    /// <summary>The place stays empty when the episode has no picture for it.</summary>
    public void SetView(Episode episode)
    {
        var image = Object.GetOrAdd<Image>();
        image.Sprite = Assets.FindSprite($"scenery_{ThemeOf(episode)}_{Role}".ToLowerInvariant());
        image.IsEnabled = image.Sprite is not null;
        if (image.IsEnabled && Role != Ground)
            image.SetNativeSize();
    }
}
