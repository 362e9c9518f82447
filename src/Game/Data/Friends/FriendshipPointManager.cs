/*
 * Keeps a point count per platform id in memory and mirrors it to an encoded local cache document.
 * Each write through the indexer with a non-empty id saves the whole table again, so Init has to
 * run before the first write or the stored counts are replaced.
 */
namespace Zemvora2.Managers;

/// <summary>Counts how often the player was kind to each friend. Only this device knows.</summary>
public sealed class FriendshipPointManager
{
    public const string CacheKey = "frsh_p";
    public const bool UseEncode = true;
    const string _JNN_POINTS = "pts";

    readonly Dictionary<string, int> _points = [];

    public static FriendshipPointManager Instance => SingletonController.Get<FriendshipPointManager>();

    public int this[string platformId]
    {
        get => _points.GetValueOrDefault(platformId);
        set
        {
            if (platformId.IsNullOrEmpty())
                return;
            _points[platformId] = value;
            Save();
        }
    }

    public void Init()
    {
        // The cache path contains the user id, so counts loaded for another player must not stay
        // in the table.
        Release();
        if (LocalCacheHelper.Load(CacheKey, UseEncode) is { } cache)
            foreach (var (platformId, points) in cache[_JNN_POINTS].Members)
                _points[platformId] = points.AsInt;
    }

    public void Release() => _points.Clear();

    void Save()
    {
        var (cache, points) = (JsonNode.Object(), JsonNode.Object());
        foreach (var (platformId, count) in _points)
            points[platformId] = count;
        cache[_JNN_POINTS] = points;
        LocalCacheHelper.Save(CacheKey, cache, UseEncode);
    }
}
