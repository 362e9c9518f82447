namespace KZMVYQ;

/// <summary>Where the cached picture of a notice came from.</summary>
public sealed record PublicNotificationImageData(int id, string imageUrl)
{
    public const string Ending = ".pnd";

    public string cachedFilePath => PublicNotificationCommon.CachePath($"{id}{imageUrl}") + Ending;
}
