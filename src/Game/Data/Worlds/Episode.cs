using Zemvora2.Managers;

namespace Zemvora2.ClientDatas;

/// <summary>Twenty stages of a world that open together.</summary>
public sealed class Episode(Season season, int episodeId)
{
    ServerDatas.Episode? _serverData;

    /// <summary>Stars or rewards may have changed.</summary>
    public event Action? OnValueChanged;

    public enum State
    {
        None,
        Lock,
        Unlock,
    }

    public Season Season => season;
    public int SeasonId => season.SeasonId;
    public int EpisodeId => episodeId;
    public int BeginStageId => EndStageId - Stage.StageCountByEpisode + 1;
    public int EndStageId => episodeId * Stage.StageCountByEpisode;
    public State EpisodeState => episodeId > season.CurrentEpisodeId ? State.Lock : State.Unlock;

    public int CurStarCount => _serverData?.star_cnt.ToInt() ?? 0;
    public int TotalStarCount => Stage.StageCountByEpisode * 3;
    public bool HasServerData => _serverData is not null;
    public bool IsCompleted => _serverData?.complete.BoolValue() == true;

    /// <summary>The reward for three stars on every stage was taken.</summary>
    public bool RewardedStar3 => _serverData is { } record && !record.star_rewarded.IsNullOrEmpty();

    /// <summary>That reward is earned and waits; only space has one.</summary>
    public bool HasStarReward =>
        Season.WorldType == EWorldType.SPACE && !RewardedStar3 && CurStarCount >= TotalStarCount;

    /// <summary>For three stars on every stage; nothing when there is none.</summary>
    public ItemIdsData StarReward { get; internal set; }

    /// <summary>For clearing the last stage; nothing when there is none.</summary>
    public ItemIdsData ClearReward => new(season.Config?.unlock_reward);

    /// <summary>The server has results on stages of this episode that are not here yet.</summary>
    internal bool IsOutdated { get; set; }

    /// <summary>Takes the server's record. True when it says something new.</summary>
    internal bool Set(ServerDatas.Episode record)
    {
        var (hadData, stars, rewarded) = (HasServerData, CurStarCount, RewardedStar3);
        _serverData = record;
        OnValueChanged?.Invoke();
        return !hadData || stars != CurStarCount || rewarded != RewardedStar3;
    }

    /// <summary>Asks for the reward for three stars on every stage; done learns whether it came.</summary>
    public void TryGetRewardOf3Star(Action<bool>? done)
    {
        if (CurStarCount < TotalStarCount || RewardedStar3)
        {
            done?.Invoke(false);
            return;
        }
        var (wait, byHand) = (SimpleLoading.Wait(), StageManager.Instance.PauseAutoParse());
        Server.Instance.episodeext_star_mission(
            isSuccess =>
            {
                // The call names no world: each that has earned the reward gets it.
                if (isSuccess)
                    foreach (var world in (EWorldType[])[EWorldType.ISLAND, EWorldType.SPACE])
                        StageManager.Instance.GetSeason(world).UpdateFromServerDataWithEpisode(episodeId);
                byHand.Dispose();
                wait.Dispose();
                done?.Invoke(isSuccess);
            },
            episodeId
        );
    }

    /// <summary>None while the server has told nothing.</summary>
    internal JsonNode? Serialize() => _serverData is { } record ? CachedRecord.Write(episodeId, record) : null;

    internal void Deserialize(JsonNode cached) =>
        _serverData = CachedRecord.Read<ServerDatas.Episode>(cached, episodeId) ?? _serverData;
}

/// <summary>How a record stands in a local cache: {"id", "inst"}.</summary>
static class CachedRecord
{
    public static JsonNode Write(int id, ServerDatas.KzmServerModelDataBase record)
    {
        var node = JsonNode.Object();
        node["id"] = id;
        node["inst"] = record.EncodeAsJson();
        return node;
    }

    /// <summary>None when it belongs to something else.</summary>
    public static T? Read<T>(JsonNode cached, int id)
        where T : ServerDatas.KzmServerModelDataBase, new()
    {
        if (cached["id"].AsInt != id || !cached["inst"].IsObject)
            return null;
        var record = new T();
        record.DecodeFromJson(cached["inst"]);
        return record;
    }
}
