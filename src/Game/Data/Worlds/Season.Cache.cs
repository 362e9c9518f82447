using System.Globalization;
using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

// Each episode is remembered in a file of its own, with the stages that were played.
public sealed partial class Season
{
    const string JSON_KEY_EPISODE = "ep",
        JSON_KEY_STAGES = "ss";

    string GetCacheKey(Episode episode) =>
        string.Create(CultureInfo.InvariantCulture, $"v2_stages_{SeasonId}_{episode.EpisodeId}");

    void SaveEpisodeLocalCache(Episode episode)
    {
        // Without its latest stages, maybe cleared on another device, it would count as up to date after a restart.
        if (
            episode.IsOutdated
            || StagesOf(episode).Sum(static stage => stage.StarCount) != episode.CurStarCount
            || episode.Serialize() is not { } record
        )
            return;
        var cache = JsonNode.Object();
        cache[JSON_KEY_EPISODE] = record;
        cache[JSON_KEY_STAGES] = JsonNode.Array(
            StagesOf(episode).Select(stage => stage.Serialize()).OfType<JsonNode>()
        );
        LocalCacheHelper.Save(GetCacheKey(episode), cache);
    }

    void LoadEpisodeLocalCache(Episode episode)
    {
        if (StartOptions.Current.ProgressLoss != ProgressLoss.None)
            LocalCacheHelper.Remove(GetCacheKey(episode)); // it may hold stars that the server no longer knows
        if (LocalCacheHelper.Load(GetCacheKey(episode)) is not { } cache)
            return;
        if (!cache[JSON_KEY_EPISODE].IsObject || !cache[JSON_KEY_STAGES].IsArray)
        {
            Log.Warning(
                $"[Season.LoadEpisodeLocalCache] Invalid stages data. seasonId:{SeasonId}, episodeId:{episode.EpisodeId}"
            );
            return;
        }
        episode.Deserialize(cache[JSON_KEY_EPISODE]);
        foreach (var record in cache[JSON_KEY_STAGES].Items)
            GetStage(record["id"].AsInt)?.Deserialize(record);
    }

    IEnumerable<Stage> StagesOf(Episode episode)
    {
        for (var id = episode.BeginStageId; id <= episode.EndStageId; id++)
            if (GetStage(id) is { } stage)
                yield return stage;
    }
}
