using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

// Each episode is remembered in a file of its own, with the stages that were played.
public sealed partial class Season
{
    const string JSON_KEY_EPISODE = "ep",
        JSON_KEY_STAGES = "ss";
    const bool UseEncode = true;

    public string GetCacheKey(int episodeId) => $"v2_stages_{SeasonId}_{episodeId}";

    /// <summary>Writes the episodes in which a stage has changed.</summary>
    public void SaveLocalCache()
    {
        _log.Verbose($"[SaveLocalCache] season:{SeasonId}");
        foreach (var episode in _episodes.Where(episode => StagesOf(episode).Any(static stage => stage.HasLocalDirty)))
            SaveEpisodeLocalCache(episode.EpisodeId);
    }

    public void SaveEpisodeLocalCache(int episodeId)
    {
        _log.Verbose($"[SaveEpisodeLocalCache] season:{SeasonId}, episodeId:{episodeId}");
        if (GetEpisode(episodeId) is not { } episode)
        {
            Warn("Do not found ClientDatas.Episode.", episodeId);
            return;
        }
        var record = JsonNode.Object();
        if (!episode.Serialize(record))
        {
            Warn("Failed to serialize episode.", episodeId);
            return;
        }
        // Without its latest stages, maybe cleared on another device, it would count as up to date after a restart.
        if (episode.IsOutdated || StagesOf(episode).Sum(static stage => stage.StarCount) != episode.CurStarCount)
            return;

        List<JsonNode> played = [];
        foreach (var stage in StagesOf(episode))
        {
            var entry = JsonNode.Object();
            if (stage.Serialize(entry))
                played.Add(entry);
            stage.HasLocalDirty = false;
        }
        episode.HasLocalDirty = false;
        var cache = JsonNode.Object();
        cache[JSON_KEY_EPISODE] = record;
        cache[JSON_KEY_STAGES] = JsonNode.Array(played);
        LocalCacheHelper.Save(GetCacheKey(episodeId), cache, UseEncode);
    }

    public void LoadEpisodeLocalCache(int episodeId)
    {
        if (episodeId < 1 || episodeId > MaxEpisodeId)
            return;
        if (StartOptions.Current.ProgressLoss != ProgressLoss.None)
            LocalCacheHelper.Remove(GetCacheKey(episodeId)); // it may hold stars that the server no longer knows
        if (LocalCacheHelper.Load(GetCacheKey(episodeId), UseEncode) is not { Count: > 0 } cache)
            return;
        if (FaultOf(cache) is { } fault)
        {
            Warn(fault, episodeId);
            return;
        }
        GetEpisode(CachedRecord.IdOf(cache[JSON_KEY_EPISODE]))?.Deserialize(cache[JSON_KEY_EPISODE]);
        foreach (var record in cache[JSON_KEY_STAGES].Items.Where(Stage.AvailableJson))
            GetStage(CachedRecord.IdOf(record))?.Deserialize(record);
    }

    /// <summary>An episode is never taken without its stages: they would not be asked for again.</summary>
    static string? FaultOf(JsonNode cache)
    {
        foreach (var key in (string[])[JSON_KEY_EPISODE, JSON_KEY_STAGES])
            if (!cache.TryGet(key, out _))
                return $"Do not found \"{key}\" data.";
        if (!cache[JSON_KEY_EPISODE].IsObject)
            return "Invalied episode data.";
        return cache[JSON_KEY_STAGES].IsArray ? null : "Invalid stages data.";
    }

    void Warn(string fault, int episodeId, [System.Runtime.CompilerServices.CallerMemberName] string step = "") =>
        Log.Warning($"[Season.{step}] {fault} seasonId:{SeasonId}, episodeId:{episodeId}");

    IEnumerable<Stage> StagesOf(Episode episode) =>
        Enumerable.Range(episode.BeginStageId, StageCountByEpisode).Select(GetStage).OfType<Stage>();
}
